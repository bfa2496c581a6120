/*
 * Draws up a borrowing contract inside a workflow step, with the step's context as the link
 * between them: it supplies the lender and remembers which contract belongs to the step.
 */
import { pick } from 'lodash-es';
import { Unanswered } from '@/components/lookUp';
import type { UnitPlace } from '@/workflow/records';
import { useUnit } from '@/workflow/unit/useUnit';
import { ContractRecord } from '../view/ContractRecord';

const LENDER = ['financingCustId', 'financingCustCommitId', 'financingCustName', 'financingCustEnName'];

/** The step in which a contract with the chosen lender is drawn up. */
export default function FinancingContractFlowPage(place: UnitPlace) {
  const { context, isReadonly, guide, setContext } = useUnit(place);
  if (!context.value) return <Unanswered {...context} />;
  // Undefined until the contract is first stored; its id is then written to the context once.
  const { contractUniqueId } = context.value as { contractUniqueId?: string };
  return (
    <ContractRecord
      id={contractUniqueId}
      lender={pick(context.value, LENDER)}
      readonlyPage={isReadonly}
      guide={guide}
      onStored={(id) => contractUniqueId || setContext({ contractUniqueId: id })}
    />
  );
}
