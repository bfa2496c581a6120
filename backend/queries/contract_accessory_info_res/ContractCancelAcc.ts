import { pick } from 'lodash-es';
import type { StoredQuery } from '../../contract';
import { englishNameOf } from '../../customers';

/** The contracts that secure others, in force or void. */
export const query: StoredQuery = (_, { store }) =>
  store.all('contract_accessory_info_res').map(({ id, uniqueId, content: { formData } }) => ({
    id,
    uniqueId,
    contractType: 'accessory',
    contractCode: formData.accessoryCode,
    amount: formData.guaranteeAmount,
    guaranteeType: formData.contractType,
    custEnName: englishNameOf(store, formData.custId),
    ...pick(formData, ['custId', 'custName', 'traderDisplay', 'signDate', 'state']),
  }));
