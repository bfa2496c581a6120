/*
 * Ties the two paths that the home panels link to with their screens, each loaded by a dynamic
 * import when called for.
 */
import type { RouteRecord } from '@/core/routing/routes';

export default [
  {
    path: '/Collection/statements',
    title: ['对账单', 'Statements'],
    component: () => import('./pages/StatementsScreen'),
    alone: 'phone',
  },
  {
    path: '/Collection/PaymentAdviceDebtor',
    title: ['付款通知书', 'Payment advices'],
    component: () => import('./pages/PaymentAdviceScreen'),
  },
] satisfies RouteRecord[];
