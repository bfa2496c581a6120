/*
 * Adds two menu entries for checks after the payout: one starts the process, the other shows the
 * statistics.
 */
import { menu } from '@backend/exampleData/menus';

const COLLECTORS = ['Collector'];

/**
 * Starting is for collectors; the statistics are open to sales and administrators too.
 */
export const examples = [
  ...menu('menu-start', [
    [
      'menu-start-check',
      ['贷后检查', 'Check after the payout'],
      '',
      '/taskguide/start/afterRentCheckProcess',
      COLLECTORS,
    ],
  ]),
  ...menu('menu-assets', [
    [
      'menu-checks',
      ['贷后检查统计', 'Checks after the payout'],
      '',
      '/Collection/AfterRentChecks',
      [...COLLECTORS, 'SalesHead', 'Sales', 'admin'],
    ],
  ]),
];
