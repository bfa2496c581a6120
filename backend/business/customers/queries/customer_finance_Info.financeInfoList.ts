/*
 * Joins released companies with their finance data; a company without any stays in the list.
 */
import type { StoredQuery } from '@backend/server/contract';
import { pick } from 'lodash-es';

/** Every released company, with what the finance system knows of it. */
export const query: StoredQuery = (_, { store }) => {
  // If two records name the same customer, the later one wins.
  const known = new Map(
    store.all('customer_finance_Info').map(({ content: { formData } }) => [String(formData.customerId), formData]),
  );
  // Number and names are spread last, so those of the company replace any in the finance data.
  return store.all('customer_basic_info_res').map(({ id, uniqueId, content: { formData } }) => ({
    id,
    uniqueId,
    content: { formData: { ...known.get(uniqueId), ...pick(formData, 'custId', 'custName', 'custEnglishName') } },
  }));
};
