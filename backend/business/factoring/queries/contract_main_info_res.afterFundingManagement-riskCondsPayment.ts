/*
 * Hands the store to conditionsByPayment and ignores the query's parameters.
 */
import type { StoredQuery } from '@backend/server/contract';
import { conditionsByPayment } from '../afterFunding';

export const query: StoredQuery = (_, { store }) => conditionsByPayment(store);
