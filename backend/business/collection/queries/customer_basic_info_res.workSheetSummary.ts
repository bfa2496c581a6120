import type { StoredQuery } from '@backend/server/contract';
import { dayOf, overdueCustomers, sheetRowOf } from '../overdueCustomers';

/** The customers who are late. */
export const query: StoredQuery = (_, { store, now }) =>
  overdueCustomers(store, dayOf(now())).map((one) => sheetRowOf(store, one));
