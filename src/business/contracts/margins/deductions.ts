/** What a customer owes is taken from the deposit that it has paid. */
import type { FormValues } from '@/core/documents';
import { compareAmounts, formatAmount, sumOf } from '@/core/money';
import { listIn } from '@/core/values';

/** An amount due, with how much of it the deposit pays. */
export interface Deducted {
  /** As in the receivable. */
  id: string;
  uniqueId: string;
  /** Rents have one. */
  term?: number;
  planCollectDate: string;
  planCollectAmount: number;
  /** Of that, what was open when the request began. */
  unCollectedAmount: number;
  thisCollectAmount?: number | string | null;
}

export interface Deduction extends FormValues {
  loanId: string;
  payer?: string;
  deductList: Deducted[];
  /** What is left of the deposit. */
  balance: number;
  operateMoneyOk?: number;
}

export const sumOfDeducted = (rows: unknown): number => sumOf(listIn<Deducted>(rows), 'thisCollectAmount');

/** Why nothing can be taken like that. */
export function faultOfDeduction({ deductList, balance }: FormValues): [chinese: string, english: string] | undefined {
  const rows = listIn<Deducted>(deductList);
  const wrong = rows.find(({ thisCollectAmount, unCollectedAmount }) => {
    const taken = thisCollectAmount || 0;
    return compareAmounts(taken, 0) < 0 || compareAmounts(taken, unCollectedAmount) > 0;
  });
  if (wrong) {
    const { planCollectDate: day, term, unCollectedAmount } = wrong;
    const open = formatAmount(unCollectedAmount);
    const [what, english] = term ? [`第${term}期`, `term ${term}`] : ['款项', 'what is'];
    return [`${day}到期的${what}最多可抵扣${open}`, `Up to ${open} can be deducted for ${english} due on ${day}`];
  }
  const sum = sumOfDeducted(rows);
  if (!sum) return ['请填写抵扣金额', 'Please enter what is deducted'];
  if (compareAmounts(sum, balance as number) <= 0) return undefined;
  return ['抵扣金额不能大于保证金余额', 'No more can be deducted than is left of the deposit'];
}
