/*
 * Gives each example case one hearing: that of case5 is still to come, while that of case0 falls
 * between its filing and its judgment.
 */
import { day, written } from '@backend/story/records';

export const examples = [
  written(
    'hearing5',
    {
      litigationUniqueId: 'case5',
      openDate: day(20),
      place: '第三法庭',
      judge: '秦岚',
      attendee: '赵磊、衡准律师事务所',
    },
    { by: 'zhaolei', on: -12 },
  ),
  written(
    'hearing0',
    {
      litigationUniqueId: 'case0',
      openDate: day(-690),
      place: '第七法庭',
      judge: '方远',
      attendee: '赵磊、衡准律师事务所',
    },
    { by: 'zhaolei', on: -700 },
  ),
];
