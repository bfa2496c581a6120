/*
 * Passes `flowIds` on to `requestsMade` together with the whole call.
 */
import type { StoredQuery } from '../../contract';
import { requestsMade } from '../../workflow/limitPapers';

export const query: StoredQuery = ({ flowIds }, call) => requestsMade(call, flowIds);
