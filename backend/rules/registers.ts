/*
 * `Finance` writes the first two whoever looks after the customer, but has no such exception for
 * `Nurel_info_collection`.
 */
import type { Rules } from '../rules';
import { ofCustomer } from './customers';

export const rules: Rules = {
  customer_finance_Info: { write: ['Finance'] },
  // To whom invoices go.
  customer_company_info: ofCustomer('Finance'),
  Nurel_info_collection: ofCustomer(),
};
