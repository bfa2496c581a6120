import type { StoredQuery } from '@backend/server/contract';
import type { Due } from '@/business/invoices/records';
import { appliedFor } from '../bills';

const listOf = (value: unknown) => [value].flat().map(String);

/** How much of amounts due was applied for: of one, or of several in the order of their kinds. */
export const query: StoredQuery = ({ debtId, paymentType }, { store }) => {
  const kinds = listOf(paymentType) as Due['paymentType'][];
  return listOf(debtId).map((id, at) => {
    const due = { debtId: id, paymentType: kinds[at] ?? kinds[0] ?? '01' };
    return { ...due, invoiceMoneyBillApply: appliedFor(store, due) };
  });
};
