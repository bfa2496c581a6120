/*
 * Stores the released minutes of the meeting on project1, dated the same day as the record that
 * holds them.
 */
import { day, released, userId } from '@backend/story/records';

export const examples = [
  released(
    'minutes1',
    {
      projectUniqueId: 'project1',
      projectNo: 'P0001',
      minutesDate: day(-430),
      attendees: ['hejun', 'tangli', 'songtao'].map(userId),
      resolution: '同意立项，放款前须办妥抵押登记。',
    },
    { by: 'hejun', on: -430, schemaUniqueCode: 'meetingMinutes' },
  ),
];
