/*
 * Registers the deposits page, loaded on demand, for the authorities Finance and CFO.
 */
import type { RouteRecord } from '@/core/routing/routes';

export default [
  {
    path: '/Contract/margins',
    title: ['保证金管理', 'Deposits'],
    component: () => import('./pages/MarginInfoList'),
    authority: ['Finance', 'CFO'],
  },
] satisfies RouteRecord[];
