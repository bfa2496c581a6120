/*
 * Loads the contract that the unit's context names, since both the choice of form and the number
 * of planned payments come from it, then hands them to the stored unit.
 */
import { Unanswered, useLookUp } from '@/components/lookUp';
import { listIn } from '@/core/values';
import type { UnitPlace } from '@/workflow/records';
import { StoredUnit } from '@/workflow/unit/StoredUnit';
import { useUnit } from '@/workflow/unit/useUnit';
import { drawdownOf } from '../application';
import { conditionForm } from '../riskConditions';

/** The conditions of a drawdown, in the form that fits how it is paid out. */
export default function RiskConditionChooser(place: UnitPlace) {
  const { context } = useUnit(place);
  const id = context.value?.factorUniqueId as string | undefined;
  const contract = useLookUp(id, () => drawdownOf(id ?? ''));
  if (!context.value) return <Unanswered {...context} />;
  // A context without a contract id doesn't wait here: conditionForm then gets undefined and has
  // to cope with that.
  if (id && !contract.value) return <Unanswered {...contract} />;
  const payments = listIn(contract.value?.grantPlan).length;
  return (
    <StoredUnit
      place={place}
      unit={{
        key: 'factoring/RiskConditions',
        form: conditionForm(contract.value),
        service: 'contract',
        document: 'riskConditionId',
        refData: () => ({ payments }),
      }}
    />
  );
}
