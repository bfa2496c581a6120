import type { RouteRecord } from '@/core/routing/routes';
import { startPage } from '@/workflow/start/startPage';

export default [
  {
    path: '/taskguide/start/factoringFurtherPayment',
    title: ['发起保理付款', 'Request a factoring payment'],
    component: () => import('./pages/ProcessStartListPage'),
  },
  {
    path: '/taskguide/start/drawdown',
    title: ['申请用款', 'Apply for money'],
    component: () => import('./pages/DrawdownStartPage'),
  },
  {
    path: '/Contract/afterFunding',
    title: ['放款后管理', 'After the payment'],
    component: () => import('./pages/AfterFundingManagementPage'),
    authority: 'staff',
  },
  startPage('paymentTermsFulfilled', ['付款条件落实', 'Conditions of a payment']),
] satisfies RouteRecord[];
