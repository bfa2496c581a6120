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
  unitOf,
  veto,
} from '@backend/workflow/definition';
import { beginRequest, demandAmount, demandPayable, handInRequest, REQUESTS, settleRequest } from './paymentRequests';

/**
 * Stations 1 and 3 both show this unit. The definition also takes its page as the key under which
 * customerChangeId is filled in, so a new page here changes the units and that paper together.
 */
const change = unitOf(['customerChange', ['客户变动', 'Changes of the customer'], 'taskguide/CustomerChange']);
/**
 * Stations 3 and 5 share this unit, and since it isn't required, they show the request without
 * making it part of their own work. Station 2 spells out the same unit by itself and station 4
 * uses another page, so a change here reaches neither of them.
 */
const request = unitOf(['payment', ['付款申请', 'Payment request'], 'taskguide/HistoryForm'], { required: false });
/** All of them are filled in by forms of their own. */
const paper = (key: Subject['key'], page: string, form: string): Subject => ({
  key,
  collection: 'factor_payment_info',
  pages: { [page]: form },
});
/** What others leave of the contract, which no field shows. */
const RENEWED = ['contractLeft', 'transferPaymentSum', 'invoiceInfo'];
/**
 * The third station joins these with line breaks into the single attribute "points" of its
 * confirmation unit, in this order. A line break within one of the texts would therefore look like
 * the start of another point.
 */
const CONFIRMED = [
  text(['付款金额与合同付款计划一致', 'The amount agrees with the payment plan of the contract']),
  text(['应收账款已在登记系统完成转让登记', 'The assignment of the receivables is registered']),
  text(['本次付款对应的发票已核验', 'The invoices of this payment were verified']),
];

/**
 * A request passes five stations, from sales through its head, risk management and approval to the
 * arrangement of the payment. Leaving the first one runs handInRequest. Leaving the third and the
 * fifth runs demandAmount, on approvedAmount of the decision and then on payAmount of the
 * arrangement, and settleRequest runs at the end. Aborting is offered at the first station alone,
 * a veto at the second and the fourth. Each paper is tied to the page of the unit that fills it
 * in, so a page renamed in a station must be renamed in its paper, too.
 */
export const definitions: ProcessDefinition[] = [
  {
    key: 'factoringFurtherPayment',
    name: text(['保理付款审批流程', 'Factoring payment']),
    subject: {
      key: 'payoutId',
      collection: REQUESTS,
      pages: {
        'taskguide/GuardedSave': { forms: ['paymentApply'], besides: [...RENEWED, 'balanceAmount'] },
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
        pages: {
          [change.page]: { forms: ['customerChange'], besides: ['evaluator', 'time', 'reEvaluator', 'reTime'] },
        },
      },
    ],
    stations: [
      {
        act: 1,
        name: text(['付款申请', 'Payment request']),
        roles: ['Sales'],
        usersFrom: 'creator.id',
        units: [
          unitOf(['payment', ['付款申请', 'Payment request'], 'taskguide/GuardedSave']),
          change,
          unitOf(['office', ['经办信息', 'Handled by'], 'taskguide/UserOrganisation']),
        ],
        operations: [submit(), abort()],
        onSent: handInRequest,
      },
      {
        act: 2,
        name: text(['审查安排', 'Choice of the reviewers']),
        roles: ['SalesHead'],
        units: [
          unitOf(['payment', ['付款申请', 'Payment request'], 'taskguide/HistoryForm'], { required: false }),
          unitOf(['reviewers', ['审查人员', 'Reviewers'], 'taskguide/ReviewApprover']),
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
          unitOf(['contents', ['业务资料', 'Records'], 'taskguide/BusinessUnitPanel'], { required: false }),
          unitOf(['rating', ['客户评级', 'Rating'], 'taskguide/FlowBusinessUnit'], { required: false }),
          change,
          unitOf(['decision', ['核定付款', 'Agreed payment'], 'taskguide/ReopenUnits']),
          unitOf(['confirmation', ['付款前确认', 'Confirmation'], 'taskguide/ApplicationAttributes'], {
            attributes: { points: CONFIRMED.join('\n') },
          }),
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
          unitOf(['payment', ['付款申请', 'Payment request'], 'taskguide/DatedHistoryForm'], { required: false }),
          unitOf(['decision', ['核定付款', 'Agreed payment'], 'taskguide/ReadOnlyForm'], { required: false }),
          unitOf(['approval', ['审批结论', 'Decision'], 'taskguide/FormWithOpinion']),
        ],
        operations: [approve(), sendBack(), veto()],
      },
      {
        act: 5,
        name: text(['放款安排', 'Arrangement of the payment']),
        roles: ['OP'],
        units: [
          request,
          unitOf(['arrangement', ['放款安排', 'Arrangement of the payment'], 'taskguide/WorkItemAttributes']),
        ],
        operations: [submit(), sendBack()],
        onSent: demandAmount('arrangementId', 'payAmount'),
      },
    ],
    keeps: { factorUniqueId: null, grantCount: null },
    onStart: beginRequest,
    demands: demandPayable,
    onEnd: settleRequest,
  },
];
