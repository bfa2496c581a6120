import type { RouteRecord } from '@/core/routing/routes';

export default [
  {
    path: '/Client/SystemAccountList',
    title: ['客户账户', 'Partner accounts'],
    component: () => import('./pages/SystemAccountsPage'),
    authority: 'staff',
  },
] satisfies RouteRecord[];
