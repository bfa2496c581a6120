/** Calendar helpers that screens, rules and stored expressions share. They take dates as texts or as date values. */
import { businessDate, now } from './clock';
import dayjs, { type DateLike, type DateUnit, type Dayjs } from './dayjs';

// The library takes a missing date for now; here it is no date.
const read = (date: DateLike) => dayjs(date ?? null);

/** The day of a date, "YYYY-MM-DD"; the empty text for what is none. */
export function dayOf(date: unknown): string {
  const day = read((date || null) as DateLike);
  return day.isValid() ? day.format('YYYY-MM-DD') : '';
}

/** Whether there is the day that somebody wrote: the library would take the 30th of February for the 2nd of March. */
export function isThere(date: string): boolean {
  const [, month, day = '1'] = date.match(/^(\d{4}\D\d{1,2})\D(\d{1,2})/) ?? [];
  return dayjs(date).isValid() && (!month || Number(day) <= dayjs(month).daysInMonth());
}

/** Whoever names no date moves today. An empty field, which is null or an empty text, is no date. */
const movable = (date: DateLike) => (date === undefined ? now() : read(date));

/** The last day of the month stands in for a day that the target month doesn't have. */
export const addMonthsMonment = (date: DateLike, amount: number | string): Dayjs =>
  movable(date).add(Number(amount), 'months');

export const addMonths = (date: DateLike, amount: number | string): string =>
  addMonthsMonment(date, amount).format('YYYY-MM-DD');

export const addDate = (date: DateLike, amount: number | string, unit: DateUnit, pattern = 'YYYY-MM-DD'): string =>
  movable(date).add(Number(amount), unit).format(pattern);

/** The first and the last day of the current month, as lists search for a period. */
export function thisMonth(): [first: string, last: string] {
  const today = dayjs(businessDate());
  return [today.startOf('month').format('YYYY-MM-DD'), today.endOf('month').format('YYYY-MM-DD')];
}

/** The last `count` months, the current one among them, and the next one, oldest first, as "YYYY-MM". */
export function getMonthRange(count: number): string[] {
  const today = now();
  return Array.from({ length: count + 1 }, (_, index) => today.add(index + 1 - count, 'months').format('YYYY-MM'));
}

export const getMonthLastDay = (date: DateLike): string => read(date).endOf('month').format('YYYY-MM-DD');

export const getLastMonthLastDay = (date: DateLike): string => getMonthLastDay(read(date).subtract(1, 'month'));

export const isMonthEnd = (date: DateLike): boolean => Boolean(dayOf(date)) && dayOf(date) === getMonthLastDay(date);

/** The year in which a date is counted when the next one begins early, with a month of 1 to 12. */
export function fiscalYear(date: string, firstMonth: number): string {
  const day = dayjs(date);
  return String(day.year() + (day.month() + 1 >= firstMonth ? 1 : 0));
}

export const getMaxDayOfMonth = (date: DateLike): number => read(date).daysInMonth();

type Quarter = 'A' | 'B' | 'C' | 'D';

const QUARTERS: Record<Quarter, { first: string; last: string }> = {
  A: { first: '-01-01', last: '-03-31' },
  B: { first: '-04-01', last: '-06-30' },
  C: { first: '-07-01', last: '-09-30' },
  D: { first: '-10-01', last: '-12-31' },
};

export interface Period {
  dateUnit?: string;
  startYear?: string | number;
  endYear?: string | number;
  startQuarter?: string;
  endQuarter?: string;
}

type Bound = '$gte' | '$lte';

/** The `$match` stages that keep the documents whose date lies in a period of years or quarters. */
export function getDateCondition({ formData, dateField }: { formData?: Period; dateField: string }) {
  if (!formData) {
    console.warn('getDateCondition.formData不能为空');
    return [];
  }
  let { dateUnit, startYear, endYear, startQuarter, endQuarter } = formData;
  if (!startYear && !endYear) startYear = endYear = now().year();
  if (dateUnit !== 'year' && dateUnit !== 'quarter') return [];
  if (dateUnit === 'year') startQuarter = endQuarter = undefined;

  const first = QUARTERS[startQuarter as Quarter]?.first;
  const last = QUARTERS[endQuarter as Quarter]?.last;
  // A quarter without a year of its own belongs to the other bound's year.
  const from = startYear ? `${startYear}${first ?? '-01-01'}` : first && `${endYear}${first}`;
  const to = endYear ? `${endYear}${last ?? '-12-31'}` : last && `${startYear}${last}`;

  const stage = (bound: Bound, day: string | undefined) =>
    day ? [{ $match: { [dateField]: { [bound]: day } as Partial<Record<Bound, string>> } }] : [];
  return [...stage('$gte', from), ...stage('$lte', to)];
}

/** The units from one date to another, a started month or year counting as whole; empty when one can't be read. */
export function getDateDiff(unit: DateUnit, start: DateLike, end: DateLike): number | '' {
  if (!unit || !start || !end) return '';
  const [from, to] = [read(start), read(end)];
  if (!from.isValid() || !to.isValid()) return '';
  const lastDay = to.startOf('day');
  const whole = lastDay.diff(from.startOf('day'), unit);
  const isPartLeft = unit !== 'days' && from.add(whole, unit).isBefore(lastDay);
  return isPartLeft ? whole + 1 : whole;
}
