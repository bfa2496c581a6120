/*
 * Builds two entries for the menu-payments group, the verification page and the receipts page,
 * both open to the same names in CLAIMS.
 */
import { menu } from '@backend/exampleData/menus';

const CLAIMS = ['Sales', 'Finance', 'OP', 'OPTL'];

export const examples = menu('menu-payments', [
  ['menu-verification', ['核销管理', 'Verification'], '', '/receiptAndPaymentManage/verificationManage', CLAIMS],
  ['menu-receipts', ['网银流水核销', 'Receipts'], '', '/receiptAndPaymentManage/transactionFlow', CLAIMS],
]);
