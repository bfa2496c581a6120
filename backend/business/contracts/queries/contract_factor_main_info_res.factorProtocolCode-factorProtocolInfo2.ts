import type { StoredQuery } from '@backend/server/contract';

/** The same for one kind of factoring. */
export const query: StoredQuery = ({ debtUniqueId, factorType }) => ({
  stages: [
    {
      $match: {
        'content.formData.sellerId': { $eq: debtUniqueId },
        'content.formData.factorType': { $eq: factorType },
      },
    },
    { $sort: { 'content.formData.signDate': 1 } },
  ],
});
