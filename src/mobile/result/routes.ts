/*
 * Registers the result page, whose code is loaded on demand.
 */
import type { RouteRecord } from '@/core/routing/routes';

export default [
  {
    path: '/taskguide/workspaceMessage',
    title: ['操作结果', 'Result'],
    component: () => import('./WorkspaceMessage'),
  },
] satisfies RouteRecord[];
