/*
 * Registers the list of input invoices and the page of a single one, both for staff and both
 * imported on demand.
 */
import type { RouteRecord } from '@/core/routing/routes';

export default [
  {
    path: '/Bill/InputTaxBill',
    title: ['进项税票', 'Input invoices'],
    component: () => import('./pages/InputTaxBillListScreen'),
    authority: 'staff',
  },
  {
    path: '/Bill/InputTaxBill/manage',
    title: ['进项税票详情', 'Input invoice'],
    component: () => import('./pages/InputTaxBillManageScreen'),
    authority: 'staff',
  },
] satisfies RouteRecord[];
