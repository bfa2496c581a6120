import { firstApprovalOf } from '@backend/business/credit/firstApproval';
import type { StoredQuery } from '@backend/server/contract';

/** Since when companies that a person or company controls have had limits. */
export const query: StoredQuery = ({ personId }, { store }) => {
  const controlled = store
    .all('customer_basic_info_res')
    .filter(({ content: { formData } }) => personId && formData.realControlPersonId === personId);
  const since = firstApprovalOf(
    store,
    controlled.map(({ uniqueId }) => uniqueId),
  );
  return [{ since }];
};
