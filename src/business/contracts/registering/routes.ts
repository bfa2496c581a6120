/*
 * Gives the addresses of the account list and the registration form, whose code is loaded when
 * `component` is called.
 */
import type { RouteRecord } from '@/core/routing/routes';

export default [
  {
    path: '/ElectronicSign/account',
    title: ['电子签章账号', 'E-sign accounts'],
    component: () => import('./pages/ESignAccountPage'),
    alone: 'phone',
  },
  {
    path: '/ElectronicSign/register',
    title: ['电子签章注册', 'E-sign registration'],
    component: () => import('./pages/ESignRegisterPage'),
    alone: 'phone',
  },
] satisfies RouteRecord[];
