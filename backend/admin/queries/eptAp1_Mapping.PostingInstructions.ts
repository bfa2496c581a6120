import type { StoredQuery } from '@backend/server/contract';

/** The one document of the mapping. */
export const query: StoredQuery = () => ({ stages: [{ $limit: 1 }] });
