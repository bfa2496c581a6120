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
  {
    path: '/business/credit/approvalAuthority/InforEdit',
    title: ['新增审批权限', 'Add an approval authority'],
    component: () => import('./pages/ApprovalAuthorityEdit'),
  },
] satisfies RouteRecord[];
