/*
 * Puts the page for work after the payment under the contracts menu, for three roles.
 */
import { menu } from '../../exampleAccess';

export const examples = menu('menu-contracts', [
  ['menu-after-funding', ['放款后管理', 'After the payment'], '', '/Contract/afterFunding', ['CA', 'OP', 'OPTL']],
]);
