/*
 * Hands on `conditionsAfterFunding` as it is; the query takes no values.
 */
import type { StoredQuery } from '../../contract';
import { conditionsAfterFunding } from '../../workflow/afterFunding';

export const query: StoredQuery = (_, { store }) => conditionsAfterFunding(store);
