/*
 * Works out the last serial of receipts and of invoices by counting the example bills that carry
 * such a number.
 */
import { exampleBills } from './bill_info';

export const examples = (today: Date) => {
  const bills = exampleBills(today).map(([, bill]) => bill);
  return [
    { moduleCode: 'receipt', last: bills.filter(({ receiptNo }) => receiptNo).length },
    { moduleCode: 'invoice', last: bills.filter(({ invoiceNo }) => invoiceNo).length },
  ];
};
