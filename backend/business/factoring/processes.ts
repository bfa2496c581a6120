/** Each payment that a factoring contract plans is requested, checked and paid by itself. */
import { text } from '@backend/server/texts';
import {
  abort,
  approve,
  opinion,
  type ProcessDefinition,
  type Subject,
  sendBack,
  submit,
  type UnitOfStation,
  veto,
} from '@backend/workflow/definition';
import { beginRequest, demandAmount, handInRequest, REQUESTS, settleRequest } from './paymentRequests';

const change: UnitOfStation = {
  id: 'customerChange',
  name: text(['客户变动', 'Changes of the customer']),
  page: 'taskguide/CustomerChange',
};
const request: UnitOfStation = {
  id: 'payment',
  name: text(['付款申请', 'Payment request']),
  page: 'taskguide/HistoryForm',
  required: false,
};
/** All of them are filled in by forms of their own. */
const paper = (key: Subject['key'], page: string, form: string): Subject => ({
  key,
  collection: 'factor_payment_info',
  pages: { [page]: form },
});
const CONFIRMED = [
  text(['付款金额与合同付款计划一致', 'The amount agrees with the payment plan of the contract']),
  text(['应收账款已在登记系统完成转让登记', 'The assignment of the receivables is registered']),
  text(['本次付款对应的发票已核验', 'The invoices of this payment were verified']),
];

export const definitions: ProcessDefinition[] = [
  {
    key: 'factoringFurtherPayment',
    name: text(['保理付款审批流程', 'Factoring payment']),
    subject: {
      key: 'payoutId',
      collection: REQUESTS,
      pages: {
        'taskguide/GuardedSave': { forms: ['paymentApply'], besides: ['invoiceInfo', 'balanceAmount'] },
      },
      amount: 'NowAmount1',
    },
    papers: [
      paper('officeId', 'taskguide/UserOrganisation', 'paymentOffice'),
      paper('reviewersId', 'taskguide/ReviewApprover', 'paymentReviewers'),
      paper('decisionId', 'taskguide/ReopenUnits', 'paymentDecision'),
      paper('approvalId', 'taskguide/FormWithOpinion', 'paymentApproval'),
      paper('arrangementId', 'taskguide/WorkItemAttributes', 'paymentArrangement'),
      {
        key: 'customerChangeId',
        collection: 'customer_change_info',
        pages: { [change.page]: 'customerChange' },
      },
    ],
    stations: [
      {
        act: 1,
        name: text(['付款申请', 'Payment request']),
        roles: ['Sales'],
        usersFrom: 'creator.id',
        units: [
          { id: 'payment', name: text(['付款申请', 'Payment request']), page: 'taskguide/GuardedSave' },
          change,
          { id: 'office', name: text(['经办信息', 'Handled by']), page: 'taskguide/UserOrganisation' },
        ],
        operations: [submit(), abort()],
        onSent: handInRequest,
      },
      {
        act: 2,
        name: text(['审查安排', 'Choice of the reviewers']),
        roles: ['SalesHead'],
        units: [
          {
            id: 'payment',
            name: text(['付款申请', 'Payment request']),
            page: 'taskguide/HistoryForm',
            required: false,
          },
          { id: 'reviewers', name: text(['审查人员', 'Reviewers']), page: 'taskguide/ReviewApprover' },
          opinion({ page: 'taskguide/OpinionBusinessUnit' }),
        ],
        operations: [submit(), sendBack(), veto()],
      },
      {
        act: 3,
        name: text(['风险审查', 'Check by risk management']),
        roles: ['CA'],
        usersFrom: 'riskReviewers',
        units: [
          request,
          { id: 'contents', name: text(['业务资料', 'Records']), page: 'taskguide/BusinessUnitPanel', required: false },
          { id: 'rating', name: text(['客户评级', 'Rating']), page: 'taskguide/FlowBusinessUnit', required: false },
          change,
          { id: 'decision', name: text(['核定付款', 'Agreed payment']), page: 'taskguide/ReopenUnits' },
          {
            id: 'confirmation',
            name: text(['付款前确认', 'Confirmation']),
            page: 'taskguide/ApplicationAttributes',
            attributes: { points: CONFIRMED.join('\n') },
          },
        ],
        operations: [submit(), sendBack()],
        onSent: demandAmount('decisionId', 'approvedAmount'),
      },
      {
        act: 4,
        name: text(['付款审批', 'Approval']),
        roles: ['CRO'],
        usersFrom: 'approvers',
        units: [
          {
            id: 'payment',
            name: text(['付款申请', 'Payment request']),
            page: 'taskguide/DatedHistoryForm',
            required: false,
          },
          {
            id: 'decision',
            name: text(['核定付款', 'Agreed payment']),
            page: 'taskguide/ReadOnlyForm',
            required: false,
          },
          { id: 'approval', name: text(['审批结论', 'Decision']), page: 'taskguide/FormWithOpinion' },
        ],
        operations: [approve(), sendBack(), veto()],
      },
      {
        act: 5,
        name: text(['放款安排', 'Arrangement of the payment']),
        roles: ['OP'],
        units: [
          request,
          {
            id: 'arrangement',
            name: text(['放款安排', 'Arrangement of the payment']),
            page: 'taskguide/WorkItemAttributes',
          },
        ],
        operations: [submit(), sendBack()],
        onSent: demandAmount('arrangementId', 'payAmount'),
      },
    ],
    keeps: { factorUniqueId: null, grantCount: null },
    onStart: beginRequest,
    onEnd: settleRequest,
  },
];
