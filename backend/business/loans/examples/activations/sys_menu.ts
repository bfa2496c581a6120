/*
 * Puts the payouts page into the contracts menu for staff.
 */
import { menu } from '@backend/exampleData/menus';

export const examples = menu('menu-contracts', [
  ['menu-contract-activations', ['放款信息', 'Payouts'], '', '/Contract/activations', ['staff']],
]);
