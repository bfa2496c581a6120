/*
 * Ties one path to the loss page, whose code loads on demand.
 */
import type { RouteRecord } from '@/core/routing/routes';

export default [
  {
    path: '/Customer/IntroducerAccessLoss',
    title: ['介绍人准入失效', 'End of an admission'],
    component: () => import('./pages/LossPage'),
  },
] satisfies RouteRecord[];
