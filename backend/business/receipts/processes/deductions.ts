/** Deposits that pay what their customers owe. */
import { approval } from '@backend/workflow/definition';
import { beginDeduction, DEDUCTIONS, demandDeductible, renewDeduction, settleDeduction } from '../deductions';

/**
 * The subject's key and the first entry in keeps are the same field, maginUniqueId, so a new
 * spelling has to reach both. Of the subject's fields, reason alone is listed as immaterial. The
 * second step sets no options: renewDeduction hangs on the first.
 */
export const definitions = [
  approval({
    key: 'marginDeduction',
    name: ['保证金抵扣流程', 'Deduction from a deposit'],
    subject: { key: 'maginUniqueId', collection: DEDUCTIONS, immaterial: ['reason'] },
    unit: ['marginDeduction', ['抵扣申请', 'Deduction request'], 'contracts/MarginDeduction', 'maginDeduction'],
    steps: [
      [1, ['抵扣申请', 'Deduction request'], ['Finance'], { onOpened: renewDeduction }],
      [2, ['财务总监审批', 'Approval by the CFO'], ['CFO']],
    ],
    keeps: { maginUniqueId: null, loanId: null, payer: null },
    onStart: beginDeduction,
    demands: demandDeductible,
    onEnd: settleDeduction,
  }),
];
