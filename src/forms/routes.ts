import type { RouteRecord } from '@/core/routing/routes';

export default [
  { path: '/forms/widget', component: () => import('./harness/WidgetHarness'), title: ['控件', 'Widget'] },
] satisfies RouteRecord[];
