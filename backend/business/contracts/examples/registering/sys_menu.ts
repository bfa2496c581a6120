/*
 * Puts two entries for electronic signing below 'menu-contracts', both given to 'custAccount' and
 * each with its own page.
 */
import { menu } from '@backend/exampleData/menus';

export const examples = menu('menu-contracts', [
  ['menu-esign-accounts', ['电子签章账号', 'E-sign accounts'], '', '/ElectronicSign/account', ['custAccount']],
  ['menu-esign-register', ['电子签章注册', 'E-sign registration'], '', '/ElectronicSign/register', ['custAccount']],
]);
