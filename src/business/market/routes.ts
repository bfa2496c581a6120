/*
 * Registers the plan calendar and the sales log page, both loaded by dynamic import when they are
 * asked for.
 */
import type { RouteRecord } from '@/core/routing/routes';

export default [
  {
    path: '/market/plan',
    title: ['销售计划', 'Plans'],
    component: () => import('./pages/MarketCalendarPage'),
    alone: 'phone',
  },
  {
    path: '/Opportunity/information',
    title: ['商机信息', 'Opportunity'],
    component: () => import('./pages/SalesLogPage'),
    alone: 'phone',
  },
] satisfies RouteRecord[];
