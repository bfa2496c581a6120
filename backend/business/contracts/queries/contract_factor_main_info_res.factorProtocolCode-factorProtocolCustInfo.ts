import type { StoredQuery } from '@backend/server/contract';

/** The agreements of whoever sells the receivables, the newest last. */
export const query: StoredQuery = ({ debtUniqueId }) => ({
  stages: [
    { $match: { 'content.formData.sellerId': { $eq: debtUniqueId } } },
    { $sort: { 'content.formData.signDate': 1 } },
  ],
});
