import type { StoredQuery } from '@backend/server/contract';
import { findBill } from '../bills';
import { dayAt, dueRows } from '../rows';

/** For what a bill can be that was entered by hand: what its receiver owes, gets this kind of bill and isn't billed yet. */
export const query: StoredQuery = ({ billId }, call) => {
  const bill = findBill(call.store, billId)?.content.formData;
  if (!bill) return [];
  const { customerId, makeInvoiceType } = bill;
  return dueRows(call.store, dayAt(call)).filter(
    (due) =>
      due.customerId === customerId && due.makeInvoiceType === makeInvoiceType && due.UnInvoiceMoneyBillApply > 0,
  );
};
