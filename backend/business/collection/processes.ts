import { approval, opinion, shown, unitOf } from '@backend/workflow/definition';
import { beginLoanRelief, beginRelief, settleRelief } from './relief';

/** The late charges of which the customer is let off. */
const WAIVED = {
  subject: { key: 'waiveUniqueId', collection: 'lpc_waive_info', amount: 'applyWaiveAmount', immaterial: ['reason'] },
  onEnd: settleRelief,
} as const;

/** Its own number is written once it is stored. */
const APPLICATION = { forms: ['waiveApplication'], besides: ['waiveUniqueId'] };
const details = unitOf(['waiveDetail', ['违约金明细', 'Late charges'], 'contracts/WaiveDetail'], { required: false });
const relief = unitOf(['relief', ['减免申请', 'Waiver application'], 'contracts/Relief']);
const SHOWN = { units: [shown(relief), details, opinion()] };

export const definitions = [
  approval({
    ...WAIVED,
    key: 'LPCWaive',
    name: ['逾期费减免流程', 'Waiver of late charges'],
    unit: ['lpcWaive', ['减免申请', 'Waiver application'], 'collection/LateChargeWaiver', APPLICATION],
    steps: [
      [4, ['减免申请', 'Waiver application'], ['Collector']],
      [5, ['部门负责人审批', 'Approval by the head of division'], ['SalesHead']],
      [6, ['财务总监审批', 'Approval by the CFO'], ['CFO']],
    ],
    keeps: { loanId: null, contractId: null },
    onStart: beginLoanRelief,
  }),
  approval({
    ...WAIVED,
    key: 'liquDamaRelief',
    name: ['违约金减免流程', 'Relief of late charges on a contract'],
    unit: [relief.id, relief.name, relief.page, APPLICATION],
    steps: [
      [1, ['减免申请', 'Waiver application'], ['Collector'], { units: [relief, details] }],
      [2, ['部门负责人审批', 'Approval by the head of division'], ['SalesHead'], SHOWN],
      [3, ['财务总监审批', 'Approval by the CFO'], ['CFO'], SHOWN],
    ],
    keeps: { contractId: null },
    onStart: beginRelief,
  }),
];
