import type { RouteRecord } from '@/core/routing/routes';
import { startPage } from '@/workflow/start/startPage';

const routes: RouteRecord[] = [
  startPage('LPCWaive', ['逾期费减免', 'Waiver of late charges']),
  {
    path: '/WorkOut/WaiveAndWriteOffInfo',
    title: ['减免核销申请详情', 'Waiver or write-off'],
    component: () => import('./pages/WaiverPage'),
  },
];
export default routes;
