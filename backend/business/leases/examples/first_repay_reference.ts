import { day, released } from '@backend/story/records';

/** Payments begin on the 15th of a month. */
export const examples = [
  released('repayReference1', { state: '1', effectiveDate: day(-900), startDate: 15 }, { by: 'admin', on: -900 }),
];
