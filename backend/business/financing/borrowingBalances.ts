/** What the firm owes its lenders: month by month, and on the average of its rates. */
import { daysBetween } from '@backend/business/schedules/periods';
import type { Store, Stored } from '@backend/server/contract';
import { releasedOf } from '@backend/store/versions';
import dayjs from 'dayjs';
import { groupBy, sortBy } from 'lodash-es';
import { LENDER } from '@/business/financing/records';
import { addAmounts, multiply, readAmount, roundTo, subtractAmounts, sumOf } from '@/core/money';
import { contractOf, isPaidBy, type Period, paidOn, periodsOf } from './borrowing';

interface Debt {
  withdrawal: Stored;
  lenderId: string;
  periods: readonly Period[];
}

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

const DAY = 'YYYY-MM-DD';
const MONTHS = 12;

/** The last twelve months of each lender, the newest first; the current one as it stands today. */
export function monthBalances(store: Store, now: Date) {
  const lenders = groupBy(debtsOf(store), 'lenderId');
  const months = Array.from({ length: MONTHS }, (_, at) => dayjs(now).startOf('month').subtract(at, 'month'));
  return months.flatMap((month) => {
    const first = month.format(DAY);
    const [last = first] = [month.endOf('month').format(DAY), dayjs(now).format(DAY)].sort();
    return Object.entries(lenders).flatMap(([lenderId, debts]) => {
      const paid = debts.flatMap((debt) => paidBy(debt, last)).filter((one) => paidOn(one) >= first);
      const drawn = sumOf(debts, ({ withdrawal: { content } }) => {
        const { withdrawalDate, withdrawalAmount } = content.formData;
        return first <= String(withdrawalDate) && String(withdrawalDate) <= last ? withdrawalAmount : 0;
      });
      const balance = sumOf(debts, (debt) => owedOn(debt, last));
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

/** The open principal of each lender with its rate and its time, weighted by the amounts; all of it comes last. */
export function weighted(store: Store, now: Date) {
  const today = dayjs(now).format(DAY);
  const drawn = debtsOf(store).filter((debt) => isDrawnBy(debt, today));
  const open = drawn.flatMap(({ lenderId, periods }) =>
    periods
      .filter((one) => !isPaidBy(today)(one))
      .map(({ cell, rate }) => ({
        lenderId,
        amount: readAmount(cell.principal),
        rate,
        days: Math.max(0, daysBetween(today, cell.payDate ?? today)),
      })),
  );
  const total = sumOf(open, 'amount');
  const average = (rows: typeof open, field: 'rate' | 'days', digits: number) =>
    roundTo(addAmounts(...rows.map((row) => multiply(row.amount, row[field]))) / (sumOf(rows, 'amount') || 1), digits);
  const rowOf = (id: string, names: object, rows: typeof open) => ({
    id,
    uniqueId: id,
    ...names,
    balance: sumOf(rows, 'amount'),
    share: roundTo((sumOf(rows, 'amount') / (total || 1)) * 100),
    rate: average(rows, 'rate', 4),
    days: average(rows, 'days', 0),
  });
  if (!open.length) return [];
  const own = Object.entries(groupBy(open, 'lenderId')).map(([id, rows]) => rowOf(id, namesOf(store, id), rows));
  return [...sortBy(own, ({ balance }) => -balance), rowOf('total', { custName: '合计', custEnName: 'Total' }, open)];
}
