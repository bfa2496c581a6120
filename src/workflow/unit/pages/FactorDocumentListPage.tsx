/*
 * Settings for ChecklistUnit: `projectUniqueId` is both the context key that names the project and
 * the link to its documents.
 */
import type { UnitPlace } from '../../records';
import { ChecklistUnit } from './ChecklistUnit';

/** The documents of a factoring project. */
export default function FactorDocumentListPage(place: UnitPlace) {
  return (
    <ChecklistUnit
      place={place}
      code="factorDocumentListCategory"
      link="projectUniqueId"
      record="projectUniqueId"
      missing={['请先维护项目信息!', 'Please enter the project first!']}
    />
  );
}
