import type { StoredQuery } from '@backend/server/contract';
import dayjs from 'dayjs';
import { groupBy, orderBy } from 'lodash-es';
import { ROW } from '@/business/schedules/records';
import { sumOf } from '@/core/money';
import { customersByDebit } from '../directDebit';
import { duesOn } from '../dues';
import { isClaim, itemsIn } from '../items';

/** Charges and deposits have no number. */
const kindOf = (term: number) => {
  if (term > 0) return { term, kind: 'rent' };
  return { term: undefined, kind: term === ROW.deposit ? 'deposit' : 'charge' };
};

/** What is owed, with what receipts are claimed for it. */
export const query: StoredQuery = (_, { store, now }) => {
  const claims = groupBy(itemsIn(store).filter(isClaim), 'debtId');
  const byDebit = customersByDebit(store);
  const rows = duesOn(store, dayjs(now()).format('YYYY-MM-DD')).map((due) => ({
    ...due,
    id: due.uniqueId,
    ...kindOf(due.term),
    claimedAmount: sumOf(claims[due.uniqueId], 'thisCollectAmount'),
    isDirectDebit: byDebit.has(String(due.custId ?? '')) ? '1' : '0',
    directDebit: store.find('receivable_service_info', due.uniqueId)?.content.formData,
  }));
  return orderBy(rows, 'planCollectDate');
};
