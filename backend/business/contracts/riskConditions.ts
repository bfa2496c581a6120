/**
 * What has to be fulfilled before a factoring contract is paid out. Its drawdown says it for each payment, beginning with
 * what was asked for when the limit was granted; before a payment, its conditions are looked through one by one.
 */
import { isFiled } from '@backend/files/filed';
import type { Store, Stored } from '@backend/server/contract';
import { englishNameOf } from '@backend/server/customers';
import { newId } from '@backend/store/store';
import { releasedOf, save } from '@backend/store/versions';
import type { ProcessStart, Sent } from '@backend/workflow/definition';
import { EngineFailure } from '@backend/workflow/failure';
import { runningRecords } from '@backend/workflow/records';
import { conditionFault, conditionsOf, fileOf, isSet, type RiskCondition } from '@/business/factoring/riskConditions';
import { listIn } from '@/core/values';
import type { ContextFacts } from '@/workflow/context';

export const CONDITIONS = 'contract_riskCondition_list';
export const PAYMENT_CONDITIONS = 'contract_riskCondition_listPM';

/** Answers the id of the new document. */
export function beginConditions(store: Store, factorUniqueId: string, report: Stored | undefined, by: string): string {
  const asked = listIn<RiskCondition>(report?.content.formData.riskConditionList).filter(({ select }) => isSet(select));
  const riskConditionList = asked.map(({ conditions }) => {
    const id = newId();
    return { id, uniqueId: id, conditions, deadline: '1', select: '1', isCreditReport: '1' };
  });
  return save(store, CONDITIONS, { content: { formData: { factorUniqueId, riskConditionList } } }, by).id;
}

/** The conditions that a payment of a contract in force has to meet. */
export function approvedConditions(store: Store, contractId: string, payment: number): readonly RiskCondition[] {
  const found = store.all(releasedOf(CONDITIONS)).find(({ content }) => content.formData.factorUniqueId === contractId);
  return conditionsIn(found, payment);
}

/** The chosen ones of a payment, in a list that may still be in approval. */
export const conditionsIn = (list: Stored | undefined, payment: number): readonly RiskCondition[] =>
  listIn<RiskCondition>(list?.content.formData[conditionsOf(payment)]).filter(({ select }) => isSet(select));

/** Contract and conditions are those that were approved, whatever the start page says. */
export function beginPayment({ store, user, context, definitionId }: ProcessStart): ContextFacts {
  const factorUniqueId = String(context.factorUniqueId ?? '');
  const payment = Number(context.grantCount);
  const contract = store.find(releasedOf('contract_main_info'), factorUniqueId)?.content.formData;
  const grant = listIn<{ id: string; payDate: string }>(contract?.grantPlan)[payment - 1];
  const approved = approvedConditions(store, factorUniqueId, payment);
  if (!contract || !grant || !approved.length)
    throw new EngineFailure(['该笔放款没有需要落实的风险条件！', 'This payment has no risk conditions to be met!']);
  const isSame = ({ content: { flowDefId, formData } }: Stored) =>
    flowDefId === definitionId && formData.factorUniqueId === factorUniqueId && formData.grantCount === String(payment);
  if (runningRecords(store).some(isSame))
    throw new EngineFailure(['该笔放款已处于流程中，发起失败！', 'This payment is in a process already!']);

  const rows = approved.map(({ select, isCreditReport, ...condition }) => {
    const id = newId();
    return { isCreditReport, row: { ...condition, id, uniqueId: id, check: '0', displayrow: '1' } };
  });
  const own = { factorUniqueId, grantDate: grant.payDate, grantCount: String(payment), grantId: grant.id };
  const formData = {
    ...own,
    custName: contract.custName,
    custEnName: englishNameOf(store, contract.custId),
    ContractCode: contract.ContractCode,
    payAmount: (grant as { payAmount?: number }).payAmount,
    riskConditionList: rows.filter(({ isCreditReport }) => !isSet(isCreditReport)).map(({ row }) => row),
    riskConditionLists: rows.filter(({ isCreditReport }) => isSet(isCreditReport)).map(({ row }) => row),
  };
  const document = { schemaUniqueCode: 'RiskConditionPayment', content: { formData } };
  const { id } = save(store, PAYMENT_CONDITIONS, document, user.id);
  const { custId, custCode, custName, custEnName } = contract;
  return { ...own, uniqueId: id, custId, custCode, custName, custEnName };
}

/** Tells whether a condition has the file that proves it. */
export const hasFileIn =
  (store: Pick<Store, 'all'>) =>
  (condition: RiskCondition): boolean =>
    isFiled(store, fileOf(condition));

export function handInPayment({ store, context }: Sent): void {
  const document = store.find(PAYMENT_CONDITIONS, String(context.uniqueId));
  const fault = conditionFault(document?.content.formData ?? {}, hasFileIn(store));
  if (fault) throw new EngineFailure(fault[0]);
}
