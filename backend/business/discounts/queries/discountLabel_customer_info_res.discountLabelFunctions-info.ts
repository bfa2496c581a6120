import type { StoredQuery } from '@backend/server/contract';
import type { CustomerList } from '@/business/discounts/records';

/** The lists in which a customer holds this label. */
export const query: StoredQuery = ({ custId, discountLabelId }, { store }) =>
  store
    .all('discountLabel_customer_info_res')
    .filter(({ content }) =>
      (content.formData as CustomerList).exportList?.some(
        (one) => one.custId === custId && one.discountLabelId === discountLabelId,
      ),
    )
    .map((list) => ({ ...list }));
