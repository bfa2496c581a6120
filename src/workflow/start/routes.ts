/*
 * Gives four fixed addresses their bilingual titles and pages. Each `component` is a function
 * around `import()`, so the page's module is requested when that is called, not when this table is
 * read.
 */
import type { RouteRecord } from '@/core/routing/routes';

const routes: RouteRecord[] = [
  {
    path: '/taskguide/startForCustomer',
    title: ['客户流程', 'For a customer'],
    component: () => import('./pages/ProcessStartPage'),
  },
  {
    path: '/taskguide/flowCreate',
    title: ['商机与项目', 'Prospects, projects'],
    component: () => import('./pages/FlowCreateShortcutPage'),
  },
  {
    path: '/system/FlowData',
    title: ['流程发起配置', 'Start pages'],
    component: () => import('./pages/FlowDataPage'),
  },
  {
    path: '/system/FlowConfigEdit',
    title: ['流程发起配置', 'Start page'],
    component: () => import('./pages/FlowConfigEditPage'),
  },
];
export default routes;
