import type { RouteRecord } from '@/core/routing/routes';

export default [
  {
    path: '/App/auth/account/settings/base',
    component: () => import('./UserBaseInfoView'),
    title: ['基本设置', 'Basic settings'],
  },
] satisfies RouteRecord[];
