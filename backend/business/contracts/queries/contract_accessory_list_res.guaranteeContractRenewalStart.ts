import type { StoredQuery } from '@backend/server/contract';
import { englishNameOf } from '@backend/server/customers';
import { rowsOf } from '@/business/contracts/rows/records';
import { toRenew } from '../accessoryContracts';

/** The lists that secure a limit, with what of them can be renewed; those of amendments belong to none. */
export const query: StoredQuery = (_, { store }) =>
  store.all('contract_accessory_list_res').flatMap(({ id, uniqueId, content: { formData } }) => {
    const inForce = formData.creditUniqueId ? rowsOf(formData).filter((row) => toRenew(store, row)) : [];
    return inForce.length
      ? {
          ...{ id, uniqueId, custName: formData.custName, limitCode: formData.limitCode },
          custEnName: englishNameOf(store, formData.custId),
          contractCode: inForce.map(({ contractCode }) => contractCode).join('、'),
        }
      : [];
  });
