import { strictRequest } from '@/core/request';
import { withQuery } from '@/core/routing/addresses';

/** How many working days there are from one day to another, both counted, by the business calendar. Dates are "YYYY-MM-DD". */
export const getWeekdays = ({ startDate, endDate }: { startDate: string; endDate: string }): Promise<number> =>
  strictRequest(withQuery(`/api/financing/getWeekdays/${startDate}`, { endDate }));
