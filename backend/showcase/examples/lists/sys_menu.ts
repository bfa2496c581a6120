/*
 * Builds the menu group that opens the example lists. In each address `queryCode` names the
 * template of the list, and `code` names the form for its rows.
 */
import { menu } from '@backend/exampleData/menus';

/**
 * Three lists share the form `exampleContract`; the rents name no form, as their list has neither
 * an add button nor a column of operations.
 */
export const examples = menu('menu-example-lists', [
  [
    'menu-example-customers',
    ['客户查询', 'Customers'],
    '',
    '/QueryList/query?queryCode=exampleCustomerQuery&code=exampleCustomer',
    ['admin'],
  ],
  [
    'menu-example-contracts',
    ['合同台账', 'Contracts'],
    '',
    '/QueryList/query?queryCode=exampleContractQuery&code=exampleContract',
    ['admin'],
  ],
  [
    'menu-example-search',
    ['合同灵活查询', 'Contracts by own conditions'],
    '',
    '/QueryList/query?queryCode=exampleContractSearch&code=exampleContract',
    ['admin'],
  ],
  [
    'menu-example-work',
    ['合同处理', 'Contract work list'],
    '',
    '/QueryList/query?queryCode=exampleContractWork&code=exampleContract',
    ['admin'],
  ],
  ['menu-example-rents', ['应收租金', 'Rents due'], '', '/QueryList/query?queryCode=exampleReceivableQuery', ['admin']],
]);
