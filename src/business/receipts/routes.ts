/*
 * Lists the addresses of the pages for receipts and payments, each with a Chinese and an English
 * title. Entries with a `component` load their page by a dynamic import, so the page's code is
 * fetched when the route asks for it and not with this list. The four requests that start a
 * process get their entries from `startPage` instead.
 */
import type { RouteRecord } from '@/core/routing/routes';
import { startPage } from '@/workflow/start/startPage';

/**
 * `satisfies` at the end checks every entry against `RouteRecord` but keeps the narrower types of
 * the literals.
 */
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
    // Two authorities are given here as a list, where the other restricted pages name a single
    // one.
    component: () => import('./pages/GbsPaymentPage'),
    authority: ['Finance', 'CFO'],
  },
  {
    path: '/Receipts/loanDetail',
    title: ['放款明细', 'Payouts'],
    component: () => import('./pages/LoanDetailPage'),
  },
  {
    path: '/receiptAndPaymentManage/paymentRegister',
    title: ['付款登记', 'Payment register'],
    component: () => import('./pages/PaymentRegisterScreen'),
    authority: 'staff',
  },
  startPage('marginReturn', ['保证金退还', 'Deposit refund']),
  startPage('paymentOtherRefund', ['其他退款', 'Other refund']),
  startPage('paymentOtherProcess', ['其他付款', 'Other payment']),
  startPage('LawFeePaymentApply', ['法律付款', 'Law fee payment']),
  {
    path: '/receiptAndPaymentManage/verificationManage',
    title: ['核销管理', 'Verification'],
    component: () => import('./pages/VerificationManagePage'),
    authority: 'staff',
  },
  {
    path: '/receiptAndPaymentManage/transactionFlow',
    title: ['网银流水核销', 'Receipts'],
    component: () => import('./pages/TransactionFlowPage'),
    authority: 'staff',
  },
  {
    path: '/receiptAndPaymentManage/verificationQuery',
    title: ['应收核销查询', 'Verification of dues'],
    component: () => import('./pages/VerificationQueryPage'),
    authority: 'staff',
  },
  {
    path: '/receiptAndPaymentManage/customerManagementDD',
    title: ['直扣客户', 'Direct debits'],
    component: () => import('./pages/DirectDebitCustomerPage'),
    authority: 'staff',
  },
  {
    path: '/receiptAndPaymentManage/customerHistoryDD',
    title: ['直扣客户历史', 'History of direct debits'],
    component: () => import('./pages/DirectDebitHistoryPage'),
    authority: 'staff',
  },
] satisfies RouteRecord[];
