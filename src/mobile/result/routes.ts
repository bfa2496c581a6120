import type { RouteRecord } from '@/core/routing/routes';

export default [
  { path: '/taskguide/workspaceMessage', component: () => import('./WorkspaceMessage'), alone: true },
] satisfies RouteRecord[];
