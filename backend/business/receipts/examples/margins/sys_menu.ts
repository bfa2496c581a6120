/*
 * Adds the deposits page to menu-contracts for Finance and CFO.
 */
import { menu } from '@backend/exampleData/menus';

export const examples = menu('menu-contracts', [
  ['menu-deposits', ['保证金管理', 'Deposits'], '', '/Contract/margins', ['Finance', 'CFO']],
]);
