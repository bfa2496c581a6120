/*
 * Ties one address to the workbench page, which is loaded through a dynamic import.
 */
import type { RouteRecord } from '@/core/routing/routes';

const routes: RouteRecord[] = [
  {
    path: '/Collection/Workbench',
    title: ['催收方案', 'Plan for a customer'],
    component: () => import('./pages/WorkbenchPage'),
  },
];
export default routes;
