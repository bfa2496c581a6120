import type { StoredQuery } from '@backend/server/contract';
import { orderBy } from 'lodash-es';
import { dayOf, overdueCustomers, sheetRowOf } from '../overdueCustomers';

/** Of whom collectors want to hear again, and when. A later contact takes the place of what was planned before. */
export const query: StoredQuery = (_, { store, now }) =>
  orderBy(
    overdueCustomers(store, dayOf(now()))
      .map((one) => sheetRowOf(store, one))
      .filter(({ nextTraceDate }) => nextTraceDate),
    'nextTraceDate',
  );
