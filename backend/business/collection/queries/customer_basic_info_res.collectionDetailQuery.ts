/*
 * Puts two groups of customers into one list, the longest arrears first. Those who are late now
 * come from overdueCustomers; the others are found through the ids in the collection records. The
 * others get zero figures in the same shape, so that rowOf can turn both into rows.
 */
import type { StoredQuery } from '@backend/server/contract';
import { orderBy } from 'lodash-es';
import { dayOf, overdueCustomers, overdueOf, recordsOf, rowOf } from '../overdueCustomers';

/** The customers who are late, and those who were once and of whom there are records. */
export const query: StoredQuery = (_, { store, now }) => {
  const date = dayOf(now());
  const late = overdueCustomers(store, date);
  const known = new Set(late.map(({ customer }) => customer.id));
  const noted = new Set(store.all('collection_detail').map(({ content }) => String(content.formData.uniqueId)));
  const others = [...noted].flatMap((id) => {
    const customer = known.has(id) ? undefined : store.find('customer_basic_info_res', id);
    // An id without a customer drops out here.
    return customer && recordsOf(store, id).length && !overdueOf(store, id, date)
      ? { customer, terms: [], overdueAmount: 0, unpaidLPCSum: 0, maxArrear: 0 }
      : [];
  });
  const rows = [...late, ...others].map((one) => rowOf(store, one));
  return orderBy(
    rows.map(({ bPNo, ...row }) => ({ ...row, custId: bPNo })),
    'maxArrear',
    'desc',
  );
};
