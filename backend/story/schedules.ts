/** Rent schedules, exact to the cent. */
import { addAmounts, multiply, roundTo, subtractAmounts } from '@/core/money';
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

export function scheduleOf({ principal, rate, method, terms, every, paidOut }: Terms): Term[] {
  const perTerm = (rate / 100) * ('months' in every ? every.months / 12 : every.days / 360);
  const equalRent = roundTo((principal * perTerm) / (1 - (1 + perTerm) ** -terms));
  const principalOf = (interest: number): number => {
    if (method === 'equal rents') return subtractAmounts(equalRent, interest);
    return method === 'equal principal' ? roundTo(principal / terms) : 0;
  };

  const rows: Term[] = [];
  let owed = principal;
  for (let term = 1; term <= terms; term++) {
    const interest = roundTo(multiply(owed, roundTo(perTerm, 12)));
    // The last rent takes up what rounding left over.
    const repaid = term === terms ? owed : principalOf(interest);
    owed = subtractAmounts(owed, repaid);
    const payDate = 'months' in every ? day(paidOut, `+${every.months * term}m`) : day(paidOut + every.days * term);
    rows.push({ term, payDate, rent: addAmounts(repaid, interest), principal: repaid, interest, left: owed });
  }
  return rows;
}

/** What a day of delay costs, of the unpaid rent. */
const LATE_CHARGE = 0.0005;

export const lateCharge = (unpaid: number, days: number): number => roundTo(multiply(unpaid, days, LATE_CHARGE));
