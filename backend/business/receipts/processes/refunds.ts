/** Processes on money that leaves the firm. */
import { text } from '@backend/server/texts';
import { approval, approve, sendBack, submit, veto } from '@backend/workflow/definition';
import { settleDepositRefund } from '../deductions';

const CHECKED = { operations: [submit(), sendBack()], next: [{ to: 4 }] };
const PAYMENT = { operations: [approve({ name: text(['确认付款', 'Confirm the payment']) }), sendBack(), veto()] };

/** Whom the firm pays how much, and where. */
const PAID = {
  subject: {
    key: 'payoutId',
    collection: 'paymentApply_Info',
    amount: 'applyAmount',
    immaterial: ['remark'],
  },
} as const;

export const definitions = [
  approval({
    ...PAID,
    key: 'marginReturn',
    name: ['保证金退还流程', 'Deposit refund'],
    unit: ['marginReturn', ['退还申请', 'Refund request'], 'receipts/MarginReturn', 'marginRefundRequest'],
    steps: [
      [1, ['退还申请', 'Refund request'], ['Sales'], { next: [{ to: [2, 3] }] }],
      // Whether the contract has ended and whether anything is still owed, checked at the same time.
      [2, ['运营复核', 'Check by operations'], ['OP'], CHECKED],
      [3, ['风险复核', 'Check by risk management'], ['CA'], CHECKED],
      [4, ['财务付款', 'Payment'], ['Finance'], PAYMENT],
    ],
    onEnd: settleDepositRefund,
  }),
  approval({
    ...PAID,
    key: 'paymentOtherRefund',
    name: ['其他退款流程', 'Other refund'],
    unit: ['otherRefund', ['退款申请', 'Refund request'], 'receipts/OtherRefund', 'otherRefundRequest'],
    steps: [
      [1, ['退款申请', 'Refund request'], ['Finance']],
      [4, ['运营复核', 'Check by operations'], ['OPTL']],
      [7, ['财务总监审批', 'Approval by the CFO'], ['CFO']],
    ],
  }),
  approval({
    ...PAID,
    key: 'LawFeePaymentApply',
    name: ['法律付款流程', 'Law fee payment'],
    unit: ['lawFee', ['付款申请', 'Payment request'], 'receipts/LawFee', 'LawFeePaymentRequest'],
    steps: [
      [1, ['付款申请', 'Payment request'], ['Legal']],
      [2, ['风险总监审批', 'Approval by the CRO'], ['CRO']],
      [3, ['入账信息', 'Posting'], ['Legal'], { operations: [submit(), sendBack()] }],
      [4, ['财务付款', 'Payment'], ['Finance'], PAYMENT],
    ],
  }),
];
