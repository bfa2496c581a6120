/*
 * Builds the billing entries below menu-invoices, each with its path and the roles that see it.
 * Staff share one set of roles, while customers' accounts get an entry of their own.
 */
import { menu } from '@backend/exampleData/menus';

/**
 * A role added here gains five entries, as the billing state spreads this list and adds two more.
 */
const BILLING = ['Sales', 'BD', 'Finance', 'CFO'];

export const examples = menu('menu-invoices', [
  ['menu-invoice-manage', ['开票管理', 'Billing'], '', '/InstrumentManage/InvoiceManage', BILLING],
  ['menu-invoice-details', ['票据明细', 'Bills'], '', '/InstrumentManage/InvoiceDetailManage', BILLING],
  [
    'menu-invoice-query',
    ['开票查询', 'Billing state'],
    '',
    '/InstrumentManage/InvoiceQuery',
    [...BILLING, 'OP', 'OPTL'],
  ],
  ['menu-invoice-application', ['票据登记', 'Kept bills'], '', '/InstrumentManage/InvoiceApplication', BILLING],
  ['menu-bill-remarks', ['发票备注调整', 'Remarks on bills'], '', '/InstrumentManage/BillRemarkAdjust', BILLING],
  ['menu-own-bills', ['我的票据', 'My bills'], '', '/Collection/invoiceDetailManageDebtor', ['custAccount']],
]);
