import type { StoredQuery } from '../../contract';
import { isFulfilled, leftOf, plannedPayment, plannedRows } from '../../workflow/paymentRequests';

/** The planned payments of which something is still to be requested. Requests that the user doesn't see count, too. */
export const query: StoredQuery = (_, { store, internals }) =>
  plannedRows(store).flatMap((row) => {
    const planned = plannedPayment(store, row.factorUniqueId, row.grantCount);
    const unpaidAmount = planned ? leftOf(internals.store, planned) : 0;
    if (unpaidAmount <= 0) return [];
    const isMet = isFulfilled(internals.store, row.factorUniqueId, row.grantCount);
    return { ...row, unpaidAmount, conditions: isMet ? '1' : '0' };
  });
