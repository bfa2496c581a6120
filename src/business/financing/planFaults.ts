/** What can be wrong with the days and amounts on which the firm pays back what it borrowed. Servers ask the same. */
import { dayOf } from '@/core/dateUtil';
import type { FormValues } from '@/core/documents/types';
import { readAmount, sameAmount, sumOf } from '@/core/money';
import { isEmptyValue } from '@/core/values';

/**
 * The order matters: the pair is spread into trStr, Chinese first.
 */
export type Said = readonly [chinese: string, english: string];

/**
 * The first three hold names of fields, not values. faultsIn looks them up in the record, so that
 * the same rules serve contracts and withdrawals.
 */
export interface Range {
  amount: string;
  start: string;
  end: string;
  differs: Said;
  isTooEarly: Said;
  isTooLate: Said;
}

export const OF_CONTRACT: Range = {
  amount: 'financingAmount',
  start: 'startDate',
  end: 'dueDate',
  differs: ['还本明细之和不等于融资金额', 'The repayments don’t add up to the financing amount'],
  isTooEarly: ['支付日不能小于等于合同起始日!', 'Pay days must be after the start of the contract!'],
  isTooLate: ['支付日不能大于合同结束日!', 'Pay days must not be after the end of the contract!'],
};

export const OF_WITHDRAWAL: Range = {
  amount: 'withdrawalAmount',
  start: 'withdrawalDate',
  end: 'withdrawalEndDate',
  differs: ['还本明细之和不等于提款金额', 'The repayments don’t add up to the withdrawal'],
  isTooEarly: ['支付日不能小于等于提款起始日!', 'Pay days must be after the start of the withdrawal!'],
  isTooLate: ['支付日不能大于提款到期日!', 'Pay days must not be after the end of the withdrawal!'],
};

export interface PlanRow {
  payDate?: unknown;
  agreedPrincipal?: unknown;
}

/** What is wrong with the rows that follow each other; of the first faulty one all that is. */
export function faultsIn(record: object, rows: readonly PlanRow[], range: Range): Said[] {
  const values = record as FormValues;
  const amount = values[range.amount];
  const total = sumOf(rows, 'agreedPrincipal');
  // A wrong sum is reported alone, before any day is looked at: 300 with two rows of 100 gives
  // only this fault. An empty or zero amount skips the comparison.
  if (!isEmptyValue(amount) && readAmount(amount) && !sameAmount(total, readAmount(amount))) return [range.differs];
  // Empty text sorts before every day, so the first row can't be out of order.
  let before = '';
  for (const row of rows) {
    const payDate = dayOf(row.payDate);
    // The comparisons below need a day, so a missing one ends the check at once.
    if (!payDate) return [['请输入每期还款日', 'Please enter each pay day']];
    const [start, end] = [dayOf(values[range.start]), dayOf(values[range.end])];
    const faults: Said[] = [];
    // Two rows on the same day pass here, unlike in the plan of a withdrawal.
    if (before > payDate) faults.push(['请按顺序维护支付日！', 'Please enter the pay days in their order!']);
    // The start day itself is too early, while the end day is still allowed below.
    if (start && start >= payDate) faults.push(range.isTooEarly);
    if (end && end < payDate) faults.push(range.isTooLate);
    // Later rows are not looked at, and before only ever holds the day of a row without faults.
    if (faults.length) return faults;
    before = payDate;
  }
  return [];
}
