/*
 * Answers with a single row: the total limit of this one customer.
 */
import { totalLimitOf } from '@backend/business/credit/limitTotals';
import type { StoredQuery } from '@backend/server/contract';

export const query: StoredQuery = ({ uniqueId }, { store }) => [
  { totalAmount: totalLimitOf(store, [String(uniqueId)]) },
];
