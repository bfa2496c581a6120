/*
 * Answers with the balances by month that monthBalances works out as of now.
 */
import type { StoredQuery } from '@backend/server/contract';
import { monthBalances } from '../borrowingBalances';

export const query: StoredQuery = (_, { store, now }) => monthBalances(store, now());
