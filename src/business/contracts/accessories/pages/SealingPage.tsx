import { Unanswered } from '@/components/lookUp';
import type { UnitPlace } from '@/workflow/records';
import { useUnit } from '@/workflow/unit/useUnit';
import { ContractRows } from '../../rows/ContractRows';
import { isChosen } from '../../rows/records';

/** The contracts are sealed and signed; each says when that is to be. */
export default function SealingPage(place: UnitPlace) {
  const { context } = useUnit(place);
  if (!context.value) return <Unanswered {...context} />;
  return (
    <ContractRows
      place={place}
      context={context.value}
      code="accessorySealing"
      shows={isChosen}
      isSealing
      autoCompleteBusinessUnitWhenSave
    />
  );
}
