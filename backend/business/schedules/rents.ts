/**
 * The rents of a plan, exact to the cent: computed with all digits, divided last, and each amount rounded half up. They are
 * what would repay the rest by the end of the whole term. The last rent takes what is left.
 */
import Big from 'big.js';
import { PAY_STATUS, RENT_TYPE, type RentCell } from '@/business/schedules/records';
import { type AgreedRow, ALGORITHM } from '@/business/schedules/terms';
import { addAmounts, readAmount, roundTo, subtractAmounts, sumOf } from '@/core/money';
import { type Due, daysBetween, duesOf, preRentDays, type Run } from './periods';
import { type Part, type Plan, ScheduleProblem } from './plan';

const Exact = Big();
Exact.DP = 40;
Exact.RM = Exact.roundHalfUp;
const DIGITS = Exact.DP;

const cents = (amount: Big): number => amount.round(2, Exact.roundHalfUp).toNumber();

const interestOn = (amount: number, { rate, length, year }: Run): number =>
  cents(new Exact(amount).times(rate).times(length).div(new Exact(year).times(100)));

/** A rent with its place in time, which yields are computed by. */
interface TimedRent extends RentCell {
  at: number;
}

/** What a rent shall be, or its principal, before the last one takes what is left. */
type Wanted = { rent: number; principal?: undefined } | { principal: number; rent?: undefined };

/** The rents of a plan. Those that were paid, also in part, stay; the others repay the rest. */
export function rentsOf(plan: Plan, paid: ReadonlyMap<number, RentCell> = new Map()): TimedRent[] {
  const rents: TimedRent[] = [];
  let owed = plan.principal;
  let before: Due | undefined;
  let payDate = plan.rentStart;

  const add = (due: Due, amounts: { principal: number; interest: number }, kept?: RentCell, rest = owed) => {
    const { principal, interest } = amounts;
    const term = rents.length + 1;
    if (!(principal >= 0 && principal <= rest)) {
      throw new ScheduleProblem(
        `第${term}期本金[${principal}]不能小于零或大于剩余本金[${rest}] / The principal of term ${term} [${principal}] is below zero or above the rest [${rest}]`,
      );
    }
    if (!(interest >= 0)) {
      throw new ScheduleProblem(
        `第${term}期利息[${interest}]不能小于零 / The interest of term ${term} [${interest}] is below zero`,
      );
    }
    owed = subtractAmounts(owed, principal);
    rents.push({
      term,
      rentType: RENT_TYPE.rent,
      payStatus: PAY_STATUS.open,
      payDate: due.payDate,
      interestDays: daysBetween(payDate, due.payDate),
      currentRent: addAmounts(principal, interest),
      principal,
      interest,
      ...kept,
      remainingPrincipal: owed,
      at: due.at,
    });
    before = due;
    payDate = due.payDate;
  };

  for (const [place, part] of plan.parts.entries()) {
    // Pay days that were agreed one by one run through all parts.
    if (plan.isDated && place) break;
    const dues = duesOf(plan, part, before);
    let wanted: Wanted[] | undefined;
    for (const [at, due] of dues.entries()) {
      if (due.isAhead) break;
      const term = rents.length + 1;
      const kept = paid.get(term);
      if (kept) {
        wanted = undefined;
        add(due, { principal: readAmount(kept.principal), interest: readAmount(kept.interest) }, kept);
        continue;
      }
      const agreed = agreedFor(plan, part, term);
      const isFlat = part.algorithm === ALGORITHM.flatRate;
      const interestFor = (run: Run) =>
        roundTo(agreed.agreedInterest || 0) || (isFlat ? interestOn(plan.principal, due.own) : interestOn(owed, run));
      const interest = interestFor(due.run);
      // Later terms may be paid already: the last one that is open repays what those leave.
      const later = dues.slice(at + 1).map((_, place) => paid.get(term + 1 + place));
      const rest = subtractAmounts(
        owed,
        sumOf(later, (cell) => cell?.principal),
      );
      const isLast = later.every(Boolean);
      if (due.isGrace && !isLast) {
        add(due, { principal: 0, interest });
        continue;
      }
      wanted ??= wantedOf(part, owed, dues.slice(at));
      const next = wanted.shift();
      const fixed = agreedAmount(part, agreed, interest);
      const planned = fixed ?? next ?? { principal: 0 };
      const principal = planned.principal ?? subtractAmounts(planned.rent, interestFor(due.usual));
      const isTooMuch = Number(fixed?.principal) > rest;
      add(due, { principal: isLast && !isTooMuch ? rest : principal, interest }, undefined, rest);
    }
  }
  return rents;
}

export const isForTerm =
  (term: number) =>
  ({ startTerm, endTerm }: AgreedRow): boolean =>
    readAmount(startTerm) <= term && term <= readAmount(endTerm ?? startTerm);

function agreedFor({ isDated, agreed }: Plan, part: Part, term: number): AgreedRow {
  const { agreedPrincipal, agreedInterest } = part;
  return (isDated ? agreed[term - 1] : agreed.find(isForTerm(term))) ?? { agreedPrincipal, agreedInterest };
}

/** Without an agreed amount only interest is due. */
function agreedAmount({ algorithm }: Part, row: AgreedRow, interest: number): Wanted | undefined {
  if (algorithm === ALGORITHM.agreed) return { principal: roundTo(row.agreedPrincipal || 0) };
  if (algorithm !== ALGORITHM.agreedRents && algorithm !== ALGORITHM.agreedRentsInAdvance) return undefined;
  return { rent: roundTo(row.agreedRent || interest) };
}

/** How each rent follows from the one before: so many times as large, and so much more. */
const STEPS: Readonly<Record<string, (part: Part) => readonly [times: number, more: number]>> = {
  [ALGORITHM.equalRents]: () => [1, 0],
  [ALGORITHM.rising]: ({ tolerance }) => [1, tolerance],
  [ALGORITHM.falling]: ({ tolerance }) => [1, -tolerance],
  [ALGORITHM.risingByRatio]: ({ ratio }) => [ratio, 0],
  [ALGORITHM.fallingByRatio]: ({ ratio }) => [ratio, 0],
};

function wantedOf(part: Part, owed: number, dues: readonly Due[]): Wanted[] {
  const step = STEPS[part.algorithm]?.(part);
  if (!step) {
    const isEven = part.algorithm === ALGORITHM.equalPrincipal || part.algorithm === ALGORITHM.flatRate;
    const principal = isEven ? cents(new Exact(owed).div(dues.length)) : 0;
    return dues.map(() => ({ principal }));
  }
  // All rents together are worth what is owed, each discounted for the time until it falls due.
  let [times, more, discount, worth, extra] = [new Exact(1), new Exact(0), new Exact(1), new Exact(0), new Exact(0)];
  const sizes = dues.map(({ usual: { rate, length, year } }, at) => {
    if (at) [times, more] = [times.times(step[0]).round(DIGITS), more.plus(step[1])];
    discount = discount.div(new Exact(rate).times(length).div(new Exact(year).times(100)).plus(1));
    worth = worth.plus(times.times(discount)).round(DIGITS);
    extra = extra.plus(more.times(discount)).round(DIGITS);
    return { times, more };
  });
  const first = new Exact(owed).minus(extra).div(worth);
  return sizes.map((size) => ({ rent: cents(first.times(size.times).plus(size.more)) }));
}

/**
 * The interest that falls due before the rent starts; its terms have numbers of their own. Those that were paid stay, and
 * it runs on from the last of them.
 */
export function preRentsOf(plan: Plan, paid: readonly RentCell[] = []): RentCell[] {
  const until = paid.at(-1)?.payDate ?? '';
  let from = until || plan.paidOut;
  const days = preRentDays(plan).filter((day) => day > until);
  const others = days.map((payDate, at) => {
    const interestDays = daysBetween(from, payDate);
    const interest = interestOn(plan.principal, {
      rate: plan.parts[0].rate,
      length: interestDays,
      year: plan.yearDays,
    });
    from = payDate;
    return {
      term: paid.length + at + 1,
      rentType: RENT_TYPE.preRent,
      payStatus: PAY_STATUS.open,
      payDate,
      interestDays,
      currentRent: interest,
      principal: 0,
      interest,
      remainingPrincipal: plan.principal,
    };
  });
  return [...paid, ...others];
}
