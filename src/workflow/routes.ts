/*
 * Gives the workspace one path for the desk and two for phones, the latter marked `alone`; their
 * code is loaded only when `component` is called.
 */
import type { RouteRecord } from '@/core/routing/routes';

export default [
  {
    path: '/taskguide/embeddedWorkSpace/workspace',
    title: ['流程工作台', 'Task'],
    subject: ['taskGuideContextId', 'flag'],
    component: () => import('./workspace/Workspace'),
  },
  {
    path: '/App/embeddedWorkSpace/workspace',
    component: () => import('./workspace/PhoneWorkspace'),
    alone: true,
  },
  {
    path: '/App/embeddedWorkSpace/workspaceContent',
    component: () => import('./workspace/PhoneUnit'),
    alone: true,
  },
] satisfies RouteRecord[];
