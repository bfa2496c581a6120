/** The payments of a factoring contract, as it plans them. */
import { businessDate } from '@/core/clock';
import { type FormValues, strict } from '@/core/documents';
import { compareAmounts, formatAmount } from '@/core/money';
import { RequestFailure } from '@/core/request';

export interface PlannedPayment {
  id: string;
  payDate: string;
  payAmount: number;
}

export async function planOf(contractId: unknown): Promise<PlannedPayment[]> {
  const place = { serviceName: 'contract', collectionName: 'contract_main_info' };
  const contract = await strict.getDocumentById({ ...place, id: String(contractId ?? '') });
  if (!contract) throw new RequestFailure('missing');
  return (contract.content.formData.grantPlan as PlannedPayment[] | undefined) ?? [];
}

/** The one that is prepared: the first whose day has not come yet, or the last. */
export const nextPayment = (plan: readonly PlannedPayment[]): PlannedPayment | undefined =>
  plan.find(({ payDate }) => payDate >= businessDate()) ?? plan.at(-1);

/** More than the contract plans needs another contract. */
export async function paymentBeyondPlan({ payAmount }: FormValues, { context }: { context: FormValues }) {
  const planned = nextPayment(await planOf(context.factorUniqueId))?.payAmount;
  if (compareAmounts(payAmount as number, planned) <= 0) return undefined;
  const most = formatAmount(planned);
  return [`付款金额不能超过合同计划的${most}`, `The contract plans no more than ${most}`] as const;
}
