/*
 * Returns today's loan rows that still have principal outstanding, each stamped with the day for
 * which it was worked out.
 */
import type { StoredQuery } from '@backend/server/contract';
import dayjs from 'dayjs';
import { loanRowsOn } from '../loanRows';

/** The balances that credit registers are told of. */
export const query: StoredQuery = (_, { store, now }) => {
  const reportDate = dayjs(now()).format('YYYY-MM-DD');
  return loanRowsOn(store, reportDate)
    .filter(({ remainingPrincipal }) => remainingPrincipal > 0)
    .map((loan) => ({ ...loan, reportDate }));
};
