/*
 * Gives the closed case0 its enforcement, applied for, begun and ended in that order. Only 90,000
 * of 260,000 came in.
 */
import { day, written } from '@backend/story/records';

export const examples = [
  written(
    'enforcement0',
    {
      ...{
        litigationUniqueId: 'case0',
        applyExecuteDate: day(-625),
        DateOfEnforcementFiling: day(-618),
        endDate: day(-560),
      },
      ...{
        applyExecuteObjectCapital: 260_000,
        executeAmount: 260_000,
        receivedAmount: 90_000,
        court: '北京市朝阳区人民法院',
      },
    },
    { by: 'zhaolei', on: -625 },
  ),
];
