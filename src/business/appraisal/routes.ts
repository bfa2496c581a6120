/*
 * Ties the list of department plans and the form for new ones to their addresses. The list opens
 * the form by its path, so the two must agree.
 */
import type { RouteRecord } from '@/core/routing/routes';

export default [
  {
    path: '/PerformanceAppraisal/DepartmentPlan',
    title: ['部门考核计划', 'Plans of departments'],
    component: () => import('./pages/DepartmentPlanList'),
    authority: 'staff',
  },
  {
    path: '/PerformanceAppraisal/NewDeptPlan',
    title: ['新增部门考核计划', 'New plans of departments'],
    component: () => import('./pages/NewDeptPlanPage'),
    authority: 'staff',
  },
] satisfies RouteRecord[];
