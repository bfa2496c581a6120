/*
 * Maps the address of the hand-over's start screen to its page, loaded on demand.
 */
import type { RouteRecord } from '@/core/routing/routes';

const routes: RouteRecord[] = [
  {
    path: '/Collection/CaseTransfer',
    title: ['案件移交', 'Hand-over of cases'],
    component: () => import('./pages/CaseTransferStartPage'),
  },
];
export default routes;
