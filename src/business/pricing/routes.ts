import type { RouteRecord } from '@/core/routing/routes';

export default [
  {
    path: '/quotationManage/quotationBasicInfo',
    title: ['报价', 'Quotation'],
    component: () => import('./pages/QuotationPage'),
  },
  {
    path: '/quotationManage/leaseCalculator',
    title: ['租赁计算器', 'Lease calculator'],
    component: () => import('./pages/LeaseCalculator'),
  },
] satisfies RouteRecord[];
