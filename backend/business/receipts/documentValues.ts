/** What a customer is told of a term that falls due. */
import type { Documents, Facts } from '@backend/office/documents';
import { type Debt, openOf } from '@/business/receipts/receivables';
import { formatAmount } from '@/core/money';

/** The request names the term and its day; the amounts are those on record. */
function dueIn({ record, call, asked }: Facts): Debt | undefined {
  const debts = (call.store.find('account_receivable', String(record.id))?.content.debt ?? []) as Debt[];
  return debts.find((one) => one.term === Number(asked.term) && one.planCollectDate === asked.planCollectDate);
}

export const documents: Documents = {
  collectionNotification: {
    dueTerm: (facts) => dueIn(facts)?.term,
    dueDate: (facts) => dueIn(facts)?.planCollectDate,
    duePlanned: (facts) => formatAmount(dueIn(facts)?.planCollectAmount),
    dueCollected: (facts) => formatAmount(dueIn(facts)?.collectedAmount),
    dueOpen(facts) {
      const due = dueIn(facts);
      return due && formatAmount(openOf(due));
    },
  },
};
