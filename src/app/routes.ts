import type { RouteRecord } from '@/core/routing/routes';

export default [
  { path: '/', redirect: '/index' },
  { path: '/index', component: () => import('./HomePage'), isPlain: true },
  { path: '/welcome', component: () => import('./Welcome'), title: ['欢迎', 'Welcome'] },
  { path: '/exception/:status', component: () => import('./exception/ExceptionPage') },
] satisfies RouteRecord[];
