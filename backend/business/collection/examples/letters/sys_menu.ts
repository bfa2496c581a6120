/*
 * Adds two menu entries about letters: collectors start those to customers, while those to
 * manufacturers have a page that legal staff see as well.
 */
import { menu } from '@backend/exampleData/menus';

export const examples = [
  ...menu('menu-start', [
    ['menu-start-letters', ['催收函申请', 'Letters to customers'], '', '/taskguide/start/JoxWaive', ['Collector']],
  ]),
  ...menu('menu-assets', [
    [
      'menu-manufacturer-letters',
      ['厂商催收', 'Letters to manufacturers'],
      '',
      '/Collection/ManufacturerCollection',
      ['Collector', 'Legal'],
    ],
  ]),
];
