/*
 * Gives the start page of the classification process and the impairment screen their places; the
 * screen's code is imported on demand.
 */
import type { RouteRecord } from '@/core/routing/routes';
import { startPage } from '@/workflow/start/startPage';

const routes: RouteRecord[] = [
  startPage('assetsRecognitionProcess', ['资产风险认定', 'Classification of assets']),
  {
    path: '/Assets/Impairment',
    title: ['资产减值', 'Impairment of assets'],
    component: () => import('./pages/AssetImpairmentScreen'),
  },
];
export default routes;
