import { billRows } from '@backend/business/invoices/rows';
import type { StoredQuery } from '@backend/server/contract';
import { canBe } from '@/business/invoices/records';
import { addAmounts, multiply, roundTo, subtractAmounts } from '@/core/money';

/** Bills that can be sent: issued ones, of the shipment's customer if it has one, but for those in the envelope. */
export const query: StoredQuery = (values, { store }) => {
  const given = (name: string) => values[`props.refData.${name}`];
  const taken = new Set([given('ticketUniqueId')].flat());
  return billRows(store)
    .filter((bill) => bill.ticketNum && canBe(bill, 'download') && !taken.has(bill.id))
    .filter(({ customerId }) => !given('ticketCustId') || customerId === given('ticketCustId'))
    .map((bill) => {
      const { applyInvoiceMoney = 0, taxRate = 0 } = bill;
      const excludingTaxAmount = roundTo(multiply(applyInvoiceMoney, 100) / addAmounts(100, taxRate));
      return {
        ...bill,
        invoiceDate: bill.billDate,
        excludingTaxAmount,
        vatActual: subtractAmounts(applyInvoiceMoney, excludingTaxAmount),
      };
    });
};
