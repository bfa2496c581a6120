/**
 * The schedule of a loan that is adjusted: what fell due before the adjustment stays, and what was paid; the other terms have
 * the amounts, or days, that were typed for them. It is a draft until the adjustment is approved.
 */
import { repaymentsOf } from '@backend/business/schedules/payouts';
import { isForTerm } from '@backend/business/schedules/rents';
import { scheduleOf } from '@backend/business/schedules/schedule';
import {
  cellsInForce,
  cellsSoFar,
  isDueAlike,
  LOANS,
  orMessage,
  storeSchedule,
  taxOf,
  termsOf,
} from '@backend/business/schedules/storedSchedules';
import type { Store, Stored } from '@backend/server/contract';
import { need, save, withFields } from '@backend/store/versions';
import { isFixed } from '@/business/schedules/planRows';
import {
  hasRows,
  isRent,
  PAY_STATUS,
  RENT_TYPE,
  type RentCell,
  ROW,
  type ScheduleReply,
} from '@/business/schedules/records';
import { type AgreedRow, ALGORITHM, disableAgreedMent, isByRent, type ScheduleTerms } from '@/business/schedules/terms';
import { dayOf } from '@/core/dateUtil';
import { readAmount, sameAmount, sumOf } from '@/core/money';
import { listIn } from '@/core/values';
import { lentLoan } from './decidable';

export const ADJUSTMENTS = 'contract_adjust_info';

const CHANGED_OTHERWISE =
  '还款计划已经审批变更，只能下载租金表修改后导入 / The schedule was changed by an approval: it can only be downloaded, changed and imported';

export const adjustedLoan = (store: Store, { content }: Stored): Stored => lentLoan(store, content.formData.loanId);

/** A row for each term: as it was typed, or as it stands. What was paid since stays as it was paid. */
export function agreedRows(store: Store, adjustment: Stored): AgreedRow[] {
  const loan = adjustedLoan(store, adjustment);
  const typed = listIn<AgreedRow>(adjustment.content.formData.agreedRepayMent);
  if (!typed.length) return rowsFrom(store, adjustment, loan, cellsSoFar(store, loan.id));
  const standing = rowsFrom(store, adjustment, loan, cellsInForce(store, loan.id));
  return typed.map((row, at) => {
    const now = standing[at];
    return now && isFixed(now) ? now : row;
  });
}

function rowsFrom(store: Store, adjustment: Stored, loan: Stored, cells: readonly RentCell[]): AgreedRow[] {
  const terms = termsOf(store, LOANS, loan);
  const agreed = disableAgreedMent(terms) ? [] : listIn<AgreedRow>(terms.agreedRepayMent);
  const adjDate = dayOf(adjustment.content.formData.adjDate);
  // At a flat rate interest doesn't depend on what is repaid; other interest that wasn't agreed follows from the new principal.
  const isFlat = String(terms.algTemplate) === ALGORITHM.flatRate;
  const rents = cells.filter((cell) => isRent(cell) && cell.rentType !== RENT_TYPE.preRent);
  return rents.map(({ term, payDate = '', principal, interest, currentRent, payStatus }) => {
    const stays = payDate < adjDate || payStatus !== PAY_STATUS.open;
    const isAgreed = stays || isFlat || Boolean(agreed.find(isForTerm(term))?.agreedInterest);
    return {
      key: term,
      term,
      startTerm: term,
      endTerm: term,
      algTemplate: ALGORITHM.agreed,
      payDate,
      agreedPrincipal: principal,
      agreedInterest: isAgreed ? interest : 0,
      agreedRent: currentRent,
      payStatus: stays ? '1' : '0',
    };
  });
}

/** What a loan is repaid by from then on: each term has a row of its own. */
export function agreedTerms(store: Store, loan: Stored, rows: readonly AgreedRow[]): Partial<ScheduleTerms> {
  const { algTemplate } = termsOf(store, LOANS, loan);
  return {
    algTemplate: isByRent(algTemplate) ? algTemplate : ALGORITHM.agreed,
    rateSubsection: '0',
    gracePeriod: 0,
    agreedRepayMent: [...rows],
  };
}

const scheduleWith = (store: Store, adjustment: Stored, rows: readonly AgreedRow[], before: readonly RentCell[]) => {
  const loan = adjustedLoan(store, adjustment);
  const terms = { ...termsOf(store, LOANS, loan), ...agreedTerms(store, loan, rows) };
  const keepsUntil = dayOf(adjustment.content.formData.adjDate);
  return scheduleOf(terms, taxOf(store, loan.content.formData), { before, keepsUntil });
};

/** Rows that change nothing have to leave everything as it is, or something that was approved would be lost. */
export function objectionToTyping(store: Store, adjustment: Stored): string | undefined {
  const loan = adjustedLoan(store, adjustment);
  const inForce = cellsInForce(store, loan.id);
  const rows = rowsFrom(store, adjustment, loan, inForce);
  const unchanged = orMessage<ScheduleReply>(() => scheduleWith(store, adjustment, rows, inForce));
  const isKept =
    hasRows(unchanged) &&
    isDueAlike(unchanged.rentCells, inForce) &&
    sameAmount(chargedBy(unchanged.rentCells), chargedBy(inForce));
  return isKept ? undefined : CHANGED_OTHERWISE;
}

/** What an early end costs stands beside its rents, and in no terms. */
const chargedBy = (cells: readonly RentCell[]): number =>
  sumOf(
    cells.filter(({ term }) => term === ROW.charge),
    'chargeAmount',
  );

/** Makes the schedule of the rows that were typed. The answer has rows, or says why there are none. */
export function makeAdjusted(store: Store, adjustment: Stored, by?: string): ScheduleReply {
  const loan = adjustedLoan(store, adjustment);
  const objection = objectionToTyping(store, adjustment);
  if (objection) return { message: objection };
  return orMessage(() => {
    const schedule = scheduleWith(store, adjustment, agreedRows(store, adjustment), cellsSoFar(store, loan.id));
    return storeSchedule(store, loan, schedule, by).content.rentSchedule;
  });
}

interface PaidOut {
  before: Stored;
  now: Stored;
  /** Whether somebody had the new schedule made already. */
  isTried: boolean;
}

/**
 * Whoever works on an adjustment goes on from what the bank has paid out in the end. Where no schedule comes of that, the next
 * step says why.
 */
export function adjustAnew(store: Store, id: unknown, { before, now, isTried }: PaidOut, by?: string): void {
  const adjustment = need(store.find(ADJUSTMENTS, String(id)));
  const [was, { loanAmount, actualLoanDate }] = [before.content.formData, now.content.formData];
  const rows = [...listIn<AgreedRow>(adjustment.content.formData.agreedRepayMent)];
  const typed = { agreedRepayMent: rows, startDate: dayOf(was.actualLoanDate) };
  const paidOut = { payDate: dayOf(actualLoanDate), payAmount: readAmount(loanAmount) };
  const agreedRepayMent = repaymentsOf(typed, readAmount(was.loanAmount), paidOut);
  const renewed = save(store, ADJUSTMENTS, withFields(adjustment, { loanAmount, agreedRepayMent }), by);
  if (isTried && agreedRepayMent.length) makeAdjusted(store, renewed, by);
}
