import type { StoredQuery } from '@backend/server/contract';
import dayjs from 'dayjs';
import { bookkeepingOn } from '../bookkeeping';
import { receivableOf } from '../receivables';

export const callers = 'everybody';

/** How a loan stands: "2" when nothing is owed on it any more. */
export const query: StoredQuery = ({ loanId }, { store, internals, now }) => {
  const receivable = receivableOf(store, loanId);
  if (!receivable) return [];
  return bookkeepingOn(store, receivable, dayjs(now()).format('YYYY-MM-DD'), internals.store)
    .slice(0, 1)
    .map(({ state }) => ({ loanId, state }));
};
