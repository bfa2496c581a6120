/*
 * Adds to 'menu-start' the entry that opens the start page paymentTermsFulfilled.
 */
import { menu } from '@backend/exampleData/menus';

export const examples = menu('menu-start', [
  [
    'menu-start-conditions',
    ['付款条件落实', 'Conditions of a payment'],
    '',
    '/taskguide/start/paymentTermsFulfilled',
    ['OP'],
  ],
]);
