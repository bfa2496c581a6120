import type { StoredQuery } from '@backend/server/contract';
import { entryRows } from '../rows';

/** All entries, the latest first. */
export const query: StoredQuery = (_, { internals: { store } }) => entryRows(store);
