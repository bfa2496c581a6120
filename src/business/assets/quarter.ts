/** The quarter for which assets are classified, by its first day. Months are counted from 0. */
import dayjs from '@/core/dayjs';

export function getQuarterStartMonth(month: unknown): number {
  const whole = Number.parseInt(String(month), 10);
  return Math.min(9, Math.max(0, Math.floor((whole || 0) / 3) * 3));
}

export const formatDate = (date: Date): string => dayjs(date).format('YYYY-MM-DD');

export const getQuarterStartDate = (year: number, month: unknown): string =>
  formatDate(new Date(year, getQuarterStartMonth(month), 1));

/** Of the quarter that holds a day. */
export const quarterOf = (day: string): string =>
  getQuarterStartDate(Number(day.slice(0, 4)), Number(day.slice(5, 7)) - 1);
