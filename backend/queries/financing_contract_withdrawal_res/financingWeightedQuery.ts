/*
 * Gives `weighted` the store and the present time, nothing else.
 */
import type { StoredQuery } from '../../contract';
import { weighted } from '../../rents/borrowingBalances';

export const query: StoredQuery = (_, { store, now }) => weighted(store, now());
