/** The kinds of factoring (`businessType`), which mean the same in limits, drawdowns, agreements and prices. */
import type { FormValues } from '@/core/documents/types';
import { compareAmounts, percentOf, roundTo, sameAmount, subtractAmounts, sumOf } from '@/core/money';
import { listIn } from '@/core/values';

export const FACTORING = {
  /** On the debtor's own agreement, without a seller. */
  own: '0',
  /** What a third party sells again and again, here with recourse to it. */
  revolving: '1',
  /** What a third party sells once, here without recourse. */
  single: '2',
} as const;

/** "CR": whoever sells stands in for the receivables, "NCR": nobody does. On a debtor's own agreement operations choose. */
export const RECOURSE: Readonly<Record<string, string>> = { [FACTORING.revolving]: 'CR', [FACTORING.single]: 'NCR' };

/** What is paid for receivables: their discount is held back. */
export const lessDiscount = (amount: unknown, discount: unknown): number =>
  roundTo(subtractAmounts(amount, percentOf(amount, discount || 0)));

/** What the receivables of a contract are worth once a supplementary agreement has changed them; nothing where none are known. */
export function paidForSold({ accountsReceivableList1, discount }: FormValues): FormValues {
  const sold = listIn(accountsReceivableList1);
  return sold.length ? { accountsReceivableTransfer: lessDiscount(sumOf(sold, 'amount'), discount) } : {};
}

/** What is asked for is what is sold, or a part of it, as soon as it is known. */
export function amountFault(formData: FormValues): readonly [chinese: string, english: string] | undefined {
  const sold = listIn(formData.accountsReceivableList1);
  const total = sumOf(sold, 'amount');
  const amount = formData.applicationAmount as number;
  if (formData.businessType === FACTORING.own) {
    if (!sold.length) return ['请填写应收账款', 'Please enter the receivables'];
    if (sameAmount(amount, total)) return undefined;
    return ['申请金额与应收账款合计不一致', 'The amount applied for is not the sum of the receivables'];
  }
  if (!sold.length || compareAmounts(amount, total) <= 0) return undefined;
  return ['申请金额不能超过应收账款合计', 'The amount applied for exceeds the sum of the receivables'];
}
