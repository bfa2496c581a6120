/*
 * Maps three paths to the screens of this folder. Each `component` is a function around
 * `import()`, so a screen's code is loaded only when it is called for.
 */
import type { RouteRecord } from '@/core/routing/routes';

export default [
  {
    path: '/FlowMonitor/FlowMonitor',
    title: ['项目进度', 'Progress of projects'],
    component: () => import('./ProjectProgressPage'),
  },
  {
    path: '/FlowMonitor/FlowMonitorDetail',
    title: ['项目进度', 'Progress of projects'],
    component: () => import('./FlowMonitorDetailPage'),
  },
  {
    path: '/taskguide/flowBusinessRecord',
    title: ['流程业务记录', 'Process records'],
    component: () => import('./FlowRecordsPage'),
  },
] satisfies RouteRecord[];
