/*
 * One example version of the thresholds from which customers are held up: 30 for days overdue and
 * 20 for the internal rating.
 */
import { day, written } from '@backend/story/records';

const item = (at: number, name: string, threshold: number, remarks: string) => ({
  id: `item${at}`,
  item: name,
  threshold,
  remarks,
});

export const examples = [
  written(
    'intercept1',
    {
      version: '1',
      startDate: day(-400),
      items: [item(1, '逾期天数', 30, '超过后不受理新业务'), item(2, '内部评级', 20, '达到后不受理新业务')],
    },
    { by: 'hejun', on: -400 },
  ),
];
