/** The terms of a schedule before any amount is known: their days, and how long interest runs for each. */
import { addMonths, getDateDiff, getMaxDayOfMonth } from '@/core/dateUtil';
import type { Part, Plan } from './plan';

/** So long, at so many percent a year, interest runs on what is owed. */
export interface Run {
  rate: number;
  length: number;
  /** How many of them a year has: 12 months, 360 days. */
  year: number;
}

export interface Due {
  payDate: string;
  /** In years from the rent start, where months are all alike. */
  at: number;
  run: Run;
  /** The same as if its pay day stood where the months lead: by it the principal is reckoned. */
  usual: Run;
  /** That of the term itself, which differs from `run` where rents are paid in advance. */
  own: Run;
  /** Whether only interest is due. */
  isGrace: boolean;
  /** Whether it belongs to the part, or is only what would follow if that went on to the end. */
  isAhead: boolean;
}

export const daysBetween = (from: string, to: string): number => Number(getDateDiff('days', from, to));

interface Span {
  start: string;
  end: string;
  startsAt: number;
  endsAt: number;
  run: Run;
  usual: Run;
  isGrace: boolean;
  isAhead: boolean;
}

/** The terms of a part, and those that would repay the rest if it went on to the end. `before` is the term before it. */
export function duesOf(plan: Plan, part: Part, before: Due | undefined): Due[] {
  const spans = plan.isDated ? datedSpans(plan) : monthlySpans(plan, part);
  return spans.map((span, at) => {
    const { run: own, isGrace, isAhead } = span;
    if (!plan.isInAdvance) {
      return { payDate: span.end, at: span.endsAt, run: own, usual: span.usual, own, isGrace, isAhead };
    }
    // What is paid at the start of a term is the interest of the one before.
    const last = spans[at - 1] ?? (before && { run: before.own, usual: before.own });
    const { run, usual } = last ?? { run: { ...own, length: 0 }, usual: { ...own, length: 0 } };
    return { payDate: span.start, at: span.startsAt, run, usual, own, isGrace, isAhead };
  });
}

function monthlySpans(plan: Plan, part: Part): Span[] {
  const { rentStart, length, grace, payDay, isByDays, yearDays: year } = plan;
  const { rate, months } = part;
  const dayAfter = (month: number) => {
    const day = addMonths(rentStart, month);
    return month && payDay ? inMonthOf(day, payDay) : day;
  };
  const spans: Span[] = [];
  for (let from = part.from; from < length; from += months) {
    const until = Math.min(from + months, length);
    const [start, end] = [dayAfter(from), dayAfter(until)];
    const daily: Run = { rate, length: daysBetween(start, end), year };
    const usual: Run = isByDays ? daily : { rate, length: until - from, year: 12 };
    // The first term is longer or shorter when its pay day moves; the others move with it.
    const isMoved = !from && end !== addMonths(rentStart, until);
    spans.push({
      start,
      end,
      startsAt: from / 12,
      endsAt: until / 12,
      run: isMoved ? daily : usual,
      usual,
      isGrace: until <= grace,
      isAhead: until > part.to,
    });
  }
  return spans;
}

function datedSpans({ rentStart, agreed, parts, grace, yearDays: year }: Plan): Span[] {
  const graceEnds = grace ? addMonths(rentStart, grace) : '';
  let start = rentStart;
  return agreed.map(({ payDate: end = '' }) => {
    const part = parts.find(({ to }) => end <= addMonths(rentStart, to)) ?? (parts.at(-1) as Part);
    const run: Run = { rate: part.rate, length: daysBetween(start, end), year };
    const [startsAt, endsAt] = [start, end].map((day) => daysBetween(rentStart, day) / 365) as [number, number];
    const span = { start, end, startsAt, endsAt, run, usual: run, isGrace: end <= graceEnds, isAhead: false };
    start = end;
    return span;
  });
}

/** The day in the month of another date; the last one of a month that is shorter. */
const inMonthOf = (date: string, day: number): string =>
  `${date.slice(0, 8)}${String(Math.min(day, getMaxDayOfMonth(date))).padStart(2, '0')}`;

/** The days on which interest falls due before the rent starts. */
export function preRentDays({ paidOut, rentStart, preRentDay }: Plan): string[] {
  if (paidOut === rentStart) return [];
  const days: string[] = [];
  for (let month = 0; preRentDay; month++) {
    const day = inMonthOf(addMonths(paidOut, month), preRentDay);
    if (day >= rentStart) break;
    if (day > paidOut) days.push(day);
  }
  return [...days, rentStart];
}
