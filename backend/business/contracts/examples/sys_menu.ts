/*
 * Lists four pages on contracts below menu-contracts. They share one list of those they are meant
 * for, so changing it changes all four entries.
 */
import { menu } from '@backend/exampleData/menus';

const DRAWING_UP = ['OP', 'OPTL', 'Legal'];

export const examples = menu('menu-contracts', [
  ['menu-contract-records', ['合同文本', 'Drawn-up contracts'], '', '/Contract/records', DRAWING_UP],
  ['menu-contract-packages', ['合同包', 'Contract packages'], '', '/Contract/packages', DRAWING_UP],
  ['menu-template-packages', ['合同模板包', 'Template packages'], '', '/Contract/templatePackages', DRAWING_UP],
  ['menu-contract-types', ['合同类型', 'Contract types'], '', '/Contract/types', DRAWING_UP],
]);
