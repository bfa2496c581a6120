import type { RouteRecord } from '@/core/routing/routes';

export default [
  {
    path: '/taskguide/embeddedWorkSpace/workspace',
    title: ['流程工作台', 'Task'],
    component: () => import('./workspace/Workspace'),
  },
] satisfies RouteRecord[];
