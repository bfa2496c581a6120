/*
 * Only flowIds reaches requestsMade, in the form the query brings it.
 */
import type { StoredQuery } from '@backend/server/contract';
import { requestsMade } from '../limitPapers';

export const query: StoredQuery = ({ flowIds }, call) => requestsMade(call, flowIds);
