/** The days on which the firm doesn't follow the week: public holidays, and the weekends that make up for them. */
import type { DayType } from '@/admin/params/types';

/** From one day to another, or a single one. */
type Span = readonly [from: string, until?: string];

const YEARS: Record<string, { holidays: readonly Span[]; worked: readonly string[] }> = {
  2025: {
    holidays: [
      ['01-01'],
      ['01-28', '02-04'],
      ['04-04', '04-06'],
      ['05-01', '05-05'],
      ['05-31', '06-02'],
      ['10-01', '10-08'],
    ],
    worked: ['01-26', '02-08', '04-27', '09-28', '10-11'],
  },
  2026: {
    holidays: [
      ['01-01', '01-03'],
      ['02-15', '02-23'],
      ['04-04', '04-06'],
      ['05-01', '05-05'],
      ['06-19', '06-21'],
      ['09-25', '09-27'],
      ['10-01', '10-07'],
    ],
    worked: ['01-04', '02-14', '02-28', '05-09', '09-20', '10-10'],
  },
  // Later years have their legal holidays only, until the make-up days are announced.
  2027: {
    holidays: [['01-01'], ['02-05', '02-08'], ['04-05'], ['05-01', '05-02'], ['06-09'], ['09-15'], ['10-01', '10-03']],
    worked: [],
  },
  2028: {
    holidays: [['01-01'], ['01-25', '01-28'], ['04-04'], ['05-01', '05-02'], ['05-28'], ['10-01', '10-03']],
    worked: [],
  },
};

export const examples = Object.entries(YEARS).map(([year, { holidays, worked }]) => {
  const days: Record<string, DayType> = Object.fromEntries(worked.map((day) => [`${year}-${day}`, '0']));
  for (const [from, until = from] of holidays) {
    for (
      const day = new Date(`${year}-${from}`);
      day <= new Date(`${year}-${until}`);
      day.setUTCDate(day.getUTCDate() + 1)
    ) {
      days[day.toISOString().slice(0, 10)] = '1';
    }
  }
  return { year, days };
});
