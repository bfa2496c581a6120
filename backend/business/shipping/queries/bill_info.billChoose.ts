import { taxIn } from '@backend/business/invoices/billable';
import { billRows } from '@backend/business/invoices/rows';
import type { StoredQuery } from '@backend/server/contract';
import { canBe } from '@/business/invoices/records';
import { subtractAmounts } from '@/core/money';

/** Bills that can be sent: issued ones, of the shipment's customer if it has one, but for those in the envelope. */
export const query: StoredQuery = (values, { store }) => {
  const given = (name: string) => values[`props.refData.${name}`];
  const taken = new Set([given('ticketUniqueId')].flat());
  return billRows(store)
    .filter((bill) => bill.ticketNum && canBe(bill, 'download') && !taken.has(bill.id))
    .filter(({ customerId }) => !given('ticketCustId') || customerId === given('ticketCustId'))
    .map((bill) => {
      const { applyInvoiceMoney, taxRate, billDate: invoiceDate } = bill;
      // Of an invoice that was written elsewhere the rate may not be known yet.
      if (taxRate === undefined) return { ...bill, invoiceDate };
      const vatActual = taxIn(applyInvoiceMoney, taxRate);
      return { ...bill, invoiceDate, excludingTaxAmount: subtractAmounts(applyInvoiceMoney, vatActual), vatActual };
    });
};
