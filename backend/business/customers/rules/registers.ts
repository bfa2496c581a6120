/*
 * Sets the access rules of three customer collections: one names its writers outright, two go
 * through ofCustomer.
 */
import type { Rules } from '@backend/server/collectionRules';
import { ofCustomer } from '@backend/server/customerRights';

export const rules: Rules = {
  customer_finance_Info: { write: ['Finance'] },
  // To whom invoices go.
  customer_company_info: ofCustomer('Finance'),
  Nurel_info_collection: ofCustomer(),
};
