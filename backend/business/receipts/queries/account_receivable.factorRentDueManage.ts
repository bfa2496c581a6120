import type { StoredQuery } from '@backend/server/contract';
import dayjs from 'dayjs';
import { orderBy } from 'lodash-es';
import { isRent } from '@/business/schedules/records';
import { duesOn } from '../dues';

/** What customers of factoring still have to pay, the earliest first. */
export const query: StoredQuery = (_, { store, now }) => {
  const dues = duesOn(store, dayjs(now()).format('YYYY-MM-DD')).filter((due) => isRent(due) && due.openAmount > 0);
  return orderBy(
    // Lessees of manufacturers have no contract of their own that would tell a kind.
    dues.filter(({ businessType }) => businessType && businessType !== 'lease'),
    'planCollectDate',
  );
};
