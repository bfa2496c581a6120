/*
 * Describes one process, the waiver of late charges, which passes through three steps. Acts
 * identify stations and aren't positions, so the numbering may begin at 4.
 */
import { approval } from '../definition';

export const definitions = [
  approval({
    key: 'LPCWaive',
    name: ['逾期费减免流程', 'Waiver of late charges'],
    subject: { key: 'waiveUniqueId', collection: 'lpc_waive_info', decided: ['overdueAmount', 'applyWaiveAmount'] },
    unit: ['lpcWaive', ['减免申请', 'Waiver application'], 'collection/LateChargeWaiver'],
    steps: [
      [4, ['减免申请', 'Waiver application'], ['Collector']],
      [5, ['部门负责人审批', 'Approval by the head of division'], ['SalesHead']],
      [6, ['财务总监审批', 'Approval by the CFO'], ['CFO']],
    ],
  }),
];
