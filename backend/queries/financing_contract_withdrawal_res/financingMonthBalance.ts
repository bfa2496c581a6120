/*
 * Gives `monthBalances` the store and the present time, nothing else.
 */
import type { StoredQuery } from '../../contract';
import { monthBalances } from '../../rents/borrowingBalances';

export const query: StoredQuery = (_, { store, now }) => monthBalances(store, now());
