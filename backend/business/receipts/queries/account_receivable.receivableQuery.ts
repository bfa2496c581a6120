import type { StoredQuery } from '@backend/server/contract';
import dayjs from 'dayjs';
import { orderBy } from 'lodash-es';
import { isRent } from '@/business/schedules/records';
import { duesOn } from '../dues';

/** The rents of all loans by their days; those that were paid come last. */
export const query: StoredQuery = (_, { store, now }) =>
  orderBy(duesOn(store, dayjs(now()).format('YYYY-MM-DD')).filter(isRent), [
    ({ openAmount }) => openAmount <= 0,
    'planCollectDate',
  ]);
