import type { StoredQuery } from '@backend/server/contract';

/** The list of the contracts that belong to a factoring contract. */
export const query: StoredQuery = ({ factorUniqueId }) => ({
  stages: [{ $match: { 'content.formData.factorUniqueId': { $eq: factorUniqueId } } }, { $limit: 1 }],
});
