/** What the home screens tell business partners: what they owe this month, and what they can still draw. */
import { businessDate } from '@/core/clock';
import { strict, whereForm } from '@/core/documents';
import { storedQuery } from '@/engine/rules/otherDocuments';
import type { LimitCondition, RepaymentCondition } from './panels/table';

const ACCOUNTS = { collectionName: 'customer_systemAccount_info', serviceName: 'archive' } as const;
const RECEIVABLES = { collectionName: 'account_receivable', serviceName: 'customer' } as const;
const LIMITS = { collectionName: 'limit_credit_info_res', serviceName: 'customer' } as const;
/** In such a state a limit has no figures to show. */
const WITHOUT_FIGURES = ['2', '3'];

async function customerOfUser(userId: string): Promise<string | undefined> {
  const payLoad = { ...ACCOUNTS, searchFactors: whereForm({ userId }) };
  const [account] = await strict.getDocumentsByCondition<{ content: { formData: { custId?: string } } }>({ payLoad });
  return account?.content.formData.custId || undefined;
}

/** Nothing for users without a customer. */
export async function getRepaymentCondition(userId: string): Promise<RepaymentCondition | undefined> {
  const custId = await customerOfUser(userId);
  if (!custId) return undefined;
  const currentMonth = businessDate().slice(0, 7);
  const code = 'repaymentAndLimitCondition-repayment';
  const question = storedQuery(RECEIVABLES, code, { custId, currentMonth });
  return (await strict.getDocumentBySqlCode<RepaymentCondition>(question)) ?? undefined;
}

/** Nothing for users without a customer, and an empty record where the limit has no figures to show. */
export async function getLimitCondition(userId: string): Promise<LimitCondition | undefined> {
  const custId = await customerOfUser(userId);
  if (!custId) return undefined;
  const ask = async (code: string) =>
    (await strict.getDocumentBySqlCode<LimitCondition>(storedQuery(LIMITS, code, { custId }))) ?? undefined;
  const inForce = await ask('repaymentAndLimitCondition-limitCondition');
  if ((inForce?.avaliableAmountRatio ?? null) !== null) return inForce;
  const payLoad = { ...LIMITS, serviceName: 'archive', searchFactors: whereForm({ custId }) };
  const [limit] = await strict.getDocumentsByCondition<{ content: { formData: { limitStatus?: unknown } } }>({
    payLoad,
  });
  if (WITHOUT_FIGURES.includes(String(limit?.content.formData.limitStatus))) return {};
  return ask('home-limitCondition2');
}
