import type { RouteRecord } from '@/core/routing/routes';

export default [
  { path: '/Customer/CustAdd', title: ['客户信息', 'Customer'], component: () => import('./pages/CustomerPage') },
] satisfies RouteRecord[];
