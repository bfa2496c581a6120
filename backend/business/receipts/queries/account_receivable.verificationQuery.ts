import type { StoredQuery } from '@backend/server/contract';
import { whenRead } from '@backend/store/finding';
import dayjs from 'dayjs';
import { orderBy } from 'lodash-es';
import { ROW } from '@/business/schedules/records';
import { sumOf } from '@/core/money';
import { paysByDebit } from '../directDebit';
import { duesOn } from '../dues';
import { isClaim, itemsOn } from '../items';

/** Charges and deposits have no number. */
const kindOf = (term: number) => {
  if (term > 0) return { term, kind: 'rent' };
  return { term: undefined, kind: term === ROW.deposit ? 'deposit' : 'charge' };
};

/** What is owed, with what receipts are claimed for it. */
export const query: StoredQuery = (_, { store, now }) =>
  orderBy(
    duesOn(store, dayjs(now()).format('YYYY-MM-DD')).map((due) =>
      whenRead(
        { ...due, id: due.uniqueId, ...kindOf(due.term) },
        ['claimedAmount', 'isDirectDebit', 'directDebit'],
        () => ({
          claimedAmount: sumOf(itemsOn(store, due.uniqueId).filter(isClaim), 'thisCollectAmount'),
          isDirectDebit: paysByDebit(store, String(due.custId ?? '')) ? '1' : '0',
          directDebit: store.find('receivable_service_info', due.uniqueId)?.content.formData,
        }),
      ),
    ),
    'planCollectDate',
  );
