/**
 * Contracts that are paid out in parts. Each payment becomes a loan with the terms of its contract, so the schedule of the
 * contract is what all of these will owe, day by day.
 */
import { groupBy, partition, sortBy } from 'lodash-es';
import { isRent, type RentCell, type RentSchedule, ROW } from '@/business/schedules/records';
import type { AgreedRow, ScheduleTerms } from '@/business/schedules/terms';
import { addDate, dayOf, getDateDiff } from '@/core/dateUtil';
import { addAmounts, multiply, readAmount, roundTo, subtractAmounts, sumOf } from '@/core/money';
import { isEmptyValue, listIn } from '@/core/values';
import { scheduleFrom, scheduleOf, type Tax } from './schedule';

export interface Payout {
  payDate: string;
  payAmount: number;
}

/**
 * Agreed pay days lie as long after this payment as the contract has them after the first one, with their share of its amounts.
 * The last one repays what is left: shares that are rounded up would be more than was paid.
 */
export function repaymentsOf(
  { agreedRepayMent, startDate }: Pick<ScheduleTerms, 'agreedRepayMent' | 'startDate'>,
  whole: number,
  { payDate: paidOn, payAmount: amount }: Payout,
): AgreedRow[] {
  const days = getDateDiff('days', dayOf(startDate), paidOn) || 0;
  const share = (value: unknown) => (isEmptyValue(value) ? undefined : roundTo(multiply(value, amount) / whole));
  const rows = listIn<AgreedRow>(agreedRepayMent).map((row) => ({
    ...row,
    ...(row.payDate && { payDate: addDate(row.payDate, days, 'days') }),
    agreedRent: share(row.agreedRent),
    agreedInterest: share(row.agreedInterest),
    agreedPrincipal: share(row.agreedPrincipal),
  }));
  const last = rows.at(-1);
  if (!last?.payDate || !last.agreedPrincipal) return rows;
  const before = rows.slice(0, -1);
  return [...before, { ...last, agreedPrincipal: subtractAmounts(amount, sumOf(before, 'agreedPrincipal')) }];
}

/** The same rents for less money: what is owed after each is its share, so that cents never add up to more than is left. */
export function lowerRents(cells: readonly RentCell[], lowerBy = 0): RentCell[] {
  const whole = sumOf(cells.filter(isRent), 'principal');
  const amount = subtractAmounts(whole, lowerBy);
  const share = (value: unknown) => roundTo(multiply(value ?? 0, amount) / whole);
  let rest = whole;
  return cells.map((cell) => {
    if (cell.term === ROW.loanDay) return { ...cell, remainingPrincipal: amount };
    if (!isRent(cell)) return cell;
    const before = share(rest);
    rest = subtractAmounts(rest, cell.principal);
    const [remainingPrincipal, interest] = [share(rest), share(cell.interest)];
    const principal = subtractAmounts(before, remainingPrincipal);
    return { ...cell, principal, interest, currentRent: addAmounts(principal, interest), remainingPrincipal };
  });
}

export function scheduleOfPayouts(terms: ScheduleTerms, payouts: readonly Payout[], tax: Tax): RentSchedule {
  const whole = sumOf(payouts, 'payAmount');
  const cells = payouts.flatMap((payout, at) => {
    const own = {
      ...terms,
      principal: payout.payAmount,
      startDate: payout.payDate,
      agreedRepayMent: repaymentsOf(terms, whole, payout),
      // Charges and deposits of the contract are paid once.
      ...(at > 0 && { chargeList: [], marginList: [] }),
    };
    return scheduleOf(own, tax).rentCells.filter(({ term }) => term !== ROW.total);
  });
  const [rents, others] = partition(cells, isRent);
  const rows = sortBy([...others, ...joined(rents)], ({ payDate }) => payDate);
  let owed = 0;
  const counts = new Map<string | undefined, number>();
  return scheduleFrom(
    rows.map((cell) => {
      if (cell.term === ROW.loanDay) owed = addAmounts(owed, cell.remainingPrincipal);
      if (!isRent(cell)) return cell;
      owed = subtractAmounts(owed, cell.principal);
      const term = (counts.get(cell.rentType) ?? 0) + 1;
      counts.set(cell.rentType, term);
      return { ...cell, term, remainingPrincipal: owed };
    }),
    tax,
    terms,
  );
}

/** What several of them owe on one day is one rent. */
function joined(rents: readonly RentCell[]): RentCell[] {
  const days = groupBy(rents, ({ rentType, payDate }) => `${rentType} ${payDate}`);
  return Object.values(days).flatMap((same) => {
    const [first] = same;
    const sums = (['currentRent', 'principal', 'interest'] as const).map((name) => [name, sumOf(same, name)]);
    const interestDays = Math.max(...same.map((rent) => readAmount(rent.interestDays ?? 0)));
    return first ? { ...first, interestDays, ...Object.fromEntries(sums) } : [];
  });
}
