import { Unanswered } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { trStr } from '@/core/utilsI18n';
import { Checklist } from '@/files/checklists/Checklist';
import { missingFile } from '@/files/checklists/checklist';
import type { UnitPlace } from '../../records';
import { CompleteStep } from '../CompleteStep';
import { useUnit } from '../useUnit';

interface Props {
  place: UnitPlace;
  /** Parameter type of the documents' tree. */
  code: string;
  link?: 'relateUniqueId' | 'projectUniqueId';
  /** Key of the process context that names the record. */
  record: string;
  /** Said while there is no record yet. */
  missing: readonly [chinese: string, english: string];
}

/** A step that is complete once every required document of a record has a file. */
export function ChecklistUnit({ place, code, link, record, missing }: Props) {
  const { context, isReadonly } = useUnit(place);
  if (!context.value) return <Unanswered {...context} />;
  const owner = context.value[record];
  if (!owner) return <Nothing>{trStr(...missing)}</Nothing>;

  const { processDefinitionId: procDefId, actDefId: actiDefId } = place.taskGuideData;
  // What hides a kind goes by where the page stands.
  const list = { code, link, owner: String(owner), procDefId, actiDefId, context: { props: place } };
  return (
    <>
      <Checklist {...list} isReadonly={isReadonly} mayAdd />
      <CompleteStep place={place} check={() => missingFile(list)} />
    </>
  );
}
