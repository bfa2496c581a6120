/** How the rent of a paid-out loan starts: which loans wait for it, and what the process begins with. */
import { demandRoomForPaid } from '@backend/business/receipts/receivables';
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
import { demandTheirs, mayChangeCustomer } from '@backend/server/customerRights';
import { englishNameOf } from '@backend/server/customers';
import { text } from '@backend/server/texts';
import { changeInPlace, need, releasedOf, save, withFields } from '@backend/store/versions';
import type { Demanded, ProcessEnd, ProcessStart, Sent } from '@backend/workflow/definition';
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
import { isEmptyValue, listIn } from '@/core/values';
import type { ContextFacts } from '@/workflow/context';
import { demandTurn, faultOfTaken, lentLoan, loansAtWork } from './decidable';
import { settleLoan } from './outcomes';

export const STARTS = 'contract_startingRent_info';

const NO_LOAN = text(['请选择已放款的借据', 'Please choose a loan that was paid out']);
const STARTED = text(['该借据已起租', 'The rent of this loan has started']);

/** Only interest falls due on it, and no process decides on that yet. */
function awaitsStart(store: Store, loan: Stored, atWork = loansAtWork(store)): boolean {
  const rents = cellsOf(store, loan.id).filter(isRent);
  return (
    isEmptyValue(loan.content.formData.onHireStartDate) &&
    rents.some(({ rentType }) => rentType === RENT_TYPE.preRent) &&
    !rentPaidIn(rents) &&
    !atWork.has(loan.id)
  );
}

/** The loans whose rent the user can let start. */
export function loansToStart({ store, user }: Pick<ProcessStart, 'store' | 'user'>): Stored[] {
  const atWork = loansAtWork(store);
  return store
    .all(releasedOf(LOANS))
    .filter(
      (loan) =>
        mayChangeCustomer(String(loan.content.formData.custId), user, store) && awaitsStart(store, loan, atWork),
    );
}

/** The application names the loan, its days, and the day on which the rent was to start. */
export function beginRentStart(start: ProcessStart): ContextFacts {
  const { store, user, context } = start;
  const loan = store.find(releasedOf(LOANS), String(context.loanUniqueId ?? ''));
  if (!loan) throw new EngineFailure(NO_LOAN);
  const { loanNum, contractId, contractCode, custId, custName, loanAmount, actualLoanDate } = loan.content.formData;
  demandTheirs(start, custId, custName);
  if (!awaitsStart(store, loan)) {
    throw new EngineFailure(faultOfTaken(store, [loan.id]) ?? STARTED);
  }
  const rents = cellsOf(store, loan.id).filter(isRent);
  const formData = {
    loanUniqueId: loan.id,
    ...{ loanNum, contractId, contractCode, custId, custName, loanAmount },
    custEnglishName: englishNameOf(store, custId),
    loanDateReal: actualLoanDate,
    loanEndDate: rents.at(-1)?.payDate,
    onHireStartDate: rents.findLast(({ rentType }) => rentType === RENT_TYPE.preRent)?.payDate,
    ifFinancing: '0',
  };
  const { id } = save(store, STARTS, { schemaUniqueCode: 'startingRent', content: { formData } }, user.id);
  return { rentId: id, loanUniqueId: loan.id, custId, custName };
}

/** What a start changes in the terms of its loan: the day, what was agreed anew, and how the firm funds it. */
function startedTerms(start: RentStart) {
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

const rentPaidIn = (cells: readonly RentCell[]): RentCell | undefined =>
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
 * What is decided on is the schedule of the application as it stands, also when that was changed and nothing made of it. It goes
 * on from what was paid by now.
 */
export function handInRentStart({ store, user, context }: Sent): void {
  const start = need(store.find(STARTS, String(context.rentId)));
  if (isImported(store, startedLoan(store, start))) keepToStart(store, start, user.id);
  else demandMade(generateStarted(store, start, user.id));
}

/** Who decides sees a schedule that can come into force. */
export function demandStarted({ store, context, processId }: Demanded): void {
  const loanId = String(context.loanUniqueId);
  demandTurn(store, [loanId], processId);
  demandRoomForPaid(store, loanId);
  const inForce = cellsInForce(store, loanId);
  // Earlier versions made it from the terms all the same.
  if (isChanged(store, loanId) && !isDueAlike(cellsOf(store, loanId), inForce)) {
    throw new Unfit(onlyAsPlanned(inForce));
  }
}

/** Makes the schedule of the loan for this start, if the one that it has was made for another. */
function keepToStart(store: Store, start: Stored, by?: string): void {
  if (!isMadeFor(store, startedLoan(store, start))) demandMade(generateStarted(store, start, by));
}

function demandMade(made: ScheduleReply): void {
  if (!hasRows(made)) throw new EngineFailure(made.message ?? '');
}

/** The rent of a loan starts: from now on its day, and what was agreed anew, belong to the loan's terms. */
export function settleRentStart(end: ProcessEnd): void {
  const { outcome, context, store, record } = end;
  const start = store.find(STARTS, String(context.rentId));
  const loan = start && store.find(LOANS, String(start.content.formData.loanUniqueId));
  if (!loan) return;
  if (outcome === 'approved') {
    // The bank may have paid out meanwhile, on another day: the schedule of that day knows nothing of this start.
    keepToStart(store, start, record.createdUserId);
    changeInPlace(store, LOANS, loan.id, startedTerms(start.content.formData), record.createdUserId);
  }
  settleLoan(end, loan);
}
