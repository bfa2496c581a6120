/** Customers are let off late charges on a contract. */
import dayjs from 'dayjs';
import { compareAmounts, formatAmount, sumOf } from '@/core/money';
import type { Store, Stored } from '../contract';
import { text } from '../exampleTexts';
import { lateRents } from '../services/overdueRents';
import { releasedOf } from '../versions';
import type { ProcessStart } from '../workflow/definition';
import { EngineFailure } from '../workflow/failure';
import { runningRecords } from '../workflow/records';
import { LOANS } from './documents';

const CONTRACTS = 'contract_main_info';
const NOTHING_LATE = text(['该合同没有未收的违约金', 'No late charges are open on this contract']);
const UNDER_WAY = text([
  '该合同的违约金减免处于流程中，发起失败！',
  'Late charges of this contract are being waived already!',
]);

/** What is open of the late charges on a day, today unless it says another. */
export const openCharges = (store: Store, contractId: string, date = dayjs().format('YYYY-MM-DD')): number =>
  sumOf(lateRents(store, contractId, date), 'upaidOverdueInterest');

/** Each charge is waived in one process at a time, be it by contract or by loan. */
export function beginRelief({ definitionId, store, context, now }: ProcessStart): Record<string, unknown> {
  const contract = store.find(releasedOf(CONTRACTS), String(context.contractId ?? ''));
  if (!contract || !openCharges(store, contract.id, dayjs(now).format('YYYY-MM-DD'))) {
    throw new EngineFailure(NOTHING_LATE);
  }
  const isOfContract = (loanId: unknown) =>
    store.find(LOANS, String(loanId ?? ''))?.content.formData.contractId === contract.id;
  const isSame = ({ content: { flowDefId, formData } }: Stored) =>
    flowDefId === definitionId
      ? formData.contractId === contract.id
      : flowDefId === 'LPCWaive:LPCWaive' && isOfContract(formData.loanId);
  if (runningRecords(store).some(isSame)) throw new EngineFailure(UNDER_WAY);
  const { custId, custName } = contract.content.formData;
  return { contractId: contract.id, custId, custName };
}

/** No more is waived than is owed. */
export function objectionToRelief({ content }: Pick<Stored, 'content'>, store: Store): string | undefined {
  const { contractId, applyWaiveAmount = 0 } = content.formData as { contractId?: string; applyWaiveAmount?: number };
  if (!contractId) return undefined;
  const open = openCharges(store, contractId);
  const amount = formatAmount(open);
  return compareAmounts(applyWaiveAmount, 0) >= 0 && compareAmounts(applyWaiveAmount, open) <= 0
    ? undefined
    : `最多可减免${amount} / Up to ${amount} can be waived`;
}
