/** The visits to a hospital that is no customer yet. */
import { nameOf } from '../../story/customers';
import { day, idOf, userId, written } from '../../story/records';

const PROSPECT = 'cust1010';

/**
 * Day, what was said, and the opinion code, oldest first; the order counts, as the first row is
 * treated differently below.
 */
export const VISITS = [
  [-75, '初次拜访，了解影像设备更新计划', '1'],
  [-40, '与设备科讨论租赁方案', '1'],
  [-12, '院长办公会将于下月讨论', '2'],
] as const;

/**
 * Position 0 is the first visit: it has method '0' and keeps the visitor in flat fields, while
 * later ones have method '1' and a visitorList.
 */
export const examples = VISITS.map(([on, sceneVisitLog, advanceOpinions], at) =>
  written(
    idOf('visit', PROSPECT, at),
    {
      customerId: PROSPECT,
      custName: nameOf(PROSPECT),
      visitDate: day(on),
      classification: '2',
      visitMethod: at ? '1' : '0',
      ...(at
        ? { visitorList: [{ id: 'visitor1', visitor: '许文彬', visitorJob: '院长' }] }
        : { visitor: '许文彬', contactjob: '院长' }),
      sceneVisitLog,
      advanceOpinions,
      sell: userId('wutong'),
    },
    { by: 'wutong', on },
  ),
);
