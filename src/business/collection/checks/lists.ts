/*
 * Registers a list of statistics on the checks, without adding, removing or row operations.
 */
import type { ListRoute } from '@/lists/contract';

export const lists: ListRoute[] = [
  {
    path: '/Collection/AfterRentChecks',
    title: ['贷后检查统计', 'Checks after the payout'],
    list: 'afterRentCheckStatistical',
    hide: ['add', 'remove', 'unusedSelection', 'operations'],
    single: true,
  },
];
