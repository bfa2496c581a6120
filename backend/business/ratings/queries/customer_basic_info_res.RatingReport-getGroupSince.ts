import { firstApprovalOf } from '@backend/business/credit/firstApproval';
import type { StoredQuery } from '@backend/server/contract';

/** Since when the customer, or a member of its group, has had limits. */
export const query: StoredQuery = ({ uniqueId }, { store }) => {
  const members = store
    .all('customer_basic_info_res')
    .filter(({ content: { formData } }) => formData.isBelongToGroup === '1' && formData.groupCustsId === uniqueId);
  return [{ since: firstApprovalOf(store, [String(uniqueId), ...members.map((one) => one.uniqueId)]) }];
};
