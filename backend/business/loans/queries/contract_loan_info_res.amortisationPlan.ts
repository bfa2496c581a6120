/*
 * Joins the rent rows of the released loans into one flat list. Today is worked out once, so the
 * loans are measured against the same day.
 */
import { LOANS } from '@backend/business/schedules/storedSchedules';
import type { StoredQuery } from '@backend/server/contract';
import { releasedOf } from '@backend/store/versions';
import dayjs from 'dayjs';
import { rentRowsOf } from '../rentRows';

/** How all loans are paid back, term by term. */
export const query: StoredQuery = (_, { store, now }) => {
  const today = dayjs(now()).format('YYYY-MM-DD');
  return store.all(releasedOf(LOANS)).flatMap((loan) => rentRowsOf(store, loan, today));
};
