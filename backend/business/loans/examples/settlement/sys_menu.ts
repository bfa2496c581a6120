/*
 * Adds the menu entry that opens the start of an early settlement.
 */
import { menu } from '@backend/exampleData/menus';

export const examples = menu('menu-start', [
  ['menu-start-settlement', ['提前结清', 'Early settlement'], '', '/taskguide/start/earlyRepaymentProcess', ['Sales']],
]);
