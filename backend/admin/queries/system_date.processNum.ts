import type { StoredQuery } from '@backend/server/contract';
import { timeText } from '@backend/store/store';

/** The business date. */
export const query: StoredQuery = (_, { now }) => [{ currentDate: timeText(now()).slice(0, 10) }];
