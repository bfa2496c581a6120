import type { StoredQuery } from '@backend/server/contract';
import { named } from './Opportunity_Info.marketSubject';

/** Who can be behind an opportunity: customers, and prospects that somebody still follows. */
export const query: StoredQuery = (_, { store }) => [
  ...store
    .all('customer_business_info')
    .filter(({ content }) => content.formData.customerStatus !== '0')
    .map((one) => named(one, '2', 'custName', 'fileNumber')),
  ...store.all('customer_basic_info_res').map((one) => named(one, '1', 'custName', 'custId')),
];
