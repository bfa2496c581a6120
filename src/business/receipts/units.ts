import { filledThenShown } from '@/workflow/unitPage';

const payment = { service: 'contract', document: 'payoutId', from: { custId: 'custId', payee: 'custName' } };

export const units = [
  ...filledThenShown('receipts/MarginReturn', {
    ...payment,
    form: 'marginRefundRequest',
    from: { ...payment.from, contractId: 'contractId', activationId: 'loanId', amount: 'marginRemain' },
  }),
  ...filledThenShown('receipts/OtherRefund', {
    ...payment,
    form: 'otherRefundRequest',
    from: { ...payment.from, itemId: 'itemId', amount: 'deductActualAmountPaid' },
  }),
  ...filledThenShown('receipts/LawFee', { ...payment, form: 'LawFeePaymentRequest' }),
];
