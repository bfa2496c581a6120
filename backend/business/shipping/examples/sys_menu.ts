/*
 * Hangs two pages, for shipments and for printed labels, under menu-invoices, and gives both the
 * same SENDING list.
 */
import { menu } from '@backend/exampleData/menus';

const SENDING = ['Finance', 'CFO', 'OP', 'OPTL', 'Sales', 'BD'];

export const examples = menu('menu-invoices', [
  ['menu-shipments', ['寄送管理', 'Shipments'], '', '/sendManage/shippingManagement', SENDING],
  ['menu-printed-waybills', ['已打印面单', 'Printed labels'], '', '/sendManage/shippingManagementRes', SENDING],
]);
