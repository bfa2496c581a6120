import type { Rules } from '@backend/server/collectionRules';
import { ofCustomer } from '@backend/server/customerRights';

export const rules: Rules = {
  bill_info: { customer: 'custId', ...ofCustomer('Finance') },
};
