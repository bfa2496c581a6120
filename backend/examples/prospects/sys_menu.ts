/*
 * Adds the prospects page to the customers' menu for five roles.
 */
import { menu } from '../../exampleAccess';

export const examples = menu('menu-customers', [
  [
    'menu-prospects',
    ['商机客户', 'Prospects'],
    '',
    '/Customer/BusinessCustomers',
    ['Sales', 'BD', 'SalesHead', 'BDHead', 'admin'],
  ],
]);
