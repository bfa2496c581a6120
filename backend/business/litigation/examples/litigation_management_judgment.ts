/*
 * Gives case0 a judgment for the full 260,000 claimed, received 15 days before enforcement was
 * applied for.
 */
import { day, written } from '@backend/story/records';

export const examples = [
  written(
    'judgment0',
    {
      ...{ litigationUniqueId: 'case0', documentType: '1', documentNumber: '京0105民初48816号', isApplyExecute: '1' },
      ...{ getJudgmentDate: day(-640), judgmentAmount: 260_000 },
    },
    { by: 'zhaolei', on: -640 },
  ),
];
