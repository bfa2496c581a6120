/*
 * Opens a bill read-only in one of two forms. The customer's record is looked up first, because
 * the invoice form gets the whole record and the receipt form its billType; makeInvoiceType then
 * picks the form. A row without a customerId skips that lookup and still opens.
 */
import { COMPANY } from '@/business/customers';
import { released, strict } from '@/core/documents';
import { openForm } from '@/forms/openForm';
import type { ListRow } from '@/lists/contract';
import { BILL_KIND, type Bill } from './records';

/** A bill as it is stored now, to be read. */
export async function openDetails(row: ListRow & Bill) {
  const { invoiceNo, receiptNo, ticketNum, remark, makeInvoiceType, customerId } = row;
  const place = { ...released(COMPANY), serviceName: 'contract' };
  const custBasicInfo = customerId ? await strict.getDocumentById({ ...place, id: customerId }) : undefined;
  const common = { service: 'contract', id: row.id, readonly: true };
  // Whatever isn't a receipt opens as an invoice, a bill without a type included.
  if (makeInvoiceType !== BILL_KIND.receipt) {
    const refData = { record: row, custBasicInfo, invoiceNo, ticketNum, remark };
    return openForm({
      ...common,
      code: 'InvoiceApply',
      title: ['发票明细', 'The invoice details'],
      props: { refData },
    });
  }
  const billType = custBasicInfo?.content.formData.billType ?? '';
  const props = { appendData: { record: row, receiptNo, billType }, refData: { billType } };
  return openForm({ ...common, code: 'ReceiptApply', title: ['收据明细', 'The receipt details'], props });
}
