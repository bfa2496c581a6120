import type { StoredQuery } from '@backend/server/contract';
import { factoringOf } from '../factoringKinds';
import { labelOf } from '../prices';

/** Customers with factoring limits, and the label by which they are priced unless they get a price of their own. */
export const query: StoredQuery = (_, { store }) =>
  store.all('customer_basic_info_res').flatMap(({ id, uniqueId, content: { formData } }) => {
    if (!factoringOf(store, id).length) return [];
    const label = labelOf(store, id);
    const { labelName, standardAIR, standardXIRR } = label?.content.formData ?? {};
    return {
      id,
      uniqueId,
      custId: id,
      custCode: formData.custId,
      custName: formData.custName,
      custEnName: formData.custEnglishName,
      sales: formData.primaryMG,
      labelUniqueId: label?.id,
      labelName,
      standardAIR,
      standardXIRR,
    };
  });
