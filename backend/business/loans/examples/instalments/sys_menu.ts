/*
 * Puts the start of gradationDeliverApprovall into the start menu for OP.
 */
import { menu } from '@backend/exampleData/menus';

export const examples = menu('menu-start', [
  [
    'menu-start-instalments',
    ['分期还款计划审批', 'Instalment schedules'],
    '',
    '/taskguide/start/gradationDeliverApprovall',
    ['OP'],
  ],
]);
