/*
 * Adds five entries to menu-payments. The principal and interest page appears twice under one
 * title, with a separate id and path for staff and for custAccount. The latter also gets the
 * payment status page.
 */
import { menu } from '@backend/exampleData/menus';

export const examples = menu('menu-payments', [
  [
    'menu-verification-query',
    ['应收核销查询', 'Verification of dues'],
    '',
    '/receiptAndPaymentManage/verificationQuery',
    ['staff'],
  ],
  [
    'menu-direct-debits',
    ['直扣客户', 'Direct debits'],
    '',
    '/receiptAndPaymentManage/customerManagementDD',
    ['Finance', 'CFO'],
  ],
  [
    'menu-dissociation',
    ['本息分离', 'Principal and interest'],
    '',
    '/Collection/principalInterestDissociation',
    ['staff'],
  ],
  [
    'menu-own-dissociation',
    ['本息分离', 'Principal and interest'],
    '',
    '/Collection/principalInterestDissociationDebtor',
    ['custAccount'],
  ],
  ['menu-own-receivables', ['还款明细', 'Payment status'], '', '/Collection/paymentStatus', ['custAccount']],
]);
