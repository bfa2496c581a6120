import type { StoredQuery } from '@backend/server/contract';
import { orderByShared } from '@backend/store/finding';
import dayjs from 'dayjs';
import { partition } from 'lodash-es';
import { isRent } from '@/business/schedules/records';
import { duesOn } from '../dues';

/** The rents of all loans by their days; those that were paid come last. */
export const query: StoredQuery = (_, { store, now }) =>
  partition(
    duesOn(store, dayjs(now()).format('YYYY-MM-DD')).filter(isRent),
    ({ openAmount }) => openAmount > 0,
  ).flatMap((rents) => orderByShared(rents, 'planCollectDate'));
