import type { StoredQuery } from '@backend/server/contract';

/** The accounts that act for a customer. */
export const query: StoredQuery = ({ custId }, { store }) =>
  store
    .all('customer_systemAccount_info')
    .filter(({ content }) => content.formData.custId === custId)
    .map((document) => ({ ...document }));
