/*
 * Lists what `rowsToLendOn` finds for leases, reading the internal store.
 */
import type { StoredQuery } from '../../contract';
import { ON_LEASE, rowsToLendOn } from '../../workflow/lending';

export const query: StoredQuery = (_, { user, internals: { store } }) => rowsToLendOn({ store, user }, ON_LEASE);
