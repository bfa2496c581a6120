import { LOANS } from '@backend/business/schedules/storedSchedules';
import type { StoredQuery } from '@backend/server/contract';
import { releasedOf } from '@backend/store/versions';
import { rentRowsOf } from '../rentRows';

/** How all loans are paid back, term by term. */
export const query: StoredQuery = (_, { store }) =>
  store.all(releasedOf(LOANS)).flatMap((loan) => rentRowsOf(store, loan));
