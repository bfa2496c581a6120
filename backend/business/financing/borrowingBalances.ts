/** What the firm owes its lenders: month by month, and on the average of its rates. */
import { daysBetween } from '@backend/business/schedules/periods';
import type { Store, Stored } from '@backend/server/contract';
import { releasedOf } from '@backend/store/versions';
import dayjs from 'dayjs';
import { groupBy, sortBy } from 'lodash-es';
import { LENDER } from '@/business/financing/records';
import { addAmounts, multiply, readAmount, roundTo, subtractAmounts, sumOf } from '@/core/money';
import { contractOf, isPaidBy, type Period, paidOn, periodsOf } from './borrowing';

/**
 * A withdrawal in force with its lender and the rows of its schedule. lenderId is empty when no
 * contract in force is found, and periods is empty when no schedule was released.
 */
interface Debt {
  withdrawal: Stored;
  lenderId: string;
  periods: readonly Period[];
}

/**
 * Starts from the withdrawals and not from periodsOf, so that one without any schedule rows still
 * counts as owed in full.
 */
function debtsOf(store: Store): Debt[] {
  const periods = groupBy(periodsOf(store), ({ withdrawal }) => withdrawal.id);
  return store.all('financing_contract_withdrawal_res').map((withdrawal) => {
    const lenderId = String(contractOf(store, withdrawal)?.content.formData.financingCustId ?? '');
    return { withdrawal, lenderId, periods: periods[withdrawal.id] ?? [] };
  });
}

const paidBy = ({ periods }: Debt, day: string) => periods.filter(isPaidBy(day));

/** The money may still be to come. */
const isDrawnBy = ({ withdrawal }: Debt, day: string) => String(withdrawal.content.formData.withdrawalDate) <= day;

/**
 * Principal only: 1000 drawn, with a period of 300 paid by that day, leaves 700. Before the day of
 * withdrawal nothing is owed.
 */
function owedOn(debt: Debt, day: string): number {
  if (!isDrawnBy(debt, day)) return 0;
  return subtractAmounts(
    debt.withdrawal.content.formData.withdrawalAmount,
    sumOf(paidBy(debt, day), ({ cell }) => cell.principal),
  );
}

const namesOf = (store: Store, lenderId: string) => {
  const { custName, custEnName } = store.find(releasedOf(LENDER.collectionName), lenderId)?.content.formData ?? {};
  return { custName, custEnName };
};

/**
 * Days in this form sort as text in the order of the calendar, so the comparisons below need no
 * date objects.
 */
const DAY = 'YYYY-MM-DD';
const MONTHS = 12;

/** The last twelve months of each lender, the newest first; the current one as it stands today. */
export function monthBalances(store: Store, now: Date) {
  const lenders = groupBy(debtsOf(store), 'lenderId');
  const months = Array.from({ length: MONTHS }, (_, at) => dayjs(now).startOf('month').subtract(at, 'month'));
  return months.flatMap((month) => {
    const first = month.format(DAY);
    // The earlier of month end and today: on 10 May the current month runs to 10 May, while April
    // still runs to 30 April.
    const [last = first] = [month.endOf('month').format(DAY), dayjs(now).format(DAY)].sort();
    return Object.entries(lenders).flatMap(([lenderId, debts]) => {
      // A period counts as a whole in the month in which its last payment left, even if earlier
      // payments fell in the month before.
      const paid = debts.flatMap((debt) => paidBy(debt, last)).filter((one) => paidOn(one) >= first);
      const drawn = sumOf(debts, ({ withdrawal: { content } }) => {
        const { withdrawalDate, withdrawalAmount } = content.formData;
        return first <= String(withdrawalDate) && String(withdrawalDate) <= last ? withdrawalAmount : 0;
      });
      const balance = sumOf(debts, (debt) => owedOn(debt, last));
      // A lender has no row for a month in which nothing was owed, drawn or paid back.
      if (!balance && !drawn && !paid.length) return [];
      const id = `${lenderId} ${month.format('YYYY-MM')}`;
      return {
        id,
        uniqueId: id,
        ...namesOf(store, lenderId),
        month: month.format('YYYY-MM'),
        drawn,
        repaid: sumOf(paid, ({ cell }) => cell.principal),
        interest: sumOf(paid, ({ cell }) => cell.interest),
        balance,
      };
    });
  });
}

/** What is still to be paid back of what was drawn, period by period. */
function openOn(store: Store, today: string) {
  // A period of which only some payments have left by today is still open, with its whole
  // principal.
  const isPaid = isPaidBy(today);
  return debtsOf(store)
    .filter((debt) => isDrawnBy(debt, today))
    .flatMap(({ lenderId, periods }) =>
      periods
        .filter((one) => !isPaid(one))
        .map(({ cell, rate }) => ({
          lenderId,
          amount: readAmount(cell.principal),
          rate,
          days: Math.max(0, daysBetween(today, cell.payDate ?? today)),
        })),
    );
}

type Open = ReturnType<typeof openOn>;

/** Rate and time, weighted by the amounts. */
function averagesOf(rows: Open, all: Open) {
  // 100 at a rate of 4 and 300 at 8 give (400 + 2400) / 400 = 7. With no balance the divisor is 1,
  // so the averages are 0 and not NaN.
  const balance = sumOf(rows, 'amount');
  const average = (field: 'rate' | 'days', digits: number) =>
    roundTo(addAmounts(...rows.map((row) => multiply(row.amount, row[field]))) / (balance || 1), digits);
  // The part of all open principal in percent: 400 of 1600 gives 25.
  const share = roundTo((balance / (sumOf(all, 'amount') || 1)) * 100);
  return { balance, share, rate: average('rate', 4), days: average('days', 0) };
}

/** The open principal of each lender. */
export function weighted(store: Store, now: Date) {
  const open = openOn(store, dayjs(now).format(DAY));
  const rows = Object.entries(groupBy(open, 'lenderId')).map(([id, own]) => {
    return { id, uniqueId: id, ...namesOf(store, id), ...averagesOf(own, open) };
  });
  // Negated, so that the largest balance comes first.
  return sortBy(rows, ({ balance }) => -balance);
}

/** That of several lenders together. */
export function weightedTotal(store: Store, now: Date, lenderIds: readonly unknown[]) {
  // The rows are narrowed to the lenders asked for, but the share is still measured against the
  // open principal of all lenders.
  const open = openOn(store, dayjs(now).format(DAY));
  return averagesOf(
    open.filter(({ lenderId }) => lenderIds.includes(lenderId)),
    open,
  );
}
