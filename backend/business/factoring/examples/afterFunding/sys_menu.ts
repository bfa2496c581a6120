/*
 * Puts the after-payment page into the contracts menu.
 */
import { menu } from '@backend/exampleData/menus';

export const examples = menu('menu-contracts', [
  ['menu-after-funding', ['放款后管理', 'After the payment'], '', '/Contract/afterFunding', ['CA', 'OP', 'OPTL']],
]);
