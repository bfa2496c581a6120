/*
 * Leads the start address of the guarantee process to its page, loaded on demand.
 */
import type { RouteRecord } from '@/core/routing/routes';

export default [
  {
    path: '/taskguide/start/contractAccessoryProcess',
    title: ['担保合同签订', 'Signing of guarantees'],
    component: () => import('./pages/AccessoryStartPage'),
  },
] satisfies RouteRecord[];
