/*
 * Picks the contracts of one customer that carry a label, and looks up the name of each label by
 * its id.
 */
import type { StoredQuery } from '../../contract';

/** The contracts of a customer that run under a discount label. */
export const query: StoredQuery = ({ custId }, { store }) =>
  store.all('contract_main_info_res').flatMap(({ id, uniqueId, content: { formData } }) => {
    const { discountLabelId, discountLabelCode, custName, ContractCode } = formData;
    // Without the first test, a call without custId would match contracts that have no customer.
    if (!custId || formData.custId !== custId || !discountLabelId) return [];
    const label = store.find('discountLabel_detailed_info', String(discountLabelId))?.content.formData;
    const { discountLabelName } = label ?? {};
    return { id, uniqueId, custId, custName, ContractCode, discountLabelId, discountLabelCode, discountLabelName };
  });
