/*
 * Only flowIds reaches reportsMade, in the form the query brings it.
 */
import type { StoredQuery } from '@backend/server/contract';
import { reportsMade } from '../limitPapers';

export const query: StoredQuery = ({ flowIds }, call) => reportsMade(call, flowIds);
