/*
 * Declares the lists of bills as data: where each is found, which stored list it shows, what is
 * hidden and what a linked column opens. The links and the export handler import their modules
 * only when they are called, so registering these lists doesn't load that code.
 */
import type { ListRoute } from '@/lists/contract';

export const lists: ListRoute[] = [
  {
    path: '/InstrumentManage/InvoiceQuery',
    title: ['开票查询', 'Billing state'],
    list: 'invoiceQueryNew',
    service: 'contract',
    hide: ['add', 'remove', 'selection', 'index', 'operations'],
    authority: 'staff',
  },
  {
    path: '/InstrumentManage/BillRemarkAdjust',
    title: ['发票备注调整', 'Remarks on bills'],
    list: 'billRemarkAdjust',
    service: 'contract',
    hide: ['add', 'remove', 'selection', 'operations'],
    authority: 'staff',
    link: { column: 'adjust', opens: async (row, list) => (await import('./remarkTexts')).adjust(row, list) },
    handlers: { onMyExport: async (list) => (await import('./remarkTexts')).exportRemarks(list) },
  },
  {
    path: '/Collection/invoiceDetailManageDebtor',
    title: ['我的票据', 'My bills'],
    list: 'invoiceDetailManage',
    service: 'contract',
    hide: ['add', 'remove', 'selection', 'operations'],
    link: { column: 'ticketNum', opens: async (row) => (await import('./files')).downloadBill(row) },
  },
];
