import type { StoredQuery } from '@backend/server/contract';
import dayjs from 'dayjs';
import { bookkeepingIn } from '../bookkeeping';

export const callers = 'everybody';

/**
 * The terms of an agreement, of a customer or of a range of payments. What is empty is no condition; without `applyDate`
 * lateness is that of today.
 */
export const query: StoredQuery = (
  {
    contractCode = '',
    ActivationNoFrom = 0,
    ActivationNoTo = 999999,
    state = '',
    custCode = '',
    debtorName = '',
    applyDate,
  },
  { store, internals, now },
) =>
  bookkeepingIn(
    store,
    applyDate ? String(applyDate).slice(0, 10) : dayjs(now()).format('YYYY-MM-DD'),
    internals.store,
  ).filter(
    (row) =>
      (!contractCode || row.contractCode === contractCode) &&
      row.activationNo >= Number(ActivationNoFrom || 0) &&
      row.activationNo <= Number(ActivationNoTo || 999999) &&
      (!state || row.state === state) &&
      (!custCode || String(row.custCode ?? '').includes(String(custCode))) &&
      (!debtorName || String(row.custName ?? '').includes(String(debtorName))),
  );
