/*
 * Answers with the progress of every case, whatever the parameters.
 */
import type { StoredQuery } from '@backend/server/contract';
import { progressOf } from '../progress';

export const query: StoredQuery = (_, { store }) => progressOf(store);
