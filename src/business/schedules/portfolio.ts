/** What a payout's terms have brought in by the end of a month, and what is late of them. */
import { partition } from 'lodash-es';
import { AMOUNT_TYPE, isMoney } from '@/business/receipts';
import { addAmounts, compareAmounts, roundTo, subtractAmounts, sumOf } from '@/core/money';
import { trStr } from '@/core/utilsI18n';
import { getOverDays, overdueAndDaysMapping } from './overdue';

interface Item {
  itemId?: string;
  /** "1": booked back. */
  reverseState?: string;
  /** "3": late charges, which count for themselves. */
  amountType?: string;
  thisCollectDate?: string;
  thisCollectAmount?: number;
  overduePayment?: number;
}

export interface PlannedCollection {
  term: string | number;
  /** "0" in `preStatus`: it doesn't count yet. */
  debt: { preStatus?: string; planCollectAmount?: number; collectedAmount?: number; planCollectDate: string };
  planCollectAmount?: number;
  collectItemInfo?: readonly Item[];
}

export interface ReportLine {
  term: string | number;
  planCollectDate: string;
  planCollectAmount?: number;
  thisCollectDate: string;
  thisCollectAmount: number;
  overduePayment: number;
  overdueDays: number | '';
  longesOverdueBucket: string;
  /** The place among the lines of its term. */
  eachIndex: number;
  rowIndex: number;
}

/** A line for each sum that came in by the day of the report, and one for what is still open. */
export function getOverdueReportList(planned: readonly PlannedCollection[], reportingDate: string): ReportLine[] {
  return planned
    .filter(({ debt }) => debt.preStatus !== '0')
    .flatMap(({ term, debt, planCollectAmount, collectItemInfo = [] }, rowIndex) => {
      const { planCollectDate } = debt;
      const isLate = reportingDate > planCollectDate;
      const counted = collectItemInfo.filter(
        ({ reverseState, amountType }) => reverseState !== '1' && amountType !== AMOUNT_TYPE.lateCharge,
      );
      const [valid, relieved] = partition(counted, isMoney);
      const isLater = ({ thisCollectDate = '' }: Item) => thisCollectDate > reportingDate;
      const collected = subtractAmounts(debt.collectedAmount ?? 0, sumOf(valid.filter(isLater), 'thisCollectAmount'));
      // What was written off is owed as before.
      const waived = relieved.filter((item) => item.amountType === AMOUNT_TYPE.waived && !isLater(item));
      const open = subtractAmounts(debt.planCollectAmount ?? 0, collected, sumOf(waived, 'thisCollectAmount'));
      const items = byId(valid.filter((item) => !isLater(item)));
      if (compareAmounts(open, 0) > 0 && (isLate || !items.length)) {
        items.push({ overduePayment: isLate ? open : 0 });
      }
      return items.map(({ thisCollectDate, thisCollectAmount = 0, overduePayment = 0 }, eachIndex) => {
        const overdueDays = getOverDays(planCollectDate, thisCollectDate || reportingDate);
        return {
          term,
          planCollectDate,
          planCollectAmount,
          thisCollectDate: thisCollectDate || '-',
          thisCollectAmount: roundTo(thisCollectAmount),
          overduePayment: roundTo(overduePayment),
          overdueDays,
          longesOverdueBucket: overdueAndDaysMapping(
            Number(overdueDays),
            planCollectDate,
            reportingDate,
            overduePayment,
          ),
          eachIndex,
          rowIndex,
        };
      });
    });
}

/** What came in as one sum is one line. */
function byId(items: readonly Item[]): Item[] {
  const merged: Item[] = [];
  for (const item of items) {
    const same = item.itemId && merged.find(({ itemId }) => itemId === item.itemId);
    if (same) same.thisCollectAmount = addAmounts(same.thisCollectAmount, item.thisCollectAmount);
    else merged.push({ ...item });
  }
  return merged;
}

/** The last line sums up the others. Each term counts once, however many lines it has. */
export const withTotals = (lines: readonly ReportLine[]): readonly object[] =>
  lines.length
    ? [
        ...lines,
        {
          id: 'sum',
          term: trStr('合计', 'Total'),
          planCollectAmount: sumOf(
            lines.filter(({ eachIndex }) => !eachIndex),
            'planCollectAmount',
          ),
          thisCollectAmount: sumOf(lines, 'thisCollectAmount'),
          overduePayment: sumOf(lines, 'overduePayment'),
          ...{ overdueDays: '', longesOverdueBucket: '', eachIndex: 'sum', rowIndex: 'sum' },
        },
      ]
    : [];
