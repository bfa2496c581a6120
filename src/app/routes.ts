import type { RouteRecord } from '@/core/routing/routes';

export default [
  { path: '/welcome', exact: true, component: () => import('./Welcome'), title: ['欢迎', 'Welcome'] },
] satisfies RouteRecord[];
