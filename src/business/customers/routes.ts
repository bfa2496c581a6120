import type { RouteRecord } from '@/core/routing/routes';

export default [
  { path: '/Customer/CustAdd', title: ['客户信息', 'Customer'], component: () => import('./pages/CustomerPage') },
  { path: '/Customer/PersonInfoAdd', title: ['个人客户', 'Person'], component: () => import('./pages/PersonPage') },
] satisfies RouteRecord[];
