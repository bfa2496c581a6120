/*
 * Adds the page of approval authorities to the credit menu, for CRO and admin.
 */
import { menu } from '@backend/exampleData/menus';

export const examples = menu('menu-credit', [
  [
    'menu-credit-authorities',
    ['审批权限', 'Approval authority'],
    '',
    '/business/credit/approvalAuthority/InforQuery',
    ['CRO', 'admin'],
  ],
]);
