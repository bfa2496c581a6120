/*
 * Adds the loan applications under `menu-contracts`, for four roles.
 */
import { menu } from '../../exampleAccess';

export const examples = menu('menu-contracts', [
  ['menu-lend-applications', ['放款申请', 'Loan applications'], '', '/Loan/LendProcess', ['Sales', 'BD', 'OP', 'OPTL']],
]);
