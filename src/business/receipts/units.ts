import { filledThenShown, type UnitPage } from '@/workflow/unitPage';
import { postingFault } from './lawFees';
import { PAYMENT_TYPE } from './payments';
import { otherPaymentChecks, postingLines, preparedRefund, refundChecks } from './refundSteps';
import { instructionsFault } from './refunds';

declare module '@/workflow/context' {
  interface ProcessContext {
    payoutId?: string;
    itemId?: string;
    /** The legal fees that are paid, joined by ",". */
    lawFeeUniqueId?: string;
    /** "0": the customer is late. */
    isOverRent?: string;
    isLargePayment?: boolean;
    marginRemain?: number | string;
    deductActualAmountPaid?: number | string;
  }
}

const payment = { service: 'contract', document: 'payoutId', from: { custId: 'custId' } } as const;
/** Later steps and the check of the day go by these. */
const tells = { deductActualAmountPaid: 'deductActualAmountPaid', paymentDate: 'paymentDate' } as const;

export const units: UnitPage[] = [
  { key: 'receipts/ReceivableInvoices', page: () => import('./pages/ReceivableInvoiceUnit') },
  ...filledThenShown('receipts/MarginReturn', {
    ...payment,
    form: 'marginRefundRequest',
    refData: postingLines(PAYMENT_TYPE.deposit),
    from: { ...payment.from, contractId: 'contractId', activationId: 'loanId', deductActualAmountPaid: 'marginRemain' },
    guard: instructionsFault,
    tells,
  }),
  ...filledThenShown('receipts/OtherRefund', {
    ...payment,
    form: 'otherRefundRequest',
    refData: postingLines(PAYMENT_TYPE.refund),
    from: { itemId: 'itemId', deductActualAmountPaid: 'deductActualAmountPaid' },
    begins: preparedRefund,
    guard: instructionsFault,
    tells,
    checks: refundChecks,
  }),
  ...filledThenShown('receipts/OtherPayment', {
    ...payment,
    form: 'OtherPaymentRequest',
    refData: postingLines(PAYMENT_TYPE.other),
    guard: instructionsFault,
    tells,
    checks: otherPaymentChecks,
  }),
  ...filledThenShown('receipts/LawFee', {
    ...payment,
    form: 'LawFeePaymentRequest',
    from: {},
    guard: instructionsFault,
    tells: {
      ...tells,
      // The request under the names that other processes use for a project.
      projectCommitId: (_, stored) => stored?.commitId,
      projectUniqueId: (_, stored) => stored?.uniqueId,
    },
  }),
  // What was approved stands at the head of the task.
  { ...payment, key: 'receipts/LawFeePosting', form: 'LawFeePosting', from: {}, guard: postingFault, done: 'saved' },
];
