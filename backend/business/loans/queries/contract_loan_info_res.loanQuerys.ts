import type { StoredQuery } from '@backend/server/contract';
import dayjs from 'dayjs';
import { orderBy } from 'lodash-es';
import { loanRowsOn } from '../loanRows';

/** What is left of each loan: those that are late come first. */
export const query: StoredQuery = (_, { store, now }) =>
  orderBy(loanRowsOn(store, dayjs(now()).format('YYYY-MM-DD')), ['overdueDays', 'loanNum'], ['desc', 'asc']);
