import type { StoredQuery } from '@backend/server/contract';
import { listIn } from '@/core/values';

/** A row for each label and each debtor for whom it is meant. */
export const query: StoredQuery = (_, { store }) =>
  store.all('discountLabel_satisfy_mapping').flatMap(({ content: { formData } }) => {
    const { discountLabelId, debtorIdList } = formData;
    return listIn<string>(debtorIdList).map((debtorId) => ({ debtorId, discountLabelId }));
  });
