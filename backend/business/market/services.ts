/** The plans of the sales, as a calendar shows them. */
import { isDay, unprocessable, value } from '@backend/server/calls';
import type { Call, Routes, Stored } from '@backend/server/contract';
import { englishNameOf } from '@backend/server/customers';
import { withFields } from '@backend/store/versions';
import dayjs from 'dayjs';
import { lastDayOf, type MarketPlan, type PlanMark } from '@/business/market/records';

export const callers = 'staff';

export const routes: Routes = {
  /** What stands on each day of the month in which the date lies. */
  'POST /api/customer/marketPlan/getCount': (call) => {
    // Year and month: '2024-03-15' gives '2024-03', which the days below are matched against as a
    // prefix.
    const month = dateIn(call).slice(0, 7);
    const marks: Record<string, PlanMark[]> = {};
    // The plans come sorted by their start time, so the marks of each day end up in that order
    // too.
    for (const { id, plan } of plansIn(call)) {
      const { custName, custEnName, syncFlag } = plan;
      for (const day of daysOf(plan)) {
        if (day.startsWith(month))
          marks[day] = [...(marks[day] ?? []), { id, custName, custEnName, syncFlag, lastDay: lastDayOf(plan) }];
      }
    }
    return marks;
  },
  'POST /api/customer/marketPlan/getInfoList': (call) => {
    const date = dateIn(call);
    // A plan that covers several days is found on each of them, not just on its first.
    return plansIn(call).flatMap(({ plan, document }) => (daysOf(plan).includes(date) ? document : []));
  },
};

/** Those of one colleague, in the order of the day. */
function plansIn(call: Call): { id: string; plan: MarketPlan; document: Stored }[] {
  const author = value(call, 'createdUserId');
  // A plan without a start time counts as '' and so comes before those that have one.
  const startOf = ({ timeRange }: MarketPlan) => timeRange?.startTime ?? '';
  return call.store
    .all('market_plan_info')
    .filter(({ createdUserId }) => createdUserId === author)
    .map((stored) => {
      const custEnName = englishNameOf(call.store, stored.content.formData.customerId);
      const document = custEnName ? withFields(stored, { custEnName }) : stored;
      return { id: stored.id, plan: document.content.formData as unknown as MarketPlan, document };
    })
    .sort((one, other) => startOf(one.plan).localeCompare(startOf(other.plan)));
}

/** Nobody plans for longer than a year. */
const MOST = 366;

/**
 * Lists the days from `plan.date` up to and including the last one. Days compare as text, which
 * suits YYYY-MM-DD: 2024-02-28 to 2024-03-01 gives three days. An invalid date, or a last day
 * before the first, gives an empty list; a longer plan is cut off after `MOST` days.
 */
function daysOf(plan: MarketPlan): string[] {
  const last = lastDayOf(plan);
  const days: string[] = [];
  for (let day = plan.date; isDay(day) && day <= last && days.length < MOST; ) {
    days.push(day);
    day = dayjs(day).add(1, 'day').format('YYYY-MM-DD');
  }
  return days;
}

/**
 * Both routes call this first, so a bad date ends the call before any plan is read.
 */
function dateIn(call: Call): string {
  const date = value(call, 'date');
  if (isDay(date)) return date;
  throw unprocessable('日期无效 / This is no date');
}
