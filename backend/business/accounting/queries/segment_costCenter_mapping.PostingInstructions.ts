import type { StoredQuery } from '@backend/server/contract';

/** The one document that there is. */
export const query: StoredQuery = () => ({ stages: [{ $limit: 1 }] });
