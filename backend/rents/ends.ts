/**
 * What processes on paid-out loans leave behind. A good end releases the new schedules and brings what is due in line with
 * them; after any other the schedules are again what they were.
 */
import type { Guarantee } from '@/business/credit/records';
import { asksFor, CHANGE, chosenLoans, faultOfChanges } from '@/business/pricing/loanChanges';
import type { RentCell } from '@/business/pricing/schedules';
import type { Settlement } from '@/business/pricing/settlement';
import { listIn } from '@/core/values';
import type { Stored } from '../contract';
import { changeInPlace, need } from '../versions';
import type { ProcessEnd } from '../workflow/definition';
import { EngineFailure } from '../workflow/failure';
import { AMENDMENTS } from './amending';
import { extended, prepaid, settled } from './changes';
import {
  LOANS,
  releaseSchedule,
  restoreSchedule,
  scheduleDocumentOf,
  storeSchedule,
  taxOf,
  termsOf,
} from './documents';
import { renewReceivable } from './receivables';
import { ScheduleProblem, scheduleFrom } from './schedule';
import { changeSecurity } from './security';
import { objectionToSettlement, SETTLEMENTS } from './settling';
import { STARTS, startedTerms } from './starting';

function settleLoan({ outcome, store, record }: ProcessEnd, loan: Stored): void {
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
  const start = store.find(STARTS, String(context.rentId))?.content.formData;
  const loan = start && store.find(LOANS, String(start.loanUniqueId));
  if (!loan) return;
  if (outcome === 'approved') {
    changeInPlace(store, LOANS, loan.id, startedTerms(start), record.createdUserId);
  }
  settleLoan(end, loan);
}

/** Loans are paid back early or get more time, and others stand in for them. */
export function settleAmendment(end: ProcessEnd): void {
  const { outcome, context, store, record } = end;
  const request = store.find(AMENDMENTS, String(context.applyId))?.content.formData;
  if (!request || outcome !== 'approved') return;
  // What is left of each loan is checked as it is paid back.
  const fault = faultOfChanges(request, () => undefined);
  if (fault) throw new EngineFailure(fault.join(' / '));
  for (const { activationUniqueId, prepayDate, prepayAmt } of chosenLoans(request, CHANGE.prepayment)) {
    change(end, activationUniqueId, (cells) => prepaid(cells, prepayDate, prepayAmt));
  }
  for (const { activationUniqueId, extensionDate } of chosenLoans(request, CHANGE.extension)) {
    if (extensionDate) change(end, activationUniqueId, (cells) => extended(cells, extensionDate));
  }
  if (asksFor(request, CHANGE.guarantees)) {
    changeSecurity(store, request.custId, listIn<Guarantee>(request.guarantees), record.createdUserId);
  }
}

/** A loan is closed early. What is still open of it falls due on the day that was agreed. */
export function settleEarlyEnd(end: ProcessEnd): void {
  const { outcome, context, store } = end;
  const request = store.find(SETTLEMENTS, String(context.settlementId));
  if (!request || outcome !== 'approved') return;
  const objection = objectionToSettlement(request, store);
  if (objection) throw new EngineFailure(objection);
  const settlement = request.content.formData as Settlement;
  change(end, String(settlement.loanUniqueId), (cells) => settled(cells, settlement));
}

function change(end: ProcessEnd, loanId: string, changed: (cells: readonly RentCell[]) => RentCell[]): void {
  const { store, record } = end;
  const loan = need(store.find(LOANS, loanId));
  const cells = scheduleDocumentOf(store, loan.id)?.content.rentSchedule.rentCells ?? [];
  try {
    const tax = taxOf(store, loan.content.formData);
    storeSchedule(store, loan, scheduleFrom(changed(cells), tax, termsOf(store, LOANS, loan)), record.createdUserId);
  } catch (problem) {
    // Whoever approves reads why the case can't end like that.
    throw problem instanceof ScheduleProblem ? new EngineFailure(problem.message) : problem;
  }
  settleLoan(end, loan);
}
