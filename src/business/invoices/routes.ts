import type { RouteRecord } from '@/core/routing/routes';

export default [
  {
    path: '/InstrumentManage/InvoiceManage',
    title: ['开票管理', 'Billing'],
    component: () => import('./pages/InvoiceManageScreen'),
    authority: 'staff',
  },
  {
    path: '/InstrumentManage/InvoiceDetailManage',
    title: ['票据明细', 'Bills'],
    component: () => import('./pages/InvoiceDetailManageScreen'),
    authority: 'staff',
  },
] satisfies RouteRecord[];
