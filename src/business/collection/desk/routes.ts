/*
 * Routes to the worksheet, to the contacts of one customer and to the form of a single contact.
 * Each page is imported when its component function is called.
 */
import type { RouteRecord } from '@/core/routing/routes';

const routes: RouteRecord[] = [
  {
    path: '/Collection/CollectionDetailAPP',
    title: ['催收工作表', 'Collection worksheet'],
    component: () => import('./pages/WorksheetPage'),
    alone: 'phone',
  },
  {
    path: '/Collection/CollectionDetail',
    title: ['催收记录', 'Contacts'],
    component: () => import('./pages/RecordsPage'),
  },
  {
    path: '/Collection/CollectionDetailAdd',
    title: ['催收记录', 'Contact with a customer'],
    component: () => import('./pages/RecordFormPage'),
  },
];
export default routes;
