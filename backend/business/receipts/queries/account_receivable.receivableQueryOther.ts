import type { StoredQuery } from '@backend/server/contract';
import dayjs from 'dayjs';
import { orderBy } from 'lodash-es';
import { isRent } from '@/business/schedules/records';
import { duesOn } from '../dues';

/** Charges and deposits of all loans by their days. */
export const query: StoredQuery = (_, { store, now }) =>
  orderBy(
    duesOn(store, dayjs(now()).format('YYYY-MM-DD')).filter((due) => !isRent(due)),
    'planCollectDate',
  );
