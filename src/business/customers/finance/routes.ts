/*
 * Leads the finance list's record address to its page, loaded on demand.
 */
import type { RouteRecord } from '@/core/routing/routes';

export default [
  { path: '/financeInfo', title: ['财务信息', 'Finance data'], component: () => import('./pages/FinanceInfoPage') },
] satisfies RouteRecord[];
