import type { StoredQuery } from '@backend/server/contract';
import { dayOf, overdueCustomers, sheetRowOf } from '../overdueCustomers';

/** Each of their rents that is late. */
export const query: StoredQuery = (_, { store, now }) =>
  overdueCustomers(store, dayOf(now())).flatMap((one) => {
    const customer = sheetRowOf(store, one);
    return one.terms.map((term, at) => ({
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
