/*
 * Sums up the rents due in a chosen year as twelve monthly rows. Dues are worked out as of today,
 * reduced to rents, grouped by month and then looked up month by month, so rents of other years
 * drop out.
 */
import { duesOn } from '@backend/business/receipts/dues';
import { unprocessable } from '@backend/server/calls';
import type { StoredQuery } from '@backend/server/contract';
import dayjs from 'dayjs';
import { groupBy } from 'lodash-es';
import { isRent } from '@/business/schedules/records';
import { sumOf } from '@/core/money';

/** The rents of a year by the months in which they fall due, and what has come of them until today. */
export const query: StoredQuery = ({ 'queryFormData.queryYear': asked }, { store, now }) => {
  const year = String(asked ?? '');
  // A missing year has become an empty text by now and fails here too.
  if (!/^\d{4}$/.test(year)) throw unprocessable('请选择年度 / Please choose a year');
  const rents = duesOn(store, dayjs(now()).format('YYYY-MM-DD')).filter(isRent);
  // The first seven characters of a due date are its month, in the same form as the keys built
  // below, such as 2024-03.
  const months = groupBy(rents, ({ planCollectDate }) => planCollectDate.slice(0, 7));
  // Counts from 0 to 11, so the first row is "2024-01". A month without rents still gets its row,
  // with 0 terms.
  return Array.from({ length: 12 }, (_, at) => `${year}-${String(at + 1).padStart(2, '0')}`).map((month) => {
    const due = months[month] ?? [];
    return {
      id: month,
      uniqueId: month,
      month,
      terms: due.length,
      planCollectAmount: sumOf(due, 'planCollectAmount'),
      principal: sumOf(due, 'principal'),
      interest: sumOf(due, 'interest'),
      collectedAmount: sumOf(due, 'collectedAmount'),
      openAmount: sumOf(due, 'openAmount'),
      overdueAmount: sumOf(
        due.filter(({ overdueDays }) => overdueDays > 0),
        'openAmount',
      ),
    };
  });
};
