/*
 * Only custId reaches ratingsMade; other values of the query are dropped.
 */
import type { StoredQuery } from '@backend/server/contract';
import { ratingsMade } from '../limitPapers';

export const query: StoredQuery = ({ custId }, call) => ratingsMade(call, custId);
