/*
 * Declares where factoring processes are started and the page for managing a contract after its
 * payment. Pages are given as functions that import them, so their code is loaded only when
 * needed. Where a start works from a list, its entry also says which query fills it, what to say
 * when nothing is chosen, and which values of the chosen record go into the context of the new
 * process.
 */
import type { StartRoute } from '@/workflow/start/config';
import { likeNamed, startPage } from '@/workflow/start/startPage';

export default [
  {
    path: '/taskguide/start/factoringFurtherPayment',
    title: ['发起保理付款', 'Request a factoring payment'],
    component: () => import('./pages/ProcessStartListPage'),
  },
  {
    path: '/taskguide/start/drawdown',
    title: ['申请用款', 'Apply for money'],
    // A limit that serves several kinds of business opens a dialog first, and the kind chosen
    // there goes into the context. `modalFormData.businessType` below relies on that dialog.
    component: () => import('./pages/DrawdownStartPage'),
    usual: {
      queryCode: 'DrawDownCreateOP',
      serviceName: 'contract',
      emptyMsg: ['请先选择一条额度信息！', 'Please choose a limit first!'],
      modalConfig: {
        schemaCode: 'selectBussType',
        modalProps: { title: '流程发起' },
        when: 'records[0].businessType.length > 1',
      },
      contextMap: { LimitUniqueId: 'LimitUniqueId', businessType: 'modalFormData.businessType' },
    },
  },
  {
    path: '/Contract/afterFunding',
    title: ['放款后管理', 'After the payment'],
    component: () => import('./pages/AfterFundingManagementPage'),
    authority: 'staff',
  },
  startPage('paymentTermsFulfilled', ['付款条件落实', 'Conditions of a payment'], {
    queryCode: 'paymentFulfilledCreate',
    serviceName: 'contract',
    emptyMsg: ['请先勾选数据！', 'Please tick a row first!'],
    contextMap: {
      ...likeNamed('grantCount', 'custCode', 'custName', 'custEnName', 'grantId'),
      factorUniqueId: 'uniqueId',
      grantDate: 'planPaymentDate',
    },
    conditionArray: [
      {
        contextKey: 'factorUniqueId',
        path: 'uniqueId',
        message: ['该笔放款已处于流程中，发起失败！', 'Such a process is under way for this payment!'],
      },
      { contextKey: 'grantDate', path: 'planPaymentDate' },
      { contextKey: 'grantCount', path: 'grantCount' },
    ],
    areConditionsJoined: true,
  }),
] satisfies StartRoute[];
