/*
 * Checks which day submits write on requests and reports, with a store that holds one limit, its
 * two papers and its process. The papers go through a sequence of days, so each call starts from
 * what the earlier ones wrote.
 */
import type { Store } from '@backend/server/contract';
import { MemoryStore } from '@backend/store/store';
import type { Sent } from '@backend/workflow/definition';
import { workItems } from '@backend/workflow/records';
import { expect, test } from 'vitest';
import { FLOW } from '@/business/credit/records';
import { taskguideConstants } from '@/workflow/constants';
import { dateReports, dateRequests } from './handingOn';

test('requests and reports bear the day on which they were handed on', () => {
  const store: Store = new MemoryStore();
  // `more` goes onto the record and into its content as well, because the search for processes on
  // limits reads `flowDefId` from the content.
  const put = (collection: string, id: string, formData: object, more = {}) =>
    store.put(collection, { id, ...more, content: { formData: { ...formData }, ...more } });
  put('limit_credit_info', 'limit', { applyId: 'apply' });
  for (const paper of ['request', 'report']) put(`limit_credit_${paper}`, paper, { limitId: 'limit' });
  put('flow_business_record', 'process', { applyId: 'apply' }, { flowState: 'R', flowDefId: FLOW.addition });
  const on = (day: string, isEarly = false) =>
    ({ store, user: { id: 'somebody' }, context: { applyId: 'apply' }, now: new Date(day), isEarly }) as Sent;
  const days = () => [
    store.find('limit_credit_request', 'request')?.content.formData.applyDate,
    store.find('limit_credit_report', 'report')?.content.formData.dateOfRequest,
  ];

  dateRequests(on('2027-01-04T09:00:00'));
  dateReports(on('2027-01-05T09:00:00', true), { isAddendum: false });
  expect(days()).toEqual(['01-04-2027', undefined]);
  // The report has no date yet, so even an addendum sets one; the call of the next day finds 01-06
  // and keeps it.
  dateReports(on('2027-01-06T09:00:00'), { isAddendum: true });
  dateReports(on('2027-01-07T09:00:00'), { isAddendum: true });
  expect(days()).toEqual(['01-04-2027', '01-06-2027']);

  // With the analyst's item ended on 01-07, a submit on 01-09 dates the request 01-07, while the
  // report gets 01-09.
  const done = { act: 3, state: taskguideConstants.STATE_COMPLETED, endedAt: '2027-01-07 09:00:00' };
  workItems.put(store, { ...done, id: 'item', processId: 'process' } as never);
  dateRequests(on('2027-01-09T09:00:00'));
  dateReports(on('2027-01-09T09:00:00'), { isAddendum: false });
  expect(days()).toEqual(['01-07-2027', '01-09-2027']);
});
