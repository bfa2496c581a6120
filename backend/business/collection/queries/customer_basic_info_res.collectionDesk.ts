import type { StoredQuery } from '@backend/server/contract';
import { collectsFor } from '../collectors';
import { dayOf, overdueCustomers, sheetRowOf } from '../overdueCustomers';

/** Collectors see whom they have to call, everybody else sees all who are late. */
export const query: StoredQuery = (_, { store, user, now }) =>
  overdueCustomers(store, dayOf(now()))
    .filter(({ customer }) => !user.roleCodes.includes('Collector') || collectsFor(store, user, customer))
    .map((one) => sheetRowOf(store, one));
