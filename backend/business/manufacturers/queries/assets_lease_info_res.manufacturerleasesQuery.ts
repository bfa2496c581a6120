import type { StoredQuery } from '@backend/server/contract';
import dayjs from 'dayjs';
import { orderBy } from 'lodash-es';
import { leasesOfLessees } from './assets_lease_info.compositiveQuery';

/** The things that lessees of manufacturers have, and how their rents stand: the latest first. */
export const query: StoredQuery = (_, { store, now }) =>
  orderBy(leasesOfLessees(store, dayjs(now()).format('YYYY-MM-DD')), 'isOver90', 'desc');
