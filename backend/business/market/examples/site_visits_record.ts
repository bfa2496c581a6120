/** The talks about the opportunities. */
import { nameOf } from '@backend/story/customers';
import { day, idOf, userId, written } from '@backend/story/records';

/**
 * Days are counted from today, negative for the past; the opinion is a code of `advanceOpinions`.
 */
type Talk = readonly [days: number, what: string, opinion: string];

/** The visits to a hospital that is no customer yet. */
export const VISITS: readonly Talk[] = [
  [-75, '初次拜访，了解影像设备更新计划', '1'],
  [-40, '与设备科讨论租赁方案', '1'],
  [-12, '院长办公会将于下月讨论', '2'],
];

/** Those to a prospect; the second was a call. */
export const PROSPECT_VISITS: readonly Talk[] = [
  [-20, '初次拜访，康复科计划更新设备', '1'],
  [-13, '电话确认设备清单和预算', '1'],
  [-4, '与院长讨论直租方案', '1'],
];

/**
 * `call` is the index of the one talk that was held by telephone. That record names its person in
 * `visitor` and `contactjob`, while the others hold a `visitorList`, matching the fields that the
 * log form shows for each method. With `call: 1`, the prospect's talk of day -13 is the call, and
 * those of days -20 and -4 are visits.
 */
const talks = (
  opportunity: string,
  {
    custName,
    visits,
    call,
    visitor,
    job,
  }: Record<'custName' | 'visitor' | 'job', string> & { visits: readonly Talk[]; call: number },
) =>
  visits.map(([on, sceneVisitLog, advanceOpinions], at) =>
    written(
      idOf('visit', opportunity, at),
      {
        customerId: opportunity,
        custName,
        visitDate: day(on),
        classification: '2',
        ...(at === call
          ? { visitMethod: '0', visitor, contactjob: job }
          : { visitMethod: '1', visitorList: [{ id: 'visitor1', visitor, visitorJob: job }] }),
        sceneVisitLog,
        advanceOpinions,
        sell: userId('wutong'),
      },
      { by: 'wutong', on },
    ),
  );

/**
 * The opportunity ids must be those of the example opportunities, because the talks store them as
 * `customerId`.
 */
export const examples = [
  ...talks('opportunity1010', {
    custName: nameOf('cust1010'),
    visits: VISITS,
    call: 0,
    visitor: '许文彬',
    job: '院长',
  }),
  ...talks('opportunity0', {
    custName: '镇江润和康复医院有限公司',
    visits: PROSPECT_VISITS,
    call: 1,
    visitor: '姚静',
    job: '设备科长',
  }),
];
