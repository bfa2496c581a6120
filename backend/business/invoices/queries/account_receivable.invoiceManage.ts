import type { StoredQuery } from '@backend/server/contract';
import { orderBy } from 'lodash-es';
import { dayAt, dueRows } from '../rows';

/** What there is to bill, by its days. */
export const query: StoredQuery = (_, call) => orderBy(dueRows(call.store, dayAt(call)), 'planCollectDate');
