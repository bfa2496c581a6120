/*
 * Draws the contracts of an amendment for sealing, once the process context has arrived. Of the
 * ticked rows it leaves out the revised agreements.
 */
import { useMemo } from 'react';
import { Unanswered } from '@/components/lookUp';
import type { UnitPlace } from '@/workflow/records';
import { useUnit } from '@/workflow/unit/useUnit';
import { ContractRows } from '../../rows/ContractRows';
import { type ContractRow, isRevision, isTicked } from '../../rows/records';

/** Revised agreements came signed. */
const isToBeSigned = (row: ContractRow) => isTicked(row.select) && !isRevision(row);

/** What secures the limits after an amendment is labelled, sealed and signed. */
export default function ContractDocumentsPage(place: UnitPlace) {
  const { context } = useUnit(place);
  const applyType = context.value?.applyType;
  // Keeps the same object from one render to the next until `applyType` changes, so the rows do
  // not see new reference data each time.
  const refData = useMemo(() => ({ applyType }), [applyType]);
  if (!context.value) return <Unanswered {...context} />;
  return (
    <ContractRows
      place={place}
      context={context.value}
      code="WorkoutContractSigning"
      refData={refData}
      shows={isToBeSigned}
      isSealing
      autoCompleteBusinessUnitWhenSave
    />
  );
}
