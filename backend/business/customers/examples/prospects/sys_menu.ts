/*
 * Puts the list of prospects into the customers' menu for five roles.
 */
import { menu } from '@backend/exampleData/menus';

export const examples = menu('menu-customers', [
  [
    'menu-prospects',
    ['商机客户', 'Prospects'],
    '',
    '/Customer/BusinessCustomers',
    ['Sales', 'BD', 'SalesHead', 'BDHead', 'admin'],
  ],
]);
