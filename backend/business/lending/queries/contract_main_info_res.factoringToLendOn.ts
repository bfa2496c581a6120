/*
 * Hands the internal store and the user to `rowsToLendOn`, narrowed to factoring.
 */
import type { StoredQuery } from '@backend/server/contract';
import { ON_FACTORING, rowsToLendOn } from '../lending';

export const query: StoredQuery = (_, { user, internals: { store } }) => rowsToLendOn({ store, user }, ON_FACTORING);
