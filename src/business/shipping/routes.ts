/*
 * Three pages for staff, each loaded by a dynamic import when its component is called for, under
 * paths that the screens repeat as literals, so a path altered here must be altered there too.
 */
import type { RouteRecord } from '@/core/routing/routes';

export default [
  {
    path: '/sendManage/shippingManagement',
    title: ['寄送管理', 'Shipments'],
    component: () => import('./pages/ShippingManagementScreen'),
    authority: 'staff',
  },
  {
    path: '/sendManage/shippingManagementRes',
    title: ['已打印面单', 'Printed labels'],
    component: () => import('./pages/ShippingManagementResScreen'),
    authority: 'staff',
  },
  {
    path: '/sendManage/shippingInformation',
    title: ['寄送单信息', 'Shipment'],
    component: () => import('./pages/ShippingInformationScreen'),
    authority: 'staff',
  },
] satisfies RouteRecord[];
