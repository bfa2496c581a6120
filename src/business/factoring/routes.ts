import type { RouteRecord } from '@/core/routing/routes';

export default [
  {
    path: '/taskguide/start/factoringFurtherPayment',
    title: ['发起保理续付', 'Further factoring payment'],
    component: () => import('./pages/ProcessStartListPage'),
  },
  {
    path: '/taskguide/start/drawdown',
    title: ['申请用款', 'Apply for money'],
    component: () => import('./pages/DrawdownStartPage'),
  },
] satisfies RouteRecord[];
