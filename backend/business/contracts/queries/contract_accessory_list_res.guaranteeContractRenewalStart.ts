import type { StoredQuery } from '@backend/server/contract';
import { englishNameOf } from '@backend/server/customers';
import { rowsOf } from '@/business/contracts/rows/records';

/** The lists that secure a limit; those of amendments belong to none. */
export const query: StoredQuery = (_, { store }) =>
  store
    .all('contract_accessory_list_res')
    .filter(({ content }) => content.formData.creditUniqueId)
    .map(({ id, uniqueId, content: { formData } }) => ({
      id,
      uniqueId,
      custName: formData.custName,
      custEnName: englishNameOf(store, formData.custId),
      limitCode: formData.limitCode,
      contractCode: rowsOf(formData)
        .map(({ contractCode }) => contractCode)
        .join('、'),
    }));
