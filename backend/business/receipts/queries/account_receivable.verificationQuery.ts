/*
 * Joins three sources by the id of an amount due: the dues of each loan, the claims that receipts
 * make on them, and the debit records. toVerify prepares a loan's rows without claims or debits,
 * and the query then adds these where there are some and sorts the rows of all loans together.
 */
import type { StoredQuery } from '@backend/server/contract';
import { oncePerDocument, orderByShared } from '@backend/store/finding';
import dayjs from 'dayjs';
import { groupBy } from 'lodash-es';
import { sumOf } from '@/core/money';
import { customersByDebit } from '../directDebit';
import { duesByLoan } from '../dues';
import { isClaim, itemsIn } from '../items';

export const toVerify = oncePerDocument(
  (dues: ReturnType<typeof duesByLoan>[number], customers: ReturnType<typeof customersByDebit>) =>
    dues.map((due) => ({
      ...due,
      id: due.uniqueId,
      // Charges and deposits have no number.
      term: due.term > 0 ? due.term : undefined,
      claimedAmount: 0,
      isDirectDebit: customers.has(String(due.custId ?? '')) ? '1' : '0',
      directDebit: undefined,
    })),
);

/** What is owed, with what receipts are claimed for it. */
export const query: StoredQuery = (_, { store, now }) => {
  // Several claims can name the same debtId: two of 300 and 200 give its row a claimedAmount of
  // 500.
  const claims = new Map(Object.entries(groupBy(itemsIn(store).filter(isClaim), 'debtId')));
  const debits = new Map(store.all('receivable_service_info').map(({ id, content }) => [id, content.formData]));
  const customers = customersByDebit(store);
  const rows = duesByLoan(store, dayjs(now()).format('YYYY-MM-DD'))
    .flatMap((dues) => toVerify(dues, customers))
    .map((row) => {
      const [claimed, directDebit] = [claims.get(row.id), debits.get(row.id)];
      // The row is copied, not changed, so that what toVerify returned keeps its claimedAmount of
      // 0.
      return claimed || directDebit ? { ...row, claimedAmount: sumOf(claimed, 'thisCollectAmount'), directDebit } : row;
    });
  return orderByShared(rows, 'planCollectDate');
};
