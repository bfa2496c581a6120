/*
 * Gathers the routes of the firm's own financing into one list for the router. The screens are
 * written down without their authority, which the export adds to each of them in one place, and
 * the start pages of the three approval processes follow as `startPage` makes them.
 */
import type { RouteRecord } from '@/core/routing/routes';
import { startPage } from '@/workflow/start/startPage';

const MANAGED = '/business/financing';
/**
 * Shared by the whole `screens` list, so a change here reaches each of its paths.
 */
const authority = ['Finance', 'CFO'];

const screens: RouteRecord[] = [
  {
    path: `${MANAGED}/CustomerManage/CustomerQuery`,
    title: ['融资客户', 'Lenders'],
    // The import sits inside a function, so the page's code is fetched when the route is first
    // needed and not together with this list.
    component: () => import('./pages/FinancingCustomerList'),
  },
  {
    path: `${MANAGED}/CustomerManage/InforEdit`,
    title: ['融资客户', 'Lender'],
    component: () => import('./pages/FinancingCustomerPage'),
  },
  {
    path: `${MANAGED}/CustomerManage/inforVersions`,
    title: ['历史版本', 'Versions'],
    component: () => import('./pages/FinancingCustomerVersions'),
  },
  {
    path: `${MANAGED}/ContractManage/InforEdit`,
    title: ['融资合同', 'Financing contract'],
    component: () => import('./pages/FinancingContractEditPage'),
  },
  {
    path: `${MANAGED}/WithdrawalManage/Query`,
    title: ['融资提款', 'Withdrawals'],
    component: () => import('./pages/FinancingWithdrawalQueryList'),
  },
  {
    path: `${MANAGED}/WithdrawalManage/History`,
    title: ['提款历史', 'Withdrawals of a contract'],
    component: () => import('./pages/FinancingWithdrawalHistoryList'),
  },
  {
    path: `${MANAGED}/WithdrawalManage/InforEdit`,
    title: ['提款信息', 'Withdrawal'],
    component: () => import('./pages/FinancingWithdrawalPage'),
  },
  {
    path: `${MANAGED}/RepaymentManage/Query`,
    title: ['融资还款', 'Repayments'],
    component: () => import('./pages/FinancingRepaymentList'),
  },
  {
    path: `${MANAGED}/FundTransfer`,
    title: ['资金划转', 'Fund transfers'],
    component: () => import('./pages/FinancingFundTransferList'),
  },
  {
    path: `${MANAGED}/CapitalPositionForecast`,
    title: ['头寸预测分析', 'Capital position'],
    component: () => import('./pages/CapitalPositionForecastPage'),
  },
];

/**
 * `authority` is spread in last and would replace one that a screen brought itself. `satisfies`
 * checks the shape of the records without widening the type of the export.
 */
export default [
  ...screens.map((screen) => ({ ...screen, authority })),
  startPage('financingContract', ['融资合同审批流程', 'Financing contract approval']),
  startPage('financingContractAdjust', ['融资合同调整流程', 'Adjustment of a financing contract']),
  startPage('financingWithdrawal', ['融资提款流程', 'Withdrawal']),
] satisfies RouteRecord[];
