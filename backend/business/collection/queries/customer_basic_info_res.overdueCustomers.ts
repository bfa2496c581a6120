import type { StoredQuery } from '@backend/server/contract';
import { dayOf, overdueCustomers, sheetRowOf } from '../overdueCustomers';

/** The customers who are late, to begin a process for them; the address of the start page may name one. */
export const query: StoredQuery = ({ 'props.refData.custId': custId }, { store, now }) =>
  overdueCustomers(store, dayOf(now()))
    .filter(({ customer }) => !custId || customer.id === custId)
    .map((one) => sheetRowOf(store, one));
