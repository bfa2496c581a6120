/*
 * Four staff pages under `/InstrumentManage`, each with its address, its title in Chinese and
 * English, and the screen that it shows.
 */
import type { RouteRecord } from '@/core/routing/routes';

export default [
  {
    path: '/InstrumentManage/InvoiceManage',
    title: ['开票管理', 'Billing'],
    // The import stands inside a function, so the screen's code is fetched when the page is first
    // wanted, not with this table.
    component: () => import('./pages/InvoiceManageScreen'),
    authority: 'staff',
  },
  {
    path: '/InstrumentManage/InvoiceDetailManage',
    title: ['票据明细', 'Bills'],
    component: () => import('./pages/InvoiceDetailManageScreen'),
    authority: 'staff',
  },
  {
    path: '/InstrumentManage/InvoiceHandling',
    title: ['开票处理', 'Billing of an amount'],
    component: () => import('./pages/InvoiceHandlingScreen'),
    authority: 'staff',
  },
  {
    path: '/InstrumentManage/InvoiceApplication',
    title: ['票据登记', 'Kept bills'],
    component: () => import('./pages/InvoiceApplicationListScreen'),
    authority: 'staff',
  },
] satisfies RouteRecord[];
