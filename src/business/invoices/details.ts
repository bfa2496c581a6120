import { openForm } from '@/forms/openForm';
import type { ListRow } from '@/lists/contract';
import { BILL_KIND } from './records';

/** A bill as it is stored now, to be read. */
export function openDetails({ id, makeInvoiceType }: ListRow) {
  const isReceipt = makeInvoiceType === BILL_KIND.receipt;
  return openForm({
    code: isReceipt ? 'ReceiptApply' : 'InvoiceApply',
    service: 'contract',
    title: isReceipt ? ['收据明细', 'The receipt details'] : ['发票明细', 'The invoice details'],
    id,
    readonly: true,
  });
}
