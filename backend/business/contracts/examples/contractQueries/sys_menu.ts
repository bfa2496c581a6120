/*
 * Puts three pages for looking up contracts under `menu-contracts`, and hands the same list,
 * `READING`, to each of them.
 */
import { menu } from '@backend/exampleData/menus';

const READING = ['Sales', 'OP', 'OPTL', 'Legal'];

export const examples = menu('menu-contracts', [
  ['menu-contract-query', ['合同查询', 'Contracts'], '', '/Contract/query', READING],
  ['menu-contract-query-other', ['从合同查询', 'Sub-contracts'], '', '/Contract/queryOther', READING],
  ['menu-contract-totals', ['合同统计', 'Contracts in total'], '', '/Contract/totals', READING],
]);
