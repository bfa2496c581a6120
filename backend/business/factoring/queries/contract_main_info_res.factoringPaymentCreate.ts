import type { StoredQuery } from '@backend/server/contract';
import { isFulfilled, isPaid, leftOf, plannedPayment, plannedRows } from '../paymentRequests';

export const callers = 'everybody';

/** The planned payments that weren't paid in full, with what nobody has requested yet. What this user doesn't see counts, too. */
export const query: StoredQuery = (_, { store, internals: { store: whole } }) =>
  plannedRows(store).flatMap((row) => {
    const planned = plannedPayment(whole, row.factorUniqueId, row.grantCount);
    if (!planned || isPaid(whole, planned)) return [];
    const conditions = isFulfilled(whole, row.factorUniqueId, row.grantCount) ? '1' : '0';
    return { ...row, unpaidAmount: leftOf(whole, planned), conditions };
  });
