/*
 * Builds one list of rent terms across the loans whose customer the user may change, ordered by
 * how near each term is to the next one owed.
 */
import { LOANS } from '@backend/business/schedules/storedSchedules';
import type { StoredQuery } from '@backend/server/contract';
import { mayChangeCustomer } from '@backend/server/customerRights';
import { releasedOf } from '@backend/store/versions';
import dayjs from 'dayjs';
import { orderBy } from 'lodash-es';
import { isOwed, RENT_TYPE } from '@/business/schedules/records';
import { rentRowsOf } from '../rentRows';

/** The terms of the loans that the user looks after: first the next one of each, with which it can end. */
export const query: StoredQuery = (_, { user, now, internals: { store } }) => {
  const today = dayjs(now()).format('YYYY-MM-DD');
  const rows = store
    .all(releasedOf(LOANS))
    .filter(({ content }) => mayChangeCustomer(String(content.formData.custId), user, store))
    .flatMap((loan) => {
      const rents = rentRowsOf(store, loan, today).filter(({ rentType }) => rentType !== RENT_TYPE.preRent);
      // A loan on which no term is owed leaves the list. If the third term is the next, the terms
      // get ahead as -2, -1, 0, 1 and so on.
      const next = rents.findIndex(isOwed);
      return next < 0 ? [] : rents.map((rent, at) => ({ ...rent, ahead: at - next }));
    });
  // Upcoming terms come first as 0, 1, 2, then earlier ones as -1, -2; payDate orders equal places
  // across loans.
  return orderBy(rows, [({ ahead }) => ahead < 0, ({ ahead }) => Math.abs(ahead), 'payDate']);
};
