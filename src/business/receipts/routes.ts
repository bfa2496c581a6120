import type { RouteRecord } from '@/core/routing/routes';

export default [
  {
    path: '/Receipts/dueNotices',
    title: ['保理到期管理', 'Factoring dues'],
    component: () => import('./pages/ReceivableDueNoticeList'),
    authority: 'staff',
  },
  {
    path: '/Receipts/gbsPayment',
    title: ['GBS付款账户', 'GBS account'],
    component: () => import('./pages/GbsPaymentPage'),
    authority: ['Finance', 'CFO'],
  },
  {
    path: '/Receipts/loanDetail',
    title: ['放款明细', 'Payouts'],
    component: () => import('./pages/LoanDetailPage'),
  },
] satisfies RouteRecord[];
