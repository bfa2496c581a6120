/*
 * Fills the customers' menu with three pages for staff and a compliance entry that has neither
 * path nor roles.
 */
import { menu } from '@backend/exampleData/menus';

export const examples = menu('menu-customers', [
  ['menu-customer-list', ['客户列表', 'Customers'], '', '/Customer/customers', ['staff']],
  ['menu-customer-persons', ['个人客户', 'Persons'], '', '/Customer/PersonAccount', ['staff']],
  ['menu-collateral', ['担保品', 'Collateral'], '', '/Lease/CollateralList', ['staff']],
  ['menu-compliance', ['黑名单与筛查', 'Watch lists'], ''],
]);
