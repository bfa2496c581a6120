/*
 * Registers the page of the forecast tool for staff and imports it on demand.
 */
import type { RouteRecord } from '@/core/routing/routes';

export default [
  {
    path: '/quotationManage/forecastTool',
    title: ['业务预测', 'Forecast'],
    component: () => import('./pages/ForecastToolPage'),
    authority: 'staff',
  },
] satisfies RouteRecord[];
