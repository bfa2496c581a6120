import type { StoredQuery } from '@backend/server/contract';
import { totalLimitOf } from '../limitTotals';

/** What a customer will have been granted by an application, or stands in for. */
export const query: StoredQuery = ({ custId, applyId }, { store }) =>
  store.find('customer_basic_info', String(custId ?? ''))
    ? [{ custId, totalAmount: totalLimitOf(store, [String(custId)], String(applyId ?? '')) }]
    : [];
