/*
 * Declares the departments page, whose code is fetched only through the dynamic import.
 */
import type { RouteRecord } from '@/core/routing/routes';

export default [
  {
    path: '/auth/departments',
    title: ['部门与人员信息', 'Departments and people'],
    component: () => import('./pages/CustomerInfoManagementPage'),
    authority: 'organization:edit',
  },
] satisfies RouteRecord[];
