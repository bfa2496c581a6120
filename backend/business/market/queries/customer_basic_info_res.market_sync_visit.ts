import type { StoredQuery } from '@backend/server/contract';

/** The customer with a name. */
export const query: StoredQuery = ({ custName }, { store }) =>
  store
    .all('customer_basic_info_res')
    .filter(({ content }) => content.formData.custName === custName)
    .map(({ uniqueId, content }) => ({ custId: uniqueId, custName, BPNo: content.formData.custId }));
