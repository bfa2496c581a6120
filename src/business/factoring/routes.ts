import type { RouteRecord } from '@/core/routing/routes';

export default [
  {
    path: '/taskguide/start/factoringFurtherPayment',
    title: ['发起保理续付', 'Further factoring payment'],
    component: () => import('./pages/ProcessStartListPage'),
  },
] satisfies RouteRecord[];
