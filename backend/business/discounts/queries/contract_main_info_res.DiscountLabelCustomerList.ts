/*
 * Lists one customer's contracts that carry a discount label, adding names from the customer and
 * label records.
 */
import type { StoredQuery } from '@backend/server/contract';
import { pick } from 'lodash-es';

/** The contracts of a customer that run under a discount label. */
export const query: StoredQuery = ({ custId }, { store }) =>
  store.all('contract_main_info_res').flatMap(({ id, uniqueId, content: { formData } }) => {
    const { discountLabelId, discountLabelCode, custName, ContractCode } = formData;
    // Without the check on custId, a call lacking it would match contracts that have no customer
    // either.
    if (!custId || formData.custId !== custId || !discountLabelId) return [];
    // If the label is gone, pick yields nothing and the row stays without its names.
    const label = store.find('discountLabel_detailed_info', String(discountLabelId))?.content.formData;
    return {
      ...{ id, uniqueId, custId, custName, ContractCode, discountLabelId, discountLabelCode },
      custEnglishName: store.find('customer_basic_info_res', String(custId))?.content.formData.custEnglishName,
      ...pick(label, ['discountLabelName', 'discountLabelEnglishName']),
    };
  });
