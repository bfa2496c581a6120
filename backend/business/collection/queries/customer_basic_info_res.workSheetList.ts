import type { StoredQuery } from '@backend/server/contract';
import { dayOf, overdueCustomers, sheetRowOf } from '../overdueCustomers';

/** Each of their rents that is late. */
export const query: StoredQuery = (_, { store, now }) =>
  overdueCustomers(store, dayOf(now())).flatMap((one) => {
    const customer = sheetRowOf(store, one);
    // What was paid on its day is a line of its own, on which nothing is owed.
    const late = one.terms.filter((term) => term.overduePayment > 0 || term.upaidOverdueInterest > 0);
    return late.map((term, at) => ({
      ...customer,
      id: `${customer.id} ${at}`,
      uniqueId: `${customer.id} ${at}`,
      contractCode: term.contractCode,
      term: term.term,
      planCollectDate: term.planCollectDate,
      maxArrear: term.overdueDays,
      overdueAmount: term.overduePayment,
      unpaidLPCSum: term.upaidOverdueInterest,
    }));
  });
