/** The days of the year that was last asked for, each with its type. */
import { strictRequest } from '@/core/request';
import { type ShapeOf, serviceModel } from '@/core/store/serviceModel';
import type { CalendarDay } from '../types';

/**
 * Both effects use this and expect an array of days, also when a single day is saved.
 */
const send = (path: string, body: object) =>
  strictRequest<CalendarDay[]>(`/api/param/${path}`, { method: 'POST', body });

/**
 * Saving replaces listData just as reading does, so an answer with only the changed day would
 * empty the rest of the calendar.
 */
const mydate = serviceModel('mydate', { listData: [] as CalendarDay[] }, ({ strict }) => ({
  apiMytest: strict(({ dayInfo }: { dayInfo: { year: string } }) => send('initCalendar', dayInfo), {
    keep: 'listData',
  }),
  apiUpdate: strict(({ EditCard }: { EditCard: CalendarDay }) => send('saveCalendar', EditCard), {
    keep: 'listData',
  }),
}));

declare module '@/core/store' {
  interface Models {
    mydate: ShapeOf<typeof mydate>;
  }
}

export default mydate;
