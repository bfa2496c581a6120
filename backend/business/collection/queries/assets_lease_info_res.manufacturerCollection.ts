/*
 * Passes today, by the call's clock, to `lateLessees` and returns its answer.
 */
import type { StoredQuery } from '@backend/server/contract';
import { lateLessees } from '../lateLessees';
import { dayOf } from '../overdueCustomers';

export const query: StoredQuery = (_, { store, now }) => lateLessees(store, dayOf(now()));
