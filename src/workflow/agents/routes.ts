/*
 * Ties the three paths for agencies to their pages, each imported only when its `component` is
 * called. None of these routes names an authority.
 */
import type { RouteRecord } from '@/core/routing/routes';

export default [
  {
    path: '/taskguide/workAgentBefore',
    title: ['事前代理', 'Agents'],
    component: () => import('./AdvanceAgencyPage'),
  },
  {
    path: '/taskguide/distributionAgent',
    title: ['事中代理', 'Hand over tasks'],
    component: () => import('./InProcessAgencyPage'),
  },
  {
    path: '/taskguide/agentRetrieval',
    title: ['代理任务', 'Tasks with agents'],
    component: () => import('./AgentWorkList'),
  },
] satisfies RouteRecord[];
