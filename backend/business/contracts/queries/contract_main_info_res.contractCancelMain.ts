import type { StoredQuery } from '@backend/server/contract';
import { englishNameOf } from '@backend/server/customers';
import { pick } from 'lodash-es';

/** The main contracts, in force or void. */
export const query: StoredQuery = (_, { store }) =>
  store.all('contract_main_info_res').map(({ id, uniqueId, content: { formData } }) => ({
    id,
    uniqueId,
    contractType: 'main',
    contractCode: formData.ContractCode,
    amount: formData.applicationAmount ?? formData.principal,
    custEnName: englishNameOf(store, formData.custId),
    ...pick(formData, ['custId', 'custName', 'signDate', 'state']),
  }));
