/*
 * Puts the start page for supplementary agreements into the menu for Sales.
 */
import { menu } from '@backend/exampleData/menus';

export const examples = menu('menu-start', [
  [
    'menu-start-supplements',
    ['补充协议', 'Supplementary agreement'],
    '',
    '/taskguide/start/SupplementaryAgreement',
    ['Sales'],
  ],
]);
