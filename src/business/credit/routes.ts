import type { RouteRecord } from '@/core/routing/routes';

export default [
  {
    path: '/business/credit/PostLoanAmendment',
    title: ['发起贷后变更', 'Amend after funding'],
    component: () => import('./pages/PostLoanAmendmentStartPage'),
  },
  {
    path: '/business/credit/ApprovedLimits',
    title: ['已批准额度', 'Approved limits'],
    component: () => import('./pages/ApprovedLimitsPage'),
  },
] satisfies RouteRecord[];
