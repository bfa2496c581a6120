import type { StoredQuery } from '../../contract';
import { totalLimitOf } from '../../limitTotals';

/** What a customer has been granted, or stands in for. */
export const query: StoredQuery = ({ custId }, { store }) =>
  store.find('customer_basic_info', String(custId ?? ''))
    ? [{ custId, totalAmount: totalLimitOf(store, [String(custId)]) }]
    : [];
