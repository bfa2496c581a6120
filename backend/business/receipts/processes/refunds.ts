/** Processes on money that leaves the firm. */
import { type Title, text } from '@backend/server/texts';
import {
  approval,
  approve,
  type Station,
  sendBack,
  shown,
  submit,
  type Transition,
  unitOf,
  veto,
} from '@backend/workflow/definition';
import { beginLawFees, demandFees, handInLawFees, handInPostings, settleLawFees } from '../lawFees';
import { remarksOnPayees } from '../newAccounts';
import {
  beginDepositRefund,
  beginOtherPayment,
  beginRefund,
  demandRefundable,
  handInPayment,
  knowsOfPayment,
  settlePayment,
} from '../refunds';

/**
 * Steps 2 and 3 of the deposit refund share this. Both lead to step 4, and neither offers a veto:
 * a checker can submit or send back.
 */
const CHECKED = { operations: [submit(), sendBack()], next: [{ to: 4 }] };
const PAY: Title = ['确认付款', 'Confirm the payment'];
/**
 * For payment steps whose approval sets no id of its own; PAYS is the same with the id submitFPZ.
 */
const PAYMENT = { operations: [approve({ name: text(PAY) }), sendBack(), veto()] };

/** Whom the firm pays how much, and where. */
const PAID = {
  subject: {
    key: 'payoutId',
    collection: 'paymentApply_Info',
    amount: 'deductActualAmountPaid',
    immaterial: ['remark', 'postInstructionList'],
  },
  keeps: { payoutId: null, itemId: null, loanId: null, payer: null },
  demands: demandRefundable,
  onEnd: settlePayment,
} as const;

/** The client marks by these ids of operations who has agreed. */
const AGREES = { operations: [approve({ id: 'submitFPZ' }), sendBack(), veto()] };
/**
 * A check submits under submitSH, while AGREES and PAYS approve under submitFPZ, so the two ids
 * can't be swapped.
 */
const CHECKS = { operations: [submit({ id: 'submitSH' }), sendBack(), veto()] };
const PAYS = { operations: [approve({ id: 'submitFPZ', name: text(PAY) }), sendBack(), veto()] };

/** Risk management agrees while the customer is late, the head of the firm to large amounts. Finance pays. */
function steps(first: readonly string[], acts: Record<'pay' | 'ceo', number>) {
  // Just the string '0' counts as late. A number 0 or a missing value doesn't match, and step 8 is
  // then not asked for.
  const isLate: Transition['when'] = ({ context }) => context.isOverRent === '0';
  // Strictly true: a missing value or the string 'true' doesn't ask for the CEO.
  const isLarge: Transition['when'] = ({ context }) => context.isLargePayment === true;
  // Shared by steps 7 and 8, so a large amount reaches the CEO with or without risk management.
  // The entry without a condition stands last, as the way on for everything else.
  const onwards: Transition[] = [{ to: acts.ceo, when: isLarge }, { to: acts.pay }];
  // The const assertion keeps each step a tuple of four instead of an array of mixed values.
  const step = (act: number, name: Title, roles: readonly string[], more: Partial<Station>) =>
    [act, name, roles, more] as const;
  // The numbers are names of steps, not their order. With { ceo: 9, pay: 5 }, a large payment for
  // a late customer goes from 7 to 8, 9 and 5, and a small one for a customer who isn't late from
  // 7 straight to 5.
  return [
    step(1, ['付款申请', 'Payment request'], first, { onSent: handInPayment }),
    step(4, ['运营复核', 'Check by operations'], ['OPTL'], CHECKS),
    step(7, ['财务总监审批', 'Approval by the CFO'], ['CFO'], {
      ...AGREES,
      next: [{ to: 8, when: isLate }, ...onwards],
    }),
    step(8, ['风险总监审批', 'Approval by the CRO'], ['CRO'], { ...AGREES, next: onwards }),
    step(acts.ceo, ['总经理审批', 'Approval by the CEO'], ['CEO'], { ...AGREES, next: [{ to: acts.pay }] }),
    step(acts.pay, ['财务付款', 'Payment'], ['Finance'], PAYS),
  ] as const;
}

/**
 * Step 3 of the law fee process shows this unit beside the posting, so its key and page repeat
 * those of the process's own unit.
 */
const LAW_FEE = unitOf(['lawFee', ['付款申请', 'Payment request'], 'receipts/LawFee']);
/**
 * The page named here is also the key under pages in the law fee subject, which ties it to
 * LawFeePosting: rename both together.
 */
const POSTING = unitOf(['lawFeePosting', ['入账信息', 'Posting'], 'receipts/LawFeePosting']);

/**
 * PAID is spread first so that a process can replace parts of it. Law fees do so with subject,
 * keeps, demands and onEnd, and spread the shared subject and keeps again to add to them; with
 * PAID last, those additions would be lost.
 */
export const definitions = [
  approval({
    ...PAID,
    key: 'marginReturn',
    name: ['保证金退还流程', 'Deposit refund'],
    unit: ['marginReturn', ['退还申请', 'Refund request'], 'receipts/MarginReturn', 'marginRefundRequest'],
    steps: [
      [1, ['退还申请', 'Refund request'], ['Sales'], { next: [{ to: [2, 3] }], onSent: handInPayment }],
      // Whether the contract has ended and whether anything is still owed, checked at the same time.
      [2, ['运营复核', 'Check by operations'], ['OP'], CHECKED],
      [3, ['风险复核', 'Check by risk management'], ['CA'], CHECKED],
      [4, ['财务付款', 'Payment'], ['Finance'], PAYMENT],
    ],
    onStart: beginDepositRefund,
    remarks: remarksOnPayees,
  }),
  approval({
    ...PAID,
    key: 'paymentOtherRefund',
    name: ['其他退款流程', 'Other refund'],
    unit: ['otherRefund', ['退款申请', 'Refund request'], 'receipts/OtherRefund', 'otherRefundRequest'],
    steps: steps(['Finance'], { ceo: 9, pay: 5 }),
    onStart: beginRefund,
    remarks: remarksOnPayees,
    knows: knowsOfPayment,
  }),
  approval({
    ...PAID,
    key: 'paymentOtherProcess',
    name: ['其他付款流程', 'Other payment'],
    unit: ['otherPayment', ['付款申请', 'Payment request'], 'receipts/OtherPayment', 'OtherPaymentRequest'],
    steps: steps(['Sales', 'OP', 'Legal', 'Finance'], { ceo: 10, pay: 6 }),
    onStart: beginOtherPayment,
    knows: knowsOfPayment,
  }),
  approval({
    ...PAID,
    key: 'LawFeePaymentApply',
    name: ['法律付款流程', 'Law fee payment'],
    unit: ['lawFee', ['付款申请', 'Payment request'], 'receipts/LawFee', 'LawFeePaymentRequest'],
    subject: { ...PAID.subject, pages: { 'receipts/LawFeePosting': 'LawFeePosting' } },
    steps: [
      [1, ['付款申请', 'Payment request'], ['Legal'], { onSent: handInLawFees }],
      [2, ['风险总监审批', 'Approval by the CRO'], ['CRO']],
      // What was approved stays: only how it is entered in the books is still open.
      [
        3,
        ['入账信息', 'Posting'],
        ['Legal'],
        { units: [shown(LAW_FEE), POSTING], operations: [submit(), sendBack()], onSent: handInPostings },
      ],
      [4, ['财务付款', 'Payment'], ['Finance'], PAYMENT],
    ],
    keeps: { ...PAID.keeps, lawFeeUniqueId: null },
    onStart: beginLawFees,
    demands: demandFees,
    onEnd: settleLawFees,
  }),
];
