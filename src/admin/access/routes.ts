import type { RouteRecord } from '@/core/routing/routes';

export default [
  {
    path: '/auth/admin/list',
    title: ['用户管理', 'Users'],
    component: () => import('./pages/UserPage'),
    authority: 'user:query',
  },
  {
    path: '/auth/role',
    title: ['角色管理', 'Roles'],
    component: () => import('./pages/RolePage'),
    authority: 'role:query',
  },
  {
    path: '/auth/audit',
    title: ['审计日志', 'Audit log'],
    component: () => import('./pages/AuditPage'),
    authority: 'log:query',
  },
] satisfies RouteRecord[];
