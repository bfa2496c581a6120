/*
 * Ties one address to the waiver page, which is loaded through a dynamic import.
 */
import type { RouteRecord } from '@/core/routing/routes';

const routes: RouteRecord[] = [
  {
    path: '/WorkOut/WaiveAndWriteOffInfo',
    title: ['减免核销申请详情', 'Waiver or write-off'],
    component: () => import('./pages/WaiverPage'),
  },
];
export default routes;
