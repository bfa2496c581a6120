import dayjs from 'dayjs';
import { orderBy } from 'lodash-es';
import { isRent } from '@/business/pricing/schedules';
import type { StoredQuery } from '../../contract';
import { duesOn } from '../../rents/dues';

/** The rents of all loans by their days. */
export const query: StoredQuery = (_, { store, now }) =>
  orderBy(duesOn(store, dayjs(now()).format('YYYY-MM-DD')).filter(isRent), 'planCollectDate');
