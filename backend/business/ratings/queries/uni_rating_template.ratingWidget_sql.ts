import type { StoredQuery } from '@backend/server/contract';

/** The rating template with a code. */
export const query: StoredQuery = ({ ratingCode }) => ({
  stages: [{ $match: { 'content.reportInfo.ratingCode': ratingCode } }, { $limit: 1 }],
});
