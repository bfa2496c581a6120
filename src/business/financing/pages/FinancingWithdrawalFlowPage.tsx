/*
 * Shows the record of a withdrawal within a workflow step, once the step's context has been
 * answered. The ids of withdrawal and contract come from that context. When a new withdrawal is
 * stored, its id is written back there; an id that is already present stays.
 */
import { Unanswered } from '@/components/lookUp';
import type { UnitPlace } from '@/workflow/records';
import { useUnit } from '@/workflow/unit/useUnit';
import { WithdrawalRecord } from '../view/WithdrawalRecord';

/** The step in which money is drawn under the chosen contract. */
export default function FinancingWithdrawalFlowPage(place: UnitPlace) {
  const { context, isReadonly, guide, setContext } = useUnit(place);
  if (!context.value) return <Unanswered {...context} />;
  const { withdrawalId, financingContractId } = context.value as Record<string, string | undefined>;
  return (
    <WithdrawalRecord
      id={withdrawalId}
      contractId={financingContractId}
      readonlyPage={isReadonly}
      guide={guide}
      onStored={(id) => withdrawalId || setContext({ withdrawalId: id })}
    />
  );
}
