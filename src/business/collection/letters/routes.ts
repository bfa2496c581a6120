/*
 * Offers the start page of the process for customers' letters and the list for manufacturers,
 * which is imported on demand.
 */
import type { RouteRecord } from '@/core/routing/routes';
import { startPage } from '@/workflow/start/startPage';

const routes: RouteRecord[] = [
  startPage('JoxWaive', ['催收函申请', 'Letters to customers']),
  {
    path: '/Collection/ManufacturerCollection',
    title: ['厂商催收', 'Letters to manufacturers'],
    component: () => import('./pages/ManufacturerLettersPage'),
  },
];
export default routes;
