import type { StoredQuery } from '@backend/server/contract';
import { groupBy } from 'lodash-es';
import { sumOf } from '@/core/money';
import { dayOf, overdueCustomers, sheetRowOf } from '../overdueCustomers';

/** Each of their rents that is late. */
export const query: StoredQuery = (_, { store, now }) =>
  overdueCustomers(store, dayOf(now())).flatMap((one) => {
    const customer = sheetRowOf(store, one);
    // What was paid of a rent, and what is left of it, cost something each.
    return Object.entries(groupBy(one.terms, 'id')).map(([id, parts]) => ({
      ...customer,
      ...{ id, uniqueId: id },
      contractCode: parts[0]?.contractCode,
      term: parts[0]?.term,
      planCollectDate: parts[0]?.planCollectDate,
      maxArrear: Math.max(...parts.map(({ overdueDays }) => overdueDays)),
      overdueAmount: sumOf(parts, 'overduePayment'),
      unpaidLPCSum: sumOf(parts, 'upaidOverdueInterest'),
    }));
  });
