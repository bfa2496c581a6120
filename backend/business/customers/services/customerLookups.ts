/** What other forms ask of customers. */
import type { Routes } from '@backend/server/contract';
import { paramTable } from '@backend/store/paramTable';

export const callers = 'staff';

export const routes: Routes = {
  /** The person with an identity number; an empty body when there is none. */
  'GET /api/contract/personCustomerInfo/searchCustInfoByIdCardNum/:idNum': ({ store, params }) => {
    const found = store
      .all('customer_person_info_res')
      .map(({ content }) => content.formData)
      .find(({ idNum }) => idNum === params.idNum);
    return found && { custName: found.custName, typeCertify: found.typeCertify, nation: found.nation };
  },

  /** What accounts of customers serve for. */
  'POST /api/contract/custAccountType': ({ store }) => {
    return paramTable(store, 'custRole')?.content.formData.items ?? [];
  },
};
