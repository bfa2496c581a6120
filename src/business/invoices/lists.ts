import type { ListRoute } from '@/lists/contract';

export const lists: ListRoute[] = [
  {
    path: '/InstrumentManage/InvoiceQuery',
    title: ['开票查询', 'Billing state'],
    list: 'invoiceQueryNew',
    service: 'contract',
    hide: ['add', 'remove', 'operations'],
    authority: 'staff',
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
