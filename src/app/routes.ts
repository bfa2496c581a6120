/*
 * Maps the application's own paths to screens that load on demand; `/` redirects to `/index`.
 * `satisfies` checks the entries without widening their types.
 */
import type { RouteRecord } from '@/core/routing/routes';
import { DESK_HOME, PHONE_HOME } from '@/home/constants';

export default [
  { path: '/', redirect: '/index' },
  { path: DESK_HOME, component: () => import('./HomePage'), isPlain: true },
  { path: PHONE_HOME, component: () => import('./HomePage'), isPlain: true },
  { path: '/welcome', component: () => import('./Welcome'), title: ['欢迎', 'Welcome'] },
  { path: '/exception/:status', component: () => import('./exception/ExceptionPage') },
] satisfies RouteRecord[];
