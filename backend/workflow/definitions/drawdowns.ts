/** What customers, or those who look after them, apply for on a limit in force. */
import { conditionsOf, MOST_PAYMENTS } from '@/business/factoring/riskConditions';
import { text } from '../../exampleTexts';
import { approval, opinion, type UnitOfStation } from '../definition';
import { beginDrawdown, handInDrawdown, LEASE, settleDrawdown } from '../drawdowns';
import { beginPayment, CONDITIONS, handInPayment, PAYMENT_CONDITIONS } from '../riskConditions';

/**
 * Act 2 fills this in, while act 5 spreads it with the page 'factoring/RiskConditionsShown' and
 * nothing required. The paper riskConditionId names this page, and collect refuses a document
 * whose pages are on no station, so the two have to change together.
 */
const conditions: UnitOfStation = {
  id: 'riskConditions',
  name: text(['风险条件', 'Risk conditions']),
  page: 'factoring/RiskConditions',
  // Holds for every other business type, and also when none is set. Act 5 inherits the condition
  // through the spread.
  when: ({ businessType }) => businessType !== LEASE,
};
/**
 * For steps after the request: describeUnit reports a unit that isn't required as completed, so
 * reading it leaves nothing to do. It shares its id with the unit that is filled in, so one
 * station can't hold both.
 */
const application: UnitOfStation = {
  id: 'factorApplication',
  name: text(['用款申请', 'Drawdown request']),
  page: 'factoring/ApplicationShown',
  required: false,
};

/**
 * The drawdown decides on three documents: the request, the changed orders and the risk
 * conditions. The conditions of each payment are a field of their own, counted from one: with
 * MOST_PAYMENTS at 3, the calls would be conditionsOf(1), conditionsOf(2) and conditionsOf(3). The
 * second process decides on PAYMENT_CONDITIONS, a collection apart from the conditions agreed on
 * in the first.
 */
export const definitions = [
  approval({
    key: 'drawdown',
    name: ['用款审批流程', 'Drawdown'],
    subject: {
      key: 'factorUniqueId',
      collection: 'contract_main_info',
      form: 'factorApplication1',
      decided: ['applicationAmount', 'startDate', 'grantPlan', 'chargeList', 'marginList', 'accountsReceivableList1'],
    },
    papers: [
      {
        key: 'orderModificationId',
        collection: 'factor_order_modification',
        pages: ['factoring/Application'],
        decided: ['orderList'],
      },
      {
        key: 'riskConditionId',
        collection: CONDITIONS,
        pages: [conditions.page],
        decided: Array.from({ length: MOST_PAYMENTS }, (_, at) => conditionsOf(at + 1)),
      },
    ],
    unit: ['factorApplication', ['用款申请', 'Drawdown request'], 'factoring/Application'],
    steps: [
      [1, ['用款申请', 'Drawdown request'], ['custAccount', 'Sales'], { onSent: handInDrawdown }],
      [2, ['运营受理', 'Acceptance'], ['OP'], { units: [application, conditions, opinion()] }],
      [
        5,
        ['放款审批', 'Approval of the payment'],
        ['OPTL'],
        { units: [application, { ...conditions, page: `${conditions.page}Shown`, required: false }, opinion()] },
      ],
    ],
    // The steps show the report and the prices of this limit.
    keeps: { LimitUniqueId: null, riskConditionId: null },
    onStart: beginDrawdown,
    onEnd: settleDrawdown,
  }),
  approval({
    key: 'paymentTermsFulfilled',
    name: ['付款条件落实流程', 'Conditions of a payment'],
    subject: {
      key: 'uniqueId',
      collection: PAYMENT_CONDITIONS,
      decided: ['riskConditionList', 'riskConditionLists'],
    },
    unit: ['paymentConditions', ['付款条件落实', 'Conditions of a payment'], 'factoring/PaymentConditions'],
    steps: [
      [1, ['落实条件', 'Proof'], ['OP'], { onSent: handInPayment }],
      [2, ['运营复核', 'Check by operations'], ['OPTL']],
    ],
    keeps: { uniqueId: null },
    onStart: beginPayment,
  }),
];
