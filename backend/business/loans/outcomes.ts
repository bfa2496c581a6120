/**
 * What processes on paid-out loans leave behind. A good end releases the new schedules and brings what is due in line with
 * them; after any other the schedules are again what they were.
 */
import { openRentsOf } from '@backend/business/receipts/contractDebts';
import { receivableOf, renewReceivable } from '@backend/business/receipts/receivables';
import { extended, prepaid, settled } from '@backend/business/schedules/prepaidOrExtended';
import { ScheduleProblem, scheduleFrom } from '@backend/business/schedules/schedule';
import {
  cellsInForce,
  LOANS,
  releaseSchedule,
  restoreSchedule,
  storeSchedule,
  taxOf,
  termsOf,
} from '@backend/business/schedules/storedSchedules';
import type { Store, Stored } from '@backend/server/contract';
import { changeInPlace, save, withFields } from '@backend/store/versions';
import type { Demanded, ProcessEnd, Sent } from '@backend/workflow/definition';
import { Unfit } from '@backend/workflow/failure';
import {
  AMENDMENTS,
  asksFor,
  CHANGE,
  changedLoans,
  chosenLoans,
  faultOfChanges,
  type LoanAmendment,
} from '@/business/schedules/loanChanges';
import type { RentCell, RentSchedule } from '@/business/schedules/records';
import type { Settlement } from '@/business/schedules/settlement';
import { dayOf } from '@/core/dateUtil';
import { addAmounts } from '@/core/money';
import { requestIn } from './amendments';
import { demandPaidOut, demandTurn, lentLoan } from './decidable';
import { SETTLEMENTS } from './earlySettlement';
import { keepToStart, STARTS, startedTerms } from './rentStarts';
import { changeSecurity } from './security';

export function settleLoan({ outcome, store, record }: ProcessEnd, loan: Stored): void {
  if (outcome !== 'approved') {
    restoreSchedule(store, loan.id);
    return;
  }
  releaseSchedule(store, loan, record.createdUserId);
  renewReceivable(store, loan, record.createdUserId);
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

interface Changed {
  loan: Stored;
  schedule: RentSchedule;
}

/** The new schedule of a loan, from the one in force. Whoever sends or approves it reads why it can't be like that. */
function changed(store: Store, loanId: string, changeIn: (cells: readonly RentCell[]) => RentCell[]): Changed {
  const loan = lentLoan(store, loanId);
  try {
    const cells = changeIn(cellsInForce(store, loanId));
    return { loan, schedule: scheduleFrom(cells, taxOf(store, loan.content.formData), termsOf(store, LOANS, loan)) };
  } catch (problem) {
    throw problem instanceof ScheduleProblem ? new Unfit(problem.message) : problem;
  }
}

function amended(store: Store, request: LoanAmendment, today?: string): Changed[] {
  for (const id of changedLoans(request)) lentLoan(store, id);
  const fault = faultOfChanges(request, (id) => openRentsOf(receivableOf(store, id)), today);
  if (fault) throw new Unfit(fault);
  return [
    ...chosenLoans(request, CHANGE.prepayment).map(({ activationUniqueId, prepayDate, prepayAmt }) =>
      changed(store, activationUniqueId, (cells) => {
        const debts = receivableOf(store, activationUniqueId)?.content.debt;
        const collectedOn = (id?: string) => {
          const { collectedAmount, waivedAmount } = debts?.find((debt) => debt.id === id) ?? {};
          return addAmounts(collectedAmount, waivedAmount);
        };
        return prepaid(cells, prepayDate, prepayAmt, collectedOn);
      }),
    ),
    ...chosenLoans(request, CHANGE.extension).map(({ activationUniqueId, extensionDate }) =>
      changed(store, activationUniqueId, (cells) => extended(cells, extensionDate)),
    ),
  ];
}

/** From now on the request says how the loans stood when it was decided on. */
export function handInAmendment({ store, user, context, now }: Sent): void {
  const request = requestIn(store, context.applyId) ?? {};
  amended(store, request, dayOf(now));
  const document = store.find(AMENDMENTS, String(context.applyId ?? ''));
  if (document && document.content.formData !== request)
    save(store, AMENDMENTS, withFields(document, request), user.id);
}

export function demandAmendment({ store, context, processId }: Demanded): void {
  const request = requestIn(store, context.applyId) ?? {};
  demandTurn(store, changedLoans(request), processId);
  demandPaidOut(store, changedLoans(request));
  amended(store, request);
}

/** Loans are paid back early or get more time, and others stand in for them. */
export function settleAmendment(end: ProcessEnd): void {
  const { outcome, context, store, record } = end;
  const request = requestIn(store, context.applyId);
  if (!request || outcome !== 'approved') return;
  for (const { loan, schedule } of amended(store, request)) {
    storeSchedule(store, loan, schedule, record.createdUserId);
    settleLoan(end, loan);
  }
  if (asksFor(request, CHANGE.guarantees)) {
    changeSecurity(store, request, record.createdUserId);
  }
}

/** A loan is closed early. What is still open of it falls due on the day that was agreed. */
export function settleEarlyEnd(end: ProcessEnd): void {
  const { outcome, context, store, record } = end;
  const request = store.find(SETTLEMENTS, String(context.settlementId));
  if (!request || outcome !== 'approved') return;
  const settlement = request.content.formData as Settlement;
  const { loan, schedule } = changed(store, String(settlement.loanUniqueId), (cells) => settled(cells, settlement));
  storeSchedule(store, loan, schedule, record.createdUserId);
  settleLoan(end, loan);
}
