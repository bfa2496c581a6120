/*
 * Passes `flowIds` on to `reportsMade` together with the whole call.
 */
import type { StoredQuery } from '../../contract';
import { reportsMade } from '../../workflow/limitPapers';

export const query: StoredQuery = ({ flowIds }, call) => reportsMade(call, flowIds);
