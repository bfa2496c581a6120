/** The schedule of a loan whose rent starts, from the application as it was saved. It is a draft until that is approved. */
import {
  cellsInForce,
  cellsOf,
  cellsSoFar,
  generate,
  isAsPlanned,
  isDueAlike,
  isMadeFor,
  LOANS,
  loanScheduleOf,
  storeSchedule,
  termsOf,
} from '@backend/business/schedules/storedSchedules';
import type { Store, Stored } from '@backend/server/contract';
import { need, save, withFields } from '@backend/store/versions';
import { EngineFailure, Unfit } from '@backend/workflow/failure';
import { pick } from 'lodash-es';
import {
  hasRows,
  isRent,
  PAY_STATUS,
  RENT_TYPE,
  type RentCell,
  type ScheduleReply,
} from '@/business/schedules/records';
import { FUNDING, faultOfStartDay, faultsOfFunding, type RentStart } from '@/business/schedules/rentStart';
import { ALGORITHM } from '@/business/schedules/terms';
import { dayOf } from '@/core/dateUtil';
import { listIn } from '@/core/values';
import { lentLoan } from './decidable';

export const STARTS = 'contract_startingRent_info';

/** What a start changes in the terms of its loan: the day, what was agreed anew, and how the firm funds it. */
export function startedTerms(start: RentStart) {
  const { onHireStartDate, agreedRepayMent, algorithmItemInfo } = start;
  return {
    onHireStartDate,
    ...(agreedRepayMent?.length && { agreedRepayMent }),
    ...(algorithmItemInfo?.length && { algorithmItemInfo }),
    ...pick(start, FUNDING),
  };
}

/** The loan as it will be. */
export const startedLoan = (store: Store, { content: { formData } }: Stored): Stored =>
  withFields(lentLoan(store, formData.loanUniqueId), startedTerms(formData));

/** Renews the schedule of the loan, from the application as it was saved. */
export function generateStarted(store: Store, start: Stored, by?: string): ScheduleReply {
  const loan = startedLoan(store, start);
  const started = start.content.formData as RentStart;
  const fault = faultOfStartDay(started, cellsSoFar(store, loan.id)) ?? faultsOfFunding(started)[0];
  if (fault) return { message: fault.join(' / ') };
  const cells = cellsInForce(store, loan.id);
  const paid = rentPaidIn(cells);
  const reason = isChanged(store, loan.id) ? onlyAsPlanned(cells) : paid && onlyAsPaid(cells, paid);
  return reason ? keepStanding(store, loan, started, reason, by) : generate(store, LOANS, loan, by);
}

/**
 * Whoever works on a start goes on from what the bank has paid out in the end. Where no schedule comes of that, the next step
 * says why.
 */
export function startAnew(store: Store, id: unknown, { now, isTried }: { now: Stored; isTried: boolean }, by?: string) {
  const { loanAmount, actualLoanDate } = now.content.formData;
  const fields = { loanAmount, loanDateReal: dayOf(actualLoanDate) };
  const start = save(store, STARTS, withFields(need(store.find(STARTS, String(id))), fields), by);
  if (isTried) generateStarted(store, start, by);
}

/** Something was approved since the payout that the terms know nothing of: they would undo it. */
function isChanged(store: Store, loanId: string): boolean {
  const loan = lentLoan(store, loanId);
  return !isImported(store, loan) && !isAsPlanned(store, LOANS, loan);
}

const isImported = (store: Store, loan: Stored): boolean =>
  String(termsOf(store, LOANS, loan).algTemplate) === ALGORITHM.imported;

const plannedStart = (cells: readonly RentCell[]) =>
  cells.findLast(({ rentType }) => rentType === RENT_TYPE.preRent)?.payDate;

const onlyAsPlanned = (cells: readonly RentCell[]): string => {
  const day = plannedStart(cells);
  return `还款计划已经审批变更，只能按计划于${day}起租；改期须先调整合同 / The schedule was changed by an approval, so the rent starts on ${day}; for another day, the contract has to be adjusted first`;
};

export const rentPaidIn = (cells: readonly RentCell[]): RentCell | undefined =>
  cells.find(
    (cell) =>
      isRent(cell) && cell.rentType !== RENT_TYPE.preRent && (cell.payStatus ?? PAY_STATUS.open) !== PAY_STATUS.open,
  );

/** A rent that was paid ahead stays on its day, and others can't move past it. */
const onlyAsPaid = (cells: readonly RentCell[], { term }: RentCell): string => {
  const day = plannedStart(cells);
  return `第${term}期已有还款，只能按计划于${day}起租；改期须先反冲 / Money came in for term ${term}, so the rent starts on ${day}; for another day, that has to be reversed first`;
};

function keepStanding(store: Store, loan: Stored, start: RentStart, reason: string, by?: string): ScheduleReply {
  const cells = cellsInForce(store, loan.id);
  const isAgreedAnew = listIn(start.agreedRepayMent).length > 0 || listIn(start.algorithmItemInfo).length > 0;
  if (dayOf(start.onHireStartDate) !== plannedStart(cells) || isAgreedAnew) return { message: reason };
  const schedule = loanScheduleOf(store, loan, cells);
  return storeSchedule(store, loan, schedule, by).content.rentSchedule;
}

/**
 * What is handed in has the schedule of the application as it stands, also when that was changed and nothing made of it. It goes
 * on from what was paid by now.
 */
export function remakeStarted(store: Store, start: Stored, by?: string): void {
  if (isImported(store, startedLoan(store, start))) keepToStart(store, start, by);
  else demandMade(generateStarted(store, start, by));
}

/** Makes the schedule of the loan for this start, if the one that it has was made for another. */
export function keepToStart(store: Store, start: Stored, by?: string): void {
  if (!isMadeFor(store, startedLoan(store, start))) demandMade(generateStarted(store, start, by));
}

function demandMade(made: ScheduleReply): void {
  if (!hasRows(made)) throw new EngineFailure(made.message ?? '');
}

/** What was approved of the schedule before is still in it: earlier versions made it from the terms all the same. */
export function demandApproved(store: Store, loanId: string): void {
  const inForce = cellsInForce(store, loanId);
  if (isChanged(store, loanId) && !isDueAlike(cellsOf(store, loanId), inForce)) {
    throw new Unfit(onlyAsPlanned(inForce));
  }
}
