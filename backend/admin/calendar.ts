/**
 * The business calendar. Without a word on a day, Monday to Friday are working days: a year's document holds only the days
 * that somebody changed, in `days` by their date.
 */
import type { Store } from '@backend/server/contract';
import dayjs from 'dayjs';
import type { CalendarDay, DayType } from '@/admin/params/types';

export function daysOf(store: Store, year: string): CalendarDay[] {
  const changed = changedDays(store, year);
  const days: CalendarDay[] = [];
  for (let day = dayjs(`${year}-01-01`); day.format('YYYY') === year; day = day.add(1, 'day')) {
    const date = day.format('YYYY-MM-DD');
    days.push({ date, holiday: changed[date] ?? (day.day() % 6 ? '0' : '2') });
  }
  return days;
}

export const calendarOf = (store: Store, year: string) =>
  store.all('pm_calendar').find(({ content }) => content.formData.year === year);

export const changedDays = (store: Store, year: string) =>
  (calendarOf(store, year)?.content.formData.days ?? {}) as Record<string, DayType>;

/** How many working days there are from one day to another, both counted. */
export function workingDays(store: Store, from: string, until: string): number {
  let count = 0;
  for (let year = Number(from.slice(0, 4)); year <= Number(until.slice(0, 4)); year++) {
    count += daysOf(store, String(year)).filter(
      ({ date, holiday }) => holiday === '0' && date >= from && date <= until,
    ).length;
  }
  return count;
}
