/*
 * Stores the released summary of the review of project1; its conclusion is one of the three that
 * the form offers.
 */
import { day, released, userId } from '@backend/story/records';

export const examples = [
  released(
    'summary1',
    {
      projectUniqueId: 'project1',
      meetingHost: userId('hejun'),
      meetingStartDate: `${day(-430)} 14:00`,
      conclusion: '有条件同意',
      summary: '三位委员一致同意。放款前须办妥抵押登记。',
    },
    { by: 'hejun', on: -430, schemaUniqueCode: 'judgesOpinionSummary' },
  ),
];
