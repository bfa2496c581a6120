/*
 * Ties seven accounting addresses to their pages, each with a Chinese and an English title. Each
 * `component` is a function around `import()`, so the code of a page is loaded when the function
 * is called, not together with this table. `satisfies` checks the entries against `RouteRecord`
 * without widening their types.
 */
import type { RouteRecord } from '@/core/routing/routes';

/**
 * Shared by all the entries below: a role added or taken away here changes who is admitted to
 * every one of these pages.
 */
const BOOKS = ['Finance', 'CFO'];

export default [
  {
    path: '/Accounting/entries',
    title: ['会计分录', 'Entries'],
    component: () => import('./pages/AccountingEntryScreen'),
    authority: BOOKS,
  },
  {
    path: '/Accounting/reversals',
    title: ['凭证反冲', 'Reversals'],
    component: () => import('./pages/RecoilManagement'),
    authority: BOOKS,
  },
  {
    path: '/Accounting/manualEntries',
    title: ['手工入账', 'Manual entries'],
    component: () => import('./pages/ManualEntryScreen'),
    authority: BOOKS,
  },
  {
    path: '/Accounting/manualClearing',
    title: ['手工清账', 'Manual clearing'],
    component: () => import('./pages/ManualClearingScreen'),
    authority: BOOKS,
  },
  {
    path: '/Accounting/comparison',
    title: ['业财对账', 'Business and finance'],
    component: () => import('./pages/BusinessFinanceCompareScreen'),
    authority: BOOKS,
  },
  {
    path: '/Accounting/voucherTemplates',
    title: ['凭证模板', 'Voucher templates'],
    component: () => import('./pages/VoucherTemplateScreen'),
    authority: BOOKS,
  },
  {
    path: '/Accounting/costCenters',
    title: ['成本中心对照', 'Cost centres'],
    component: () => import('./pages/SegmentCostCenterMappingScreen'),
    authority: BOOKS,
  },
] satisfies RouteRecord[];
