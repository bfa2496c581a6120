/*
 * Maps paths to the pages for quotations, rent tables, calculators, value dates and early
 * settlement, each with a Chinese and an English title. A page's code is fetched when its
 * `component` function runs, not along with this list. `satisfies` checks the entries against
 * RouteRecord without widening their type to it.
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
  {
    path: '/quotationManage/overdueCalculate',
    title: ['逾期计算', 'Late rents'],
    component: () => import('./pages/OverdueCalculationPage'),
  },
  {
    path: '/quotationManage/valueDateAdjustment',
    title: ['起息日特殊调整', 'Special value dates'],
    component: () => import('./pages/ValueDateAdjustmentPage'),
  },
  {
    path: '/taskguide/start/earlyRepaymentProcess',
    title: ['提前结清', 'Early settlement'],
    component: () => import('./pages/EarlyRepaymentStartPage'),
  },
] satisfies RouteRecord[];
