/**
 * The whole schedule of a quotation, a contract or a loan, with what it yields. All schedules are made here, those of the
 * example data too.
 */
import { omit, partition } from 'lodash-es';
import { isRent, PAY_STATUS, RENT_TYPE, type RentCell, type RentSchedule, ROW } from '@/business/schedules/records';
import { ALGORITHM, isByRent, type ScheduleTerms } from '@/business/schedules/terms';
import { dayOf } from '@/core/dateUtil';
import { compareAmounts, readAmount, sumOf } from '@/core/money';
import { fundingOf } from './funding';
import { daysBetween } from './periods';
import { planOf } from './plan';
import { preRentsOf, rentsOf } from './rents';
import { cashFlowsOf, profitOf, type Tax, taxed } from './yields';

export { ScheduleProblem } from './plan';
export type { Tax } from './yields';

/** What there is already: terms that were paid, also in part, stay, and so do those due before a day. */
export interface Standing {
  before?: readonly RentCell[];
  keepsUntil?: string;
}

/** Throws a `ScheduleProblem` when the terms lead to no schedule. */
export function scheduleOf(
  terms: ScheduleTerms,
  tax: Tax,
  { before = [], keepsUntil = '' }: Standing = {},
): RentSchedule {
  const plan = planOf(terms);
  const standing = standingIn(before, RENT_TYPE.preRent, keepsUntil);
  const places = new Map<string, number>([[plan.rentStart, 0]]);
  const isEachAgreed = plan.parts.every(({ algorithm: one }) => one === ALGORITHM.agreed || isByRent(one));
  const rents = rentsOf(plan, standingIn(before, RENT_TYPE.rent, keepsUntil, isEachAgreed)).map(({ at, ...rent }) => {
    places.set(rent.payDate ?? '', at);
    return rent;
  });
  const last = rents.at(-1);
  const cells: RentCell[] = [
    { term: ROW.loanDay, payDate: plan.paidOut, remainingPrincipal: plan.principal },
    ...dueAtPayout(terms, plan.paidOut, before),
    ...preRentsOf(plan, [...standing.values()]),
    ...rents,
  ];
  const yearsTo = (day: string) => places.get(day) ?? daysBetween(plan.rentStart, day) / 365;
  const term = plan.isDated ? yearsTo(last?.payDate ?? '') / rents.length : plan.parts[0].months / 12;
  return completed(cells, tax, terms, { term, yearsTo });
}

/** A schedule whose rows came from elsewhere, such as a workbook: with its sums and what it yields. */
export function scheduleFrom(cells: readonly RentCell[], tax: Tax, terms: ScheduleTerms = {}): RentSchedule {
  const first = cells[0]?.payDate ?? '';
  const yearsTo = (day: string) => daysBetween(first, day) / 365;
  const rents = cells.filter(isRent);
  return completed(cells, tax, terms, { term: yearsTo(rents.at(-1)?.payDate ?? '') / rents.length, yearsTo });
}

/** Charges and deposits. */
function dueAtPayout(
  { chargeList = [], marginList = [] }: ScheduleTerms,
  payDate: string,
  before: readonly RentCell[],
) {
  const charges = chargeList.map(({ chargeType, chargeAmount, custId }) => {
    return { term: ROW.charge, payDate, chargeType, chargeAmount: readAmount(chargeAmount || 0), payer: custId };
  });
  const deposits = marginList.map(({ payer, marginCollectAmount }) => {
    return { term: ROW.deposit, payDate, chargeAmount: readAmount(marginCollectAmount || 0), payer };
  });
  return [charges, deposits].flatMap((rows) => withState(before, rows));
}

/** A workbook has the rents. On which day the loan is paid out, and what is due with that, its terms say. */
export function atPayout(cells: readonly RentCell[], terms: ScheduleTerms): RentCell[] {
  const payDate = dayOf(terms.startDate);
  const due = dueAtPayout(terms, payDate, cells);
  const others = cells.filter(({ term }) => term !== ROW.total && !due.some((row) => row.term === term));
  const [begun, rents] = partition(others, ({ term }) => term === ROW.loanDay);
  return [...begun.map((cell) => ({ ...cell, payDate })), ...due, ...rents];
}

function completed(
  cells: readonly RentCell[],
  tax: Tax,
  terms: ScheduleTerms,
  timed: Parameters<typeof profitOf>[2],
): RentSchedule {
  const rows = cells
    .filter(({ term }) => term !== ROW.total)
    .map((cell) => (isRent(cell) ? taxed(omit(cell, 'purchasePrice'), tax) : cell));
  // The asset is bought with the last rent, whichever that is now.
  const last: RentCell | undefined = rows.findLast(isRent);
  if (last && terms.purchasePrice) last.purchasePrice = readAmount(terms.purchasePrice);
  const cashFlows = cashFlowsOf(rows, tax);
  const funding = fundingOf(terms);
  return {
    rentCells: withTotal(rows),
    ...(funding.length && { financeRentCells: withTotal(funding) }),
    cashFlows,
    profit: profitOf(rows, cashFlows, timed),
  };
}

function withTotal(rows: readonly RentCell[]): RentCell[] {
  const sums = ['currentRent', 'principal', 'interest', 'chargeAmount'] as const;
  return [...rows, { term: ROW.total, ...Object.fromEntries(sums.map((name) => [name, sumOf(rows, name)])) }];
}

/** What is due at the start, with what was paid on it: rows of a kind keep their places. */
function withState(before: readonly RentCell[], rows: readonly RentCell[]): RentCell[] {
  return rows
    .filter(({ chargeAmount }) => chargeAmount)
    .map((row, at) => {
      const known = before.filter(({ term }) => term === row.term)[at];
      if (!known?.payStatus) return row;
      const isRaised = compareAmounts(row.chargeAmount, known.chargeAmount) > 0;
      const payStatus = isRaised && isTouched(known) ? PAY_STATUS.partlyPaid : known.payStatus;
      return { ...row, payStatus };
    });
}

const isTouched = ({ payStatus }: RentCell) => payStatus === PAY_STATUS.paid || payStatus === PAY_STATUS.partlyPaid;

/** All rents up to the last one on which something was paid; where each has amounts of its own, only those that were paid. */
function standingIn(
  before: readonly RentCell[],
  rentType: string,
  until: string,
  isEachAgreed = false,
): ReadonlyMap<number, RentCell> {
  const rents = before.filter((cell) => isRent(cell) && (cell.rentType ?? RENT_TYPE.rent) === rentType);
  const isStanding = (cell: RentCell) => isTouched(cell) || String(cell.payDate) < until;
  const paid = isEachAgreed ? rents.filter(isStanding) : rents.slice(0, rents.findLastIndex(isStanding) + 1);
  return new Map(paid.map((cell) => [cell.term, cell]));
}
