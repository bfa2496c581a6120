import type { StoredQuery } from '@backend/server/contract';

/** The bills for one kind of payment of a receivable. */
export const query: StoredQuery = ({ debtId, paymentType, contractId }) => ({
  stages: [
    {
      $match: {
        'content.formData.debtId': { $eq: debtId },
        'content.formData.paymentType': { $eq: paymentType },
        'content.formData.contractId': { $eq: contractId },
      },
    },
  ],
});
