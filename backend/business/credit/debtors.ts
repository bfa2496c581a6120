import type { Call } from '@backend/server/contract';

/** Those for whom an amendment can begin; `isOwn` leaves the customers whom the user looks after. */
export const debtors = ({ store, user }: Call, isOwn = false): Record<string, unknown>[] =>
  store
    .all('customer_basic_info_res')
    .filter(({ content }) => !isOwn || content.formData.primaryMG === user.id)
    .map((customer) => {
      const { custId, custName, custEnglishName } = customer.content.formData;
      const debtor = { debtorName: custName, debtorEnName: custEnglishName, debtorCode: custId };
      return { ...customer, debtorId: customer.uniqueId, ...debtor };
    });
