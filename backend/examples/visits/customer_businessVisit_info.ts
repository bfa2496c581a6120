/** The visits to a prospect. They go over to the customer that it becomes. */
import { day, idOf, userId, written } from '../../story/records';

const VISITS = [
  [-20, '1', '初次拜访，康复科计划更新设备'],
  [-13, '0', '电话确认设备清单和预算'],
  [-4, '1', '与院长讨论直租方案'],
] as const;

export const examples = VISITS.map(([on, visitMethod, visitContent], at) =>
  written(
    idOf('businessvisit', 'business1', at),
    {
      customerUniqueId: 'business1',
      custName: '镇江润和康复医院有限公司',
      visitDate: day(on),
      visitMethod,
      visitor: '姚静',
      contactjob: '设备科长',
      visitContent,
      advanceOpinions: '1',
      sell: userId('wutong'),
      _isValidate: true,
    },
    { by: 'wutong', on, schemaUniqueCode: 'businessCustVisitRecord' },
  ),
);
