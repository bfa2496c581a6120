/*
 * Puts the list of input invoices under menu-invoices for six roles.
 */
import { menu } from '@backend/exampleData/menus';

export const examples = menu('menu-invoices', [
  [
    'menu-input-tax',
    ['进项税票', 'Input invoices'],
    '',
    '/Bill/InputTaxBill',
    ['Finance', 'CFO', 'Sales', 'BD', 'OP', 'OPTL'],
  ],
]);
