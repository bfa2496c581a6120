/*
 * Lists all bills as rows, in the order `billRows` gives them.
 */
import type { StoredQuery } from '@backend/server/contract';
import { billRows } from '../rows';

export const query: StoredQuery = (_, { store }) => billRows(store);
