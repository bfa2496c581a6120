/*
 * Registers a single page, whose code is loaded only on demand.
 */
import type { RouteRecord } from '@/core/routing/routes';

export default [
  {
    path: '/system/RatingTemplate',
    title: ['评级模板', 'Rating template'],
    component: () => import('./pages/RatingTemplateEditor'),
  },
] satisfies RouteRecord[];
