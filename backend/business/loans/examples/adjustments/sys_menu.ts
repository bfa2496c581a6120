/*
 * Adds two entries to the start menu for Sales: adjusting a contract, and adjusting the contract
 * of a project.
 */
import { menu } from '@backend/exampleData/menus';

export const examples = menu('menu-start', [
  ['menu-start-contract-adjustment', ['合同调整', 'Contract adjustment'], '', '/Contract/adjust', ['Sales']],
  [
    'menu-start-project-adjustment',
    ['项目合同调整', "Adjust a project's contract"],
    '',
    '/Project/adjustContract',
    ['Sales'],
  ],
]);
