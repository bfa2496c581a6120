/*
 * Puts the page for payouts under the contracts menu, for staff.
 */
import { menu } from '../../exampleAccess';

export const examples = menu('menu-contracts', [
  ['menu-activations', ['放款信息', 'Payouts'], '', '/Contract/activations', ['staff']],
]);
