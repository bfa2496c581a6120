/*
 * Takes only `custId` from the values; `ratingsMade` builds the list.
 */
import type { StoredQuery } from '../../contract';
import { ratingsMade } from '../../workflow/limitPapers';

export const query: StoredQuery = ({ custId }, call) => ratingsMade(call, custId);
