import { menu } from '@backend/exampleData/menus';

export const examples = menu('menu-start', [
  [
    'menu-start-waiver',
    ['违约金减免（借据）', 'Waiver of late charges (loan)'],
    '',
    '/taskguide/start/LPCWaive',
    ['Collector'],
  ],
  [
    'menu-start-relief',
    ['违约金减免（合同）', 'Waiver of late charges (contract)'],
    '',
    '/taskguide/start/liquDamaRelief',
    ['Collector'],
  ],
]);
