import type { StoredQuery } from '@backend/server/contract';
import { orderByShared } from '@backend/store/finding';
import { dayAt, dueRows } from '../rows';

/** What there is to bill, by its days. */
export const query: StoredQuery = (_, call) => orderByShared(dueRows(call.store, dayAt(call)), 'planCollectDate');
