import type { RouteRecord } from '@/core/routing/routes';

const LIST = '/PerformanceAppraisal/DepartmentPlan';

export default [
  {
    path: LIST,
    title: ['部门考核计划', 'Plans of departments'],
    component: () => import('./pages/DepartmentPlanList'),
    authority: 'staff',
  },
  // The plans of a year are begun from the list.
  { path: '/PerformanceAppraisal/NewDeptPlan', redirect: LIST },
] satisfies RouteRecord[];
