import { addDate } from '@/core/dateUtil';

/** Customers hear of a payment so many days before it is due. */
export const NOTICE_DAYS = 5;

/** "2024-02-29" for "2024-03-05"; the empty text without a day. */
export const noticeDateOf = (collectedDate = ''): string =>
  collectedDate && addDate(collectedDate, -NOTICE_DAYS, 'day');
