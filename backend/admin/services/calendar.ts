/** The business calendar as administrators keep it, and what is counted by it. */
import { bodyOf, isDay, unprocessable } from '@backend/server/calls';
import type { Routes } from '@backend/server/contract';
import type { CalendarDay } from '@/admin/params/types';
import { calendarOf, changedDays, daysOf, workingDays } from '../calendar';

/**
 * Only saving needs the permission; `others` covers reading a year and counting working days.
 */
export const callers = { 'POST /api/param/saveCalendar': ['param:edit'], others: 'everybody' };

export const routes: Routes = {
  'POST /api/param/initCalendar': (call) => daysOf(call.store, yearIn(bodyOf(call).year)),
  'POST /api/param/saveCalendar': (call) => {
    const { date, holiday } = bodyOf(call) as Partial<CalendarDay>;
    // The cast above checks nothing at run time, so both values are tested here. A missing type
    // becomes '' and is refused like an unknown one.
    if (!isDay(date) || !['0', '1', '2'].includes(holiday ?? '')) {
      throw unprocessable('请选择日期和类型 / Please choose the day and its type');
    }
    const year = date.slice(0, 4);
    const { store } = call.internals;
    // The sent day stands last, so it replaces an earlier type of the same day, while the year's
    // other changed days stay.
    const days = { ...changedDays(store, year), [date]: holiday };
    const before = calendarOf(store, year);
    // Passing the id of the existing calendar keeps one document for each year. The first change
    // of a year has no `before`, hence no id.
    store.put('pm_calendar', { id: before?.id, content: { formData: { year, days } } }, call.user.id);
    return daysOf(store, year);
  },
  /** How many working days there are from one day to another, both counted. */
  'GET /api/financing/getWeekdays/:startDate': ({ store, params, query }) => {
    // Without an `endDate` the range is the single start day.
    const [from, until] = [params.startDate, query.get('endDate') ?? params.startDate];
    if (!isDay(from) || !isDay(until)) throw unprocessable('日期无效 / This is no date');
    return workingDays(store, from, until);
  },
};

/**
 * Takes a number or a text from 1000 to 2999 and returns it as text; 2026 and '2026' give the
 * same, while '26', '3000' or a missing year is refused.
 */
function yearIn(year: unknown): string {
  if (/^[12]\d{3}$/.test(String(year))) return String(year);
  throw unprocessable('年份无效 / This is no year');
}
