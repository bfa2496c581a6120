/*
 * Puts the list of customers under the customers menu, for staff.
 */
import { menu } from '../../exampleAccess';

export const examples = menu('menu-customers', [
  ['menu-customer-list', ['客户信息', 'Customers'], '', '/Customer/customers', ['staff']],
]);
