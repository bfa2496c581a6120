import dayjs from 'dayjs';
import { orderBy } from 'lodash-es';
import type { StoredQuery } from '../../contract';
import { loanRowsOn } from '../../rents/loanRows';

/** What is left of each loan: those that are late come first. */
export const query: StoredQuery = (_, { store, now }) =>
  orderBy(loanRowsOn(store, dayjs(now()).format('YYYY-MM-DD')), ['overdueDays', 'loanNum'], ['desc', 'asc']);
