/*
 * Gives both example cases their filing in court. The braces in the case numbers are plain text
 * here, not template literals, so the year is filled in later.
 */
import { day, written } from '@backend/story/records';

export const examples = [
  written(
    'filing5',
    {
      ...{ litigationUniqueId: 'case5', fileDate: day(-25), court: '南京市鼓楼区人民法院' },
      ...{ caseNumber: '（{year}）苏0106民初2137号', claimAmount: 443_300 },
    },
    { by: 'zhaolei', on: -25 },
  ),
  written(
    'filing0',
    {
      ...{ litigationUniqueId: 'case0', fileDate: day(-750), court: '北京市朝阳区人民法院' },
      ...{ caseNumber: '（{year-2}）京0105民初48816号', claimAmount: 260_000 },
    },
    { by: 'zhaolei', on: -750 },
  ),
];
