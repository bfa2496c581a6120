import type { UnitPlace } from '@/workflow/records';
import { ChecklistUnit } from '@/workflow/unit/pages/ChecklistUnit';

/** The documents that accompany a project. */
export default function ProjectChecklistUnit(place: UnitPlace) {
  return (
    <ChecklistUnit
      place={place}
      code="documentListCategory"
      record="projectUniqueId"
      missing={['请先维护基础信息!', 'Please enter the project first!']}
    />
  );
}

/** What has to be there before the contracts of a project are signed. */
export const SigningDocumentsUnit = (place: UnitPlace) => (
  <ChecklistUnit
    place={place}
    code="partyAndPersonListCategory"
    record="projectUniqueId"
    missing={['请先维护签约审批信息!', 'Please enter the approval of the signing first!']}
  />
);
