/** The rent schedules of the story, from its short form of their terms. */
import { scheduleOf, type Tax } from '@backend/business/schedules/schedule';
import { withDates } from '@backend/exampleData/dates';
import type { RentSchedule } from '@/business/schedules/records';
import { isRent, RENT_TYPE } from '@/business/schedules/records';
import { ALGORITHM, FREQUENCY, type ScheduleTerms } from '@/business/schedules/terms';
import { multiply, roundTo } from '@/core/money';
import { day } from './records';

export interface Terms {
  principal: number;
  /** Percent a year. */
  rate: number;
  method: 'equal rents' | 'equal principal' | 'principal at the end';
  terms: number;
  /** Interest counts by months, or by days of a year with 360. */
  every: { months: number } | { days: number };
  /** The day of the payment, counted from today. */
  paidOut: number;
  /** The day on which the rent starts, where that is later, and one on which interest falls due before. */
  rentStart?: number;
  interestDue?: number;
}

export interface Term {
  term: number;
  payDate: string;
  rent: number;
  principal: number;
  interest: number;
  /** The principal left after it. */
  left: number;
}

const METHODS = {
  'equal rents': ALGORITHM.equalRents,
  'equal principal': ALGORITHM.equalPrincipal,
  'principal at the end': ALGORITHM.principalAtEnd,
};

const startOf = ({ paidOut, rentStart = paidOut }: Pick<Terms, 'paidOut' | 'rentStart'>) => rentStart;

const payDay = (terms: Pick<Terms, 'every' | 'paidOut' | 'rentStart'>, term: number): string => {
  const { every } = terms;
  return 'months' in every ? day(startOf(terms), `+${every.months * term}m`) : day(startOf(terms) + every.days * term);
};

/** The terms as quotations, contracts and projects have them. */
export function fieldsOf(terms: Omit<Terms, 'principal'>): ScheduleTerms {
  const { method, every, rate, rentStart } = terms;
  const isByMonths = 'months' in every;
  const payDays = Array.from({ length: terms.terms }, (_, at) => ({ term: at + 1, payDate: payDay(terms, at + 1) }));
  return {
    annualInterestRate: rate,
    algTemplate: METHODS[method],
    rentalFrequency: isByMonths ? String(every.months) : FREQUENCY.agreedDays,
    leasePeriod: terms.terms * (isByMonths ? every.months : every.days / 30),
    rateSubsection: '0',
    startDate: day(terms.paidOut),
    ...(rentStart !== undefined && { onHireStartDate: day(rentStart) }),
    ...(!isByMonths && {
      agreedRepayMent: payDays.map((one, key) => ({ key, startTerm: one.term, endTerm: one.term, ...one })),
    }),
  };
}

/** The day of the month on which interest falls due before the rent starts. */
export const interestDay = ({ interestDue }: Pick<Terms, 'interestDue'>, today: Date): number | undefined =>
  interestDue === undefined ? undefined : Number(withDates(day(interestDue), today).slice(8));

/** With all that stands in a schedule, on the days that there are when the data are loaded. */
export function wholeScheduleOf(terms: Terms, today: Date, tax: Tax, more: ScheduleTerms = {}): RentSchedule {
  const fields = { ...fieldsOf(terms), principal: terms.principal, repaymentDate: interestDay(terms, today), ...more };
  return scheduleOf(withDates(fields, today), tax);
}

/** What the rents come to is the same on every day. */
const ANY_DAY = new Date(2026, 0, 15);

const rowsOf = (terms: Terms, rentType: string, dayOf: (term: number) => string): Term[] =>
  wholeScheduleOf(terms, ANY_DAY, { rate: 6, isOnPrincipal: false })
    .rentCells.filter((cell) => isRent(cell) && cell.rentType === rentType)
    .map(({ term, currentRent = 0, principal = 0, interest = 0, remainingPrincipal = 0 }) => {
      return { term, payDate: dayOf(term), rent: currentRent, principal, interest, left: remainingPrincipal };
    });

export const termsOf = (terms: Terms): Term[] => rowsOf(terms, RENT_TYPE.rent, (term) => payDay(terms, term));

/** The interest that falls due before the rent starts, and on that day. */
export const preRentsOf = (terms: Terms): Term[] =>
  rowsOf(terms, RENT_TYPE.preRent, (term) => day((term === 1 && terms.interestDue) || startOf(terms)));

/** What a day of delay costs, of the unpaid rent. */
const LATE_CHARGE = 0.0005;

export const lateCharge = (unpaid: number, days: number): number => roundTo(multiply(unpaid, days, LATE_CHARGE));
