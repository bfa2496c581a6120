import { menu } from '@backend/exampleData/menus';

export const examples = menu('menu-contracts', [
  ['menu-lend-applications', ['放款申请', 'Loan applications'], '', '/Loan/LendProcess', ['Sales', 'BD', 'OP', 'OPTL']],
]);
