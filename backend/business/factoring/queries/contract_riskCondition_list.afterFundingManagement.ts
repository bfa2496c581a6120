/*
 * Hands the store to conditionsAfterFunding and ignores the query's parameters.
 */
import type { StoredQuery } from '@backend/server/contract';
import { conditionsAfterFunding } from '../afterFunding';

export const query: StoredQuery = (_, { store }) => conditionsAfterFunding(store);
