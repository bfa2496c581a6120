import { filledThenShown, type UnitPage } from '@/workflow/unitPage';

declare module '@/workflow/context' {
  interface ProcessContext {
    payoutId?: string;
    itemId?: string;
    marginRemain?: number | string;
    deductActualAmountPaid?: number | string;
  }
}

const payment = { service: 'contract', document: 'payoutId', from: { custId: 'custId', payee: 'custName' } } as const;

export const units: UnitPage[] = [
  { key: 'receipts/ReceivableInvoices', page: () => import('./pages/ReceivableInvoiceUnit') },
  ...filledThenShown('receipts/MarginReturn', {
    ...payment,
    form: 'marginRefundRequest',
    from: { ...payment.from, contractId: 'contractId', activationId: 'loanId', applyAmount: 'marginRemain' },
  }),
  ...filledThenShown('receipts/OtherRefund', {
    ...payment,
    form: 'otherRefundRequest',
    from: { ...payment.from, itemId: 'itemId', applyAmount: 'deductActualAmountPaid' },
  }),
  ...filledThenShown('receipts/LawFee', { ...payment, form: 'LawFeePaymentRequest' }),
];
