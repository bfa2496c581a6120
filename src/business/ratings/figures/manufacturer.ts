/*
 * Turns financial reports into a manufacturer's yearly table, and reports plus the attached
 * schedule into its default values.
 */
import type { Suite } from '@/business/reports';
import type { Schedule } from '../schedules';
import { figuresFrom, reportOf, sizeAndDebt, YEARLY, type YearRow, yearRows } from '../statements';

export const getRatingSubstantiation = (reports: readonly Suite[], years: readonly number[]): YearRow[] =>
  yearRows(years, Object.keys(YEARLY), (year) => {
    const report = reportOf(reports, year);
    return report && figuresFrom(report);
  });

/** `dependencies` is the share of its largest buyer. */
export function getRatingDefaultValue(
  reports: readonly Suite[],
  attached: Schedule,
  _years: readonly number[],
  custTotalLimit: number,
): { size?: number; debt?: number; dependencies?: number } {
  const { showCustomer, customer_list: buyers = [] } = attached;
  // A missing share counts as 0; shares of 20 and 35 give 35. Without buyers `dependencies` is
  // left out, as `Math.max()` of nothing would be -Infinity.
  const shares = showCustomer === '1' ? buyers.map((buyer) => Number(buyer.customer_revenueShare ?? 0)) : [];
  return {
    ...sizeAndDebt(reports, custTotalLimit),
    ...(shares.length && { dependencies: Math.max(...shares) }),
  };
}
