/** What is sold with a drawdown, and the amounts that follow from it. */
import type { FormValues } from '@/core/documents/types';
import { compareAmounts, multiply, readAmount, roundTo, sumOf } from '@/core/money';
import { isEmptyValue, listIn } from '@/core/values';
import { FACTORING, lessDiscount } from './kinds';

export const SOLD = 'accountsReceivableList1';
/** What is sold once stands in a list of its own, which calls its amounts `FFAmount`. */
export const SOLD_ONCE = 'accountsReceivableListThird3';

/** Each kind of factoring is applied for by its own form. Leases have nothing to sell. */
export function applicationFor(businessType: unknown) {
  if (businessType === FACTORING.revolving) return 'revolvingFactorApply';
  return businessType === FACTORING.single ? 'factorApplicationThird3' : 'factorApplication1';
}

export interface Receivable extends FormValues {
  amount?: number;
}

/** The receivables, wherever they stand. */
export const receivablesIn = (formData: FormValues): readonly Receivable[] =>
  formData[SOLD_ONCE] === undefined
    ? listIn<Receivable>(formData[SOLD])
    : listIn(formData[SOLD_ONCE]).map(({ FFAmount, ...row }) => ({ ...row, amount: FFAmount as number }));

/** Applications were once filled in without a list of their own for what is sold once. */
export function withOwnList(formData: FormValues): FormValues {
  const { [SOLD]: sold, ...others } = formData;
  if (formData.businessType !== FACTORING.single || !sold || formData[SOLD_ONCE] !== undefined) return formData;
  return { ...others, [SOLD_ONCE]: listIn(sold).map(({ amount, ...row }) => ({ ...row, FFAmount: amount })) };
}

/** Rows can be known by other things than their amounts. */
function totalOf(formData: FormValues): number | undefined {
  const rows = receivablesIn(formData).filter(({ amount }) => !isEmptyValue(amount));
  return rows.length ? sumOf(rows, 'amount') : undefined;
}

/** The part that is paid for is agreed in whole percents: 1.25 % less pays for 99 %. */
const paidFor = (amount: number, discount: unknown): number =>
  roundTo(multiply(amount, roundTo(1 - readAmount(discount || 0) / 100)));

/** What is applied for and transferred, as far as the receivables say it: what is sold once is applied for as a whole. */
export function amountsSold(formData: FormValues): FormValues {
  const total = totalOf(formData);
  if (formData.businessType === FACTORING.single) {
    const paid = total === undefined ? undefined : paidFor(total, formData.discount);
    return { applicationAmount: total, accountsReceivableTransfer: paid };
  }
  return total === undefined ? {} : { accountsReceivableTransfer: total };
}

/** What is paid for receivables of a contract in force: all that was applied for, as far as they still cover it. */
export const paidForAsked = (total: number, { applicationAmount, discount }: FormValues): number =>
  lessDiscount(Math.min(readAmount(applicationAmount) || total, total), discount);

/** The same once a supplementary agreement has changed the receivables; nothing where none are known. */
export function paidForSold(formData: FormValues): FormValues {
  const total = totalOf(formData);
  return total === undefined ? {} : { accountsReceivableTransfer: paidForAsked(total, formData) };
}

/** What is asked for is what is sold, or a part of it, as soon as it is known. */
export function amountFault(formData: FormValues): readonly [chinese: string, english: string] | undefined {
  if (formData.businessType === FACTORING.own && !receivablesIn(formData).length)
    return ['请填写应收账款', 'Please enter the receivables'];
  const total = totalOf(formData);
  if (total === undefined || compareAmounts(formData.applicationAmount as number, total) <= 0) return undefined;
  return ['申请金额不能超过应收账款合计', 'The amount applied for exceeds the sum of the receivables'];
}
