/*
 * Maps the account settings path to its page, which a dynamic import loads on demand.
 */
import type { RouteRecord } from '@/core/routing/routes';

export default [
  {
    path: '/App/auth/account/settings/base',
    component: () => import('./UserBaseInfoView'),
    title: ['个人信息', 'My account'],
  },
] satisfies RouteRecord[];
