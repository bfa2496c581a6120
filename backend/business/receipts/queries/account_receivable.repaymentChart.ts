import type { Stage, StoredQuery } from '@backend/server/contract';
import { runPipeline } from '@backend/store/pipelines';
import dayjs from 'dayjs';
import { groupBy } from 'lodash-es';
import { isRent } from '@/business/schedules/records';
import { sumOf } from '@/core/money';
import { duesOn } from '../dues';

/** What of each month's rents came in, is late, and isn't due yet; of those for which the list is searched. */
export const query: StoredQuery = ({ whereCondition }, { store, now }) => {
  const dues = duesOn(store, dayjs(now()).format('YYYY-MM-DD')).filter(isRent);
  const found = whereCondition ? (runPipeline(dues, [whereCondition as Stage], () => []) as typeof dues) : dues;
  const months = Object.entries(groupBy(found, ({ planCollectDate }) => planCollectDate.slice(0, 7)));
  return months.toSorted().map(([month, rows]) => ({
    month,
    collected: sumOf(rows, 'collectedAmount'),
    late: sumOf(rows, ({ overdueDays, openAmount }) => (overdueDays ? openAmount : 0)),
    open: sumOf(rows, ({ overdueDays, openAmount }) => (overdueDays ? 0 : openAmount)),
  }));
};
