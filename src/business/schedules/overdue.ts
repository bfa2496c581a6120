/** Late rents: how late, what that costs, and which receipts have paid for it. */
import { dayOf, getDateDiff } from '@/core/dateUtil';
import type { DateLike } from '@/core/dayjs';
import { type Amount, addAmounts, multiply, readAmount, roundTo, subtractAmounts } from '@/core/money';
import { isEmptyValue } from '@/core/values';

/** Whole days from one date to the other; 0 when that lies before, and the empty text when one is missing. */
export function getOverDays(from: DateLike, to: DateLike): number | '' {
  const days = getDateDiff('days', from, to);
  return days === '' ? '' : Math.max(days, 0);
}

/** Not rounded. `second` counts where `first` is 0 or empty; grace days cost nothing. */
export function getOverdueInterest(
  base: number,
  days: number,
  first: number,
  second: number,
  graceDays: number,
): number {
  return days <= graceDays ? 0 : multiply(base, days, first || second);
}

/** By the days that a loan is late at most. */
const RANGES = [
  [30, '1'],
  [60, '2'],
  [90, '3'],
  [180, '4'],
  [360, '5'],
  [Infinity, '6'],
] as const;

/** How late a loan is, as the portfolio groups it. What falls due on the day of the report isn't late, but open. */
export function overdueAndDaysMapping(days: number, due: unknown, date: unknown, amount: Amount): string {
  if (!days) return due === date && readAmount(amount) > 0 ? '0' : '00';
  return RANGES.find(([most]) => days > 0 && days <= most)?.[1] ?? '00';
}

export interface Collection {
  thisCollectDate?: string;
  thisCollectAmount?: number;
  overduePayment?: number;
  /** The interest, where it was set by hand. */
  overdueAmt?: number;
}

interface InterestReceipt {
  thisCollectDate?: string;
  thisCollectAmount?: number;
}

interface OverdueRent<Row> {
  /** Its fields stand in every line of the report. */
  row: Row;
  rowIndex: number;
  dueDate: string;
  collections: readonly Collection[];
  /** What was paid of its late charges, in the order of payment. */
  receipts: readonly InterestReceipt[];
}

interface OverdueTerms {
  /** The day of the report. */
  date: string;
  /** A day. */
  rate: number;
  graceDays: number;
}

export interface OverdueLine {
  thisCollectDate: string;
  thisCollectAmount: number;
  overduePayment: number;
  overdueDays: number;
  planOverdueInterest: number;
  overdueInterestPayDate: string;
  collectedOverdueInterest: number;
  upaidOverdueInterest: number;
  eachIndex: number;
  eachRow?: number;
  rowIndex: number;
}

const NONE = '-';

/** The late charge of each collection of a rent, with the receipts that have paid for it one after the other. */
export function allocateOverdueInterest<Row extends object>(
  { row, rowIndex, dueDate, collections, receipts }: OverdueRent<Row>,
  { date, rate, graceDays }: OverdueTerms,
): (Row & OverdueLine)[] {
  const isLate = dayOf(date) > dayOf(dueDate);
  const left = receipts
    .map((receipt) => ({
      paidOn: receipt.thisCollectDate || NONE,
      amount: roundTo(addAmounts(receipt.thisCollectAmount)),
    }))
    .filter(({ amount }) => amount > 0);
  return collections.flatMap((collection, eachIndex) => {
    const thisCollectAmount = roundTo(addAmounts(collection.thisCollectAmount));
    const overduePayment = isLate ? roundTo(addAmounts(collection.overduePayment)) : 0;
    const overdueDays = Number(getOverDays(dueDate, collection.thisCollectDate || date));
    const computed = getOverdueInterest(rate, overdueDays, thisCollectAmount, overduePayment, graceDays);
    const planOverdueInterest = roundTo(
      isEmptyValue(collection.overdueAmt) ? computed : readAmount(collection.overdueAmt),
    );
    const line = {
      ...row,
      thisCollectDate: collection.thisCollectDate || NONE,
      thisCollectAmount,
      overduePayment,
      overdueDays,
      planOverdueInterest,
      eachIndex,
      rowIndex,
    };
    const lines: (Row & OverdueLine)[] = [];
    let open = planOverdueInterest;
    while (open > 0 && left[0]) {
      const [receipt] = left;
      const collectedOverdueInterest = Math.min(open, receipt.amount);
      open = subtractAmounts(open, collectedOverdueInterest);
      receipt.amount = subtractAmounts(receipt.amount, collectedOverdueInterest);
      if (!receipt.amount) left.shift();
      lines.push({
        ...line,
        overdueInterestPayDate: receipt.paidOn,
        collectedOverdueInterest,
        // What the next receipt pays for isn't open any more.
        upaidOverdueInterest: left.length ? 0 : open,
        eachRow: lines.length,
      });
    }
    if (lines.length) return lines;
    const unpaid = { overdueInterestPayDate: NONE, collectedOverdueInterest: 0, upaidOverdueInterest: open };
    return [{ ...line, ...unpaid }];
  });
}
