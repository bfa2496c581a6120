/*
 * Puts the voiding of contracts below menu-contracts for OP and OPTL.
 */
import { menu } from '@backend/exampleData/menus';

export const examples = menu('menu-contracts', [
  ['menu-contract-cancelling', ['合同作废', 'Void contracts'], '', '/Contract/cancelling', ['OP', 'OPTL']],
]);
