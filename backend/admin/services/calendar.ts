/**
 * The business calendar. Without a word on a day, Monday to Friday are working days: a year's document holds only the days
 * that somebody changed, in `days` by their date.
 */
import { bodyOf, isDay, unprocessable } from '@backend/server/calls';
import type { Routes, Store } from '@backend/server/contract';
import dayjs from 'dayjs';
import type { CalendarDay, DayType } from '@/admin/params/types';

export const callers = { 'POST /api/param/saveCalendar': ['param:edit'], others: 'everybody' };

export const routes: Routes = {
  'POST /api/param/initCalendar': (call) => daysOf(call.store, yearIn(bodyOf(call).year)),
  'POST /api/param/saveCalendar': (call) => {
    const { date, holiday } = bodyOf(call) as Partial<CalendarDay>;
    if (!isDay(date) || !['0', '1', '2'].includes(holiday ?? '')) {
      throw unprocessable('请选择日期和类型 / Please choose the day and its type');
    }
    const year = date.slice(0, 4);
    const { store } = call.internals;
    const days = { ...changedDays(store, year), [date]: holiday };
    const before = documentOf(store, year);
    store.put('pm_calendar', { id: before?.id, content: { formData: { year, days } } }, call.user.id);
    return daysOf(store, year);
  },
  /** How many working days there are from one day to another, both counted. */
  'GET /api/financing/getWeekdays/:startDate': ({ store, params, query }) => {
    const [from, until] = [params.startDate, query.get('endDate') ?? params.startDate];
    if (!isDay(from) || !isDay(until)) throw unprocessable('日期无效 / This is no date');
    let count = 0;
    for (let year = Number(from.slice(0, 4)); year <= Number(until.slice(0, 4)); year++) {
      count += daysOf(store, String(year)).filter(
        ({ date, holiday }) => holiday === '0' && date >= from && date <= until,
      ).length;
    }
    return count;
  },
};

function daysOf(store: Store, year: string): CalendarDay[] {
  const changed = changedDays(store, year);
  const days: CalendarDay[] = [];
  for (let day = dayjs(`${year}-01-01`); day.format('YYYY') === year; day = day.add(1, 'day')) {
    const date = day.format('YYYY-MM-DD');
    days.push({ date, holiday: changed[date] ?? (day.day() % 6 ? '0' : '2') });
  }
  return days;
}

const documentOf = (store: Store, year: string) =>
  store.all('pm_calendar').find(({ content }) => content.formData.year === year);

const changedDays = (store: Store, year: string) =>
  (documentOf(store, year)?.content.formData.days ?? {}) as Record<string, DayType>;

function yearIn(year: unknown): string {
  if (/^[12]\d{3}$/.test(String(year))) return String(year);
  throw unprocessable('年份无效 / This is no year');
}
