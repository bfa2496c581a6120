import type { StoredQuery } from '@backend/server/contract';

/** The visits to a customer. */
export const query: StoredQuery = ({ customerId }) => ({
  stages: [{ $match: { 'content.formData.customerId': { $eq: customerId } } }],
});
