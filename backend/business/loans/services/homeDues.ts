/** What customers owe, as the home page tells it. */
import { duesOn } from '@backend/business/receipts/dues';
import { few } from '@backend/home/few';
import { watchedBy } from '@backend/home/watched';
import type { Routes, Store } from '@backend/server/contract';
import dayjs from 'dayjs';
import { orderBy } from 'lodash-es';
import { isRent } from '@/business/schedules/records';
import type { DueRow } from '@/home/panels/table';
import { loanRowsOn } from '../loanRows';

export const callers = 'everybody';

export const routes: Routes = {
  'GET /api/archive/home/dues': (call) =>
    few(duesOf(call.store, dayjs(call.now()).format('YYYY-MM-DD'), watchedBy(call))),
};

const DAYS_AHEAD = 30;

/** A row for each late loan, the longest first, as the list of loan balances has them; then what falls due next. */
function duesOf(store: Store, today: string, isWatched: (custId: unknown) => boolean): DueRow[] {
  const back = (days: number) => dayjs(today).subtract(days, 'day').format('YYYY-MM-DD');
  const loans = loanRowsOn(store, today).filter(({ custId }) => isWatched(custId));
  const late = loans.filter(({ overdueDays }) => overdueDays > 0);
  const [known, isLate] = [loans, late].map((some) => new Set<unknown>(some.map(({ loanNum }) => loanNum)));
  const last = back(-DAYS_AHEAD);
  const coming = duesOn(store, today).filter(
    (due) =>
      isRent(due) &&
      due.openAmount > 0 &&
      due.planCollectDate <= last &&
      // What is due today is among the amounts of a late loan.
      (isLate?.has(due.loanNum) ? due.planCollectDate > today : due.planCollectDate >= today) &&
      // What lessees owe is no debt of the manufacturer who brought them.
      known?.has(due.loanNum),
  );
  return [
    ...orderBy(late, ['overdueDays', 'loanNum'], ['desc', 'asc']).map((loan) => ({
      id: loan.id,
      custName: String(loan.custName),
      custEnglishName: loan.custEnName,
      contractId: String(loan.contractId),
      contractCode: String(loan.contractCode),
      date: back(loan.overdueDays),
      amount: loan.overdueAmount,
      overdueDays: loan.overdueDays,
    })),
    ...orderBy(coming, 'planCollectDate').map((due) => ({
      id: due.uniqueId,
      custName: String(due.custName),
      custEnglishName: due.custEnName,
      contractId: String(due.contractId),
      contractCode: String(due.contractCode),
      date: due.planCollectDate,
      amount: due.openAmount,
      overdueDays: 0,
    })),
  ];
}
