/** The visits to a prospect. They go over to the customer that it becomes. */
import { PROSPECT_VISITS } from '@backend/business/market/examples/site_visits_record';
import { day, idOf, userId, written } from '@backend/story/records';

export const examples = PROSPECT_VISITS.map(([on, visitContent, advanceOpinions], at) =>
  written(
    idOf('businessvisit', 'business1', at),
    {
      customerUniqueId: 'business1',
      custName: '镇江润和康复医院有限公司',
      visitDate: day(on),
      visitMethod: at === 1 ? '0' : '1',
      visitor: '姚静',
      contactjob: '设备科长',
      visitContent,
      advanceOpinions,
      sell: userId('wutong'),
      _isValidate: true,
    },
    { by: 'wutong', on, schemaUniqueCode: 'businessCustVisitRecord' },
  ),
);
