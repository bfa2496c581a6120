/*
 * Ties two administration paths to their pages and to the right that each requires. A page's
 * module is imported only when its `component` is called.
 */
import type { RouteRecord } from '@/core/routing/routes';
import { workflowRights } from '../constants';

export default [
  {
    path: '/taskguide/terminationProcess',
    title: ['流程终止', 'End processes'],
    component: () => import('./TerminationPage'),
    authority: workflowRights.terminate,
  },
  {
    path: '/taskguide/unlockProcess',
    title: ['流程解锁', 'Unlock a process'],
    component: () => import('./UnlockPage'),
    authority: workflowRights.unlock,
  },
] satisfies RouteRecord[];
