import type { StoredQuery } from '../../contract';
import { timeText } from '../../store';

/** The business date. */
export const query: StoredQuery = (_, { now }) => [{ currentDate: timeText(now()).slice(0, 10) }];
