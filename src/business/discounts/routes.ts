/*
 * Registers the page for creating a discount label, imported when its route is opened.
 */
import type { RouteRecord } from '@/core/routing/routes';

export default [
  {
    path: '/quotationManage/discountLabel',
    title: ['折扣标签', 'Discount label'],
    component: () => import('./pages/CreateDiscountLabel'),
  },
] satisfies RouteRecord[];
