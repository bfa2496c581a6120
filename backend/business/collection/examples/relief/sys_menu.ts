/*
 * Adds two entries for collectors to the start menu, one to waive the charges of a loan and one
 * for those of a contract. The end of each path is the key of the process to start.
 */
import { menu } from '@backend/exampleData/menus';

export const examples = menu('menu-start', [
  ['menu-start-waiver', ['违约金减免（借据）', 'Loan: waive charges'], '', '/taskguide/start/LPCWaive', ['Collector']],
  [
    'menu-start-relief',
    ['违约金减免（合同）', 'Contract: waive charges'],
    '',
    '/taskguide/start/liquDamaRelief',
    ['Collector'],
  ],
]);
