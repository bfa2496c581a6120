import type { StoredQuery } from '@backend/server/contract';
import { englishNameOf } from '@backend/server/customers';
import { type ContractRow, rowsOf } from '@/business/contracts/rows/records';

const VOID = '0';

/** The lists that secure a limit, with what of them is in force; those of amendments belong to none. */
export const query: StoredQuery = (_, { store }) => {
  const isInForce = ({ contractId = '' }: ContractRow) =>
    store.find('contract_accessory_info_res', contractId)?.content.formData.state !== VOID;
  return store
    .all('contract_accessory_list_res')
    .filter(({ content: { formData } }) => formData.creditUniqueId && rowsOf(formData).some(isInForce))
    .map(({ id, uniqueId, content: { formData } }) => ({
      id,
      uniqueId,
      custName: formData.custName,
      custEnName: englishNameOf(store, formData.custId),
      limitCode: formData.limitCode,
      contractCode: rowsOf(formData)
        .filter(isInForce)
        .map(({ contractCode }) => contractCode)
        .join('、'),
    }));
};
