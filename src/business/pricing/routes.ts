/*
 * Maps three addresses under /quotationManage to pages that are imported on demand: the quotation,
 * the repayment table and the lease calculator.
 */
import type { RouteRecord } from '@/core/routing/routes';

export default [
  {
    path: '/quotationManage/quotationBasicInfo',
    title: ['报价', 'Quotation'],
    component: () => import('./pages/QuotationPage'),
  },
  {
    path: '/quotationManage/rentTable',
    title: ['还款计划', 'Repayment'],
    component: () => import('./pages/RentTableCreationPage'),
  },
  {
    path: '/quotationManage/leaseCalculator',
    title: ['租赁计算器', 'Lease calculator'],
    component: () => import('./pages/LeaseCalculator'),
  },
] satisfies RouteRecord[];
