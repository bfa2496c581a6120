/*
 * Puts the payout request under `menu-contracts` for four roles.
 */
import { menu } from '@backend/exampleData/menus';

export const examples = menu('menu-contracts', [
  ['menu-lend-applications', ['放款申请', 'Payout request'], '', '/Loan/LendProcess', ['Sales', 'BD', 'OP', 'OPTL']],
]);
