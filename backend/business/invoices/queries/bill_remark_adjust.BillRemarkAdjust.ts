import type { StoredQuery } from '@backend/server/contract';

/** The texts of an activation. */
export const query: StoredQuery = ({ activationUniqueId }) => ({
  stages: [{ $match: { 'content.formData.activationUniqueId': { $eq: activationUniqueId } } }],
});
