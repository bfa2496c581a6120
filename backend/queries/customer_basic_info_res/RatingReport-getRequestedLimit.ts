/*
 * Wraps the total limit of one `uniqueId` in a single row.
 */
import type { StoredQuery } from '../../contract';
import { totalLimitOf } from '../../limitTotals';

export const query: StoredQuery = ({ uniqueId }, { store }) => [
  { totalAmount: totalLimitOf(store, [String(uniqueId)]) },
];
