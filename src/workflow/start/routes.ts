import type { RouteRecord } from '@/core/routing/routes';

/** Start pages that are nothing but their process: the last piece of the path is the key of its definition. */
const STARTS = [
  ['factorrContractProcess', ['保理合同审批流程', 'Factoring contract approval']],
  ['projectApproveFactor', ['保理项目审批流程', 'Factoring project approval']],
  ['sincerityApprovalProcess', ['诚意金审批流程', 'Earnest money approval']],
  ['manufactureadmittance', ['厂商准入流程', 'Admission of a manufacturer']],
  ['onHireApprovalProcess', ['起租审批流程', 'Start of a lease']],
  ['loanApprovalFactoring', ['保理放款审批流程', 'Factoring loan approval']],
  ['financingContract', ['融资合同审批流程', 'Financing contract approval']],
  ['refundOfAccountsProcess', ['账款退回流程', 'Refund of accounts']],
] as const;

const routes: RouteRecord[] = [
  ...STARTS.map(([key, title]) => ({
    path: `/taskguide/start/${key}`,
    title,
    component: () => import('./pages/StartByPath'),
  })),
  {
    path: '/taskguide/startForCustomer',
    title: ['发起客户流程', 'Start for a customer'],
    component: () => import('./pages/ProcessStartPage'),
  },
  {
    path: '/taskguide/flowCreate',
    title: ['商机与项目流程', 'Prospects and projects'],
    component: () => import('./pages/FlowCreateShortcutPage'),
  },
  {
    path: '/system/FlowData',
    title: ['流程发起配置', 'Start pages'],
    component: () => import('./pages/FlowDataPage'),
  },
  {
    path: '/system/FlowConfigEdit',
    title: ['流程发起配置', 'Start page'],
    component: () => import('./pages/FlowConfigEditPage'),
  },
];
export default routes;
