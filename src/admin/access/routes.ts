/*
 * Lists the pages of access control as route records, each with a path, a title in Chinese and
 * English, a page and the right that goes with it. The pages are imported dynamically, so the code
 * of one is loaded only when its `component` is called.
 */
import type { RouteRecord } from '@/core/routing/routes';

export default [
  {
    path: '/auth/admin/list',
    title: ['用户管理', 'Users'],
    // `useAccessList` asks for the columns of the user list with this same right, so the two
    // strings have to stay alike.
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
    path: '/auth/organization',
    title: ['组织机构', 'Organisations'],
    component: () => import('./pages/OrganizationPage'),
    authority: 'organization:query',
  },
  {
    path: '/auth/organizationType',
    title: ['组类型', 'Organisation types'],
    // Organisation types have no right of their own and share that of the organisations.
    component: () => import('./pages/OrganizationTypePage'),
    authority: 'organization:query',
  },
  {
    path: '/auth/passwordStrategy',
    title: ['密码策略', 'Password rules'],
    component: () => import('./pages/PasswordStrategyPage'),
    authority: 'passwordStrategy:query',
  },
  {
    path: '/auth/menu',
    title: ['菜单管理', 'Menus'],
    component: () => import('./pages/MenuPage'),
    authority: 'menu:query',
  },
  {
    path: '/auth/permission',
    title: ['权限管理', 'Permissions'],
    component: () => import('./pages/PermissionPage'),
    authority: 'permission:query',
  },
  {
    path: '/auth/dictionary',
    title: ['数据字典', 'Dictionaries'],
    // The right is called `dict`, like the `kind` in `useAccessList`, though the path spells the
    // word out.
    component: () => import('./pages/DictionaryPage'),
    authority: 'dict:query',
  },
  {
    path: '/auth/audit',
    title: ['审计日志', 'Audit log'],
    component: () => import('./pages/AuditPage'),
    authority: 'log:query',
  },
] satisfies RouteRecord[];
