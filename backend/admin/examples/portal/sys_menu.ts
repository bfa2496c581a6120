/*
 * Adds two menu entries: partner accounts for the role `admin`, and customer accounts for `staff`.
 */
import { menu } from '@backend/exampleData/menus';

export const examples = [
  ...menu('menu-system', [
    ['menu-partner-accounts', ['客户账户', 'Partner accounts'], 'idcard', '/Client/SystemAccountList', ['admin']],
  ]),
  ...menu('menu-customers', [
    ['menu-customer-accounts', ['客户与账户', 'Customer accounts'], '', '/Client/SystemCustomerList', ['staff']],
  ]),
];
