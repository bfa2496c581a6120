/*
 * Puts the start of contractFinish into the start menu for OP.
 */
import { menu } from '@backend/exampleData/menus';

export const examples = menu('menu-start', [
  ['menu-start-finish', ['合同结清', 'End of a contract'], '', '/taskguide/start/contractFinish', ['OP']],
]);
