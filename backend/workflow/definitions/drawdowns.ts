/** What customers, or those who look after them, apply for on a limit in force. */
import { approval } from '../definition';
import { beginDrawdown, handInDrawdown, settleDrawdown } from '../drawdowns';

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
    ],
    unit: ['factorApplication', ['用款申请', 'Drawdown request'], 'factoring/Application'],
    steps: [
      [1, ['用款申请', 'Drawdown request'], ['custAccount', 'Sales'], { onSent: handInDrawdown }],
      [2, ['运营受理', 'Acceptance'], ['OP']],
      [5, ['放款审批', 'Approval of the payment'], ['OPTL']],
    ],
    // The steps show the report and the prices of this limit.
    keeps: { LimitUniqueId: null },
    onStart: beginDrawdown,
    onEnd: settleDrawdown,
  }),
];
