import type { StoredQuery } from '@backend/server/contract';
import { linesIn, waitingEntries } from '../batches';

/** What was sent, and is in no file yet. */
export const query: StoredQuery = (_, { internals: { store } }) => linesIn(waitingEntries(store));
