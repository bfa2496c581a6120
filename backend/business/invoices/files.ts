/** What the receiver of a bill gets, on paper or by mail: a file that is drawn when somebody first asks for it. */
import { BILL_KIND, type Bill } from '@/business/invoices/records';

export const fileOf = (id: string, { ticketNum, receiptNo, customerId, makeInvoiceType }: Bill) => ({
  name: `${ticketNum}.pdf`,
  typeName: 'pdf',
  ticketNum,
  ...(receiptNo && { receiptNo }),
  custId: customerId,
  drawnFrom: makeInvoiceType === BILL_KIND.receipt ? 'receiptBatchIssue' : 'invoice',
  drawnFor: id,
});
