/*
 * Adds the list of waivers and write-offs to the assets menu, for the five roles named.
 */
import { menu } from '@backend/exampleData/menus';

export const examples = menu('menu-assets', [
  [
    'menu-waivers',
    ['减免核销申请', 'Waivers and write-offs'],
    '',
    '/WorkOut/WaiveAndWriteOffApply',
    ['Collector', 'Finance', 'OP', 'CFO', 'admin'],
  ],
]);
