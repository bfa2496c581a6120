/*
 * Lists planned payments that are still unpaid and have approved conditions, by testing each
 * planned row and dropping it with an empty array.
 */
import { approvedConditions } from '@backend/business/contracts/riskConditions';
import type { StoredQuery } from '@backend/server/contract';
import { isPaid, plannedPayment, plannedRows } from '../paymentRequests';

export const callers = 'everybody';

/** The planned payments that have conditions to meet, and weren't made yet. */
export const query: StoredQuery = (_, { store, internals: { store: whole } }) =>
  plannedRows(store).flatMap((row) => {
    const { factorUniqueId, grantCount } = row;
    // Payment is judged on the whole store, but the conditions below on the user's own.
    const planned = plannedPayment(whole, factorUniqueId, grantCount);
    const isOpen =
      planned && !isPaid(whole, planned) && approvedConditions(store, factorUniqueId, grantCount).length > 0;
    return isOpen ? { ...row, uniqueId: factorUniqueId } : [];
  });
