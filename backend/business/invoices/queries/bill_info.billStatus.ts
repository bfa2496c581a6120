import type { StoredQuery } from '@backend/server/contract';

/** How much of a bill has been applied for invoicing. */
export const query: StoredQuery = ({ debtId, paymentType }) => ({
  stages: [
    { $match: { 'content.formData.debtId': { $eq: debtId }, 'content.formData.paymentType': { $eq: paymentType } } },
    { $group: { _id: null, invoiceMoneyBillApply: { $sum: '$content.formData.invoiceMoneyBillApply' } } },
  ],
});
