/*
 * Invoices pass for whoever may change their customer, for `Finance`, and for everybody when no
 * customer is found.
 */
import type { Rules } from '../rules';
import { ofCustomer } from './customers';

export const rules: Rules = {
  bill_info: { customer: 'custId', ...ofCustomer('Finance') },
};
