import type { StoredQuery } from '@backend/server/contract';
import { entryRows } from '../rows';

/** What can be taken back, or was; not the entries that did so. */
export const query: StoredQuery = (_, { internals: { store } }) => entryRows(store).filter(({ reverses }) => !reverses);
