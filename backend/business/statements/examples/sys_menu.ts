/*
 * Puts two entries under the payments menu; both share one list, so a change to it alters both.
 */
import { menu } from '@backend/exampleData/menus';

const THEIRS = ['custAccount', 'Sales', 'BD', 'Finance', 'CFO', 'Collector', 'OP', 'OPTL'];

export const examples = menu('menu-payments', [
  ['menu-statements', ['对账单', 'Statements'], '', '/Collection/statements', THEIRS],
  ['menu-payment-advices', ['付款通知书', 'Payment advices'], '', '/Collection/PaymentAdviceDebtor', THEIRS],
]);
