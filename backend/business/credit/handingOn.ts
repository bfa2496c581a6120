/** Requests and reports bear the day on which they were handed on. */
import type { Store } from '@backend/server/contract';
import { save, withFields } from '@backend/store/versions';
import type { Sent } from '@backend/workflow/definition';
import { itemsOf } from '@backend/workflow/records';
import dayjs from 'dayjs';
import { taskguideConstants } from '@/workflow/constants';
import { LIMITS, ofApplication, REPORTS, REQUESTS, runningFlowsOf, writtenFor } from './limitLife';

/** The station at which the analyst works, in all processes that have requests. */
const ANALYSIS = 3;

const dayText = (day: string | Date): string => dayjs(day).format('MM-DD-YYYY');

/** Customers have limits since the day on which the first was asked for. */
export function dateLimits({ store, user, context: { applyId }, now }: Sent): void {
  const applyDate = dayjs(now).format('YYYY-MM-DD');
  for (const limit of ofApplication(store, LIMITS, applyId)) {
    if (!limit.content.formData.applyDate) save(store, LIMITS, withFields(limit, { applyDate }), user.id);
  }
}

/** On each submit the requests get the day on which the analyst was done with the application, or else this one. */
export function dateRequests({ store, user, context: { applyId }, now }: Sent): void {
  const applyDate = dayText(analysedOn(store, applyId) ?? now);
  for (const request of writtenFor(store, REQUESTS, applyId)) {
    if (request.content.formData.applyDate === applyDate) continue;
    save(store, REQUESTS, withFields(request, { applyDate }), user.id);
  }
}

function analysedOn(store: Store, applyId: unknown): string | undefined {
  const items = runningFlowsOf(store, applyId).flatMap(({ id }) => itemsOf(store, id));
  return items.findLast(({ act, state }) => act === ANALYSIS && state === taskguideConstants.STATE_COMPLETED)?.endedAt;
}

/** The reports get the day on which the analyst has handed them on; with an addendum they keep the first one. */
export function dateReports(
  { store, user, context: { applyId }, now, isEarly }: Sent,
  { isAddendum }: { isAddendum: boolean },
): void {
  const dateOfRequest = dayText(now);
  for (const report of isEarly ? [] : writtenFor(store, REPORTS, applyId)) {
    const before = report.content.formData.dateOfRequest;
    if (before === dateOfRequest || (isAddendum && before)) continue;
    save(store, REPORTS, withFields(report, { dateOfRequest }), user.id);
  }
}
