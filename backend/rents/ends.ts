/**
 * What processes on paid-out loans leave behind. A good end releases the new schedules and brings what is due in line with
 * them; after any other the schedules are again what they were.
 */
import type { Guarantee } from '@/business/credit/records';
import { asksFor, CHANGE, chosenLoans, faultOfChanges } from '@/business/pricing/loanChanges';
import { listIn } from '@/core/values';
import type { Store, Stored } from '../contract';
import { changeInPlace, need } from '../versions';
import type { ProcessEnd } from '../workflow/definition';
import { EngineFailure } from '../workflow/failure';
import { AMENDMENTS } from './amending';
import { extended, prepaid } from './changes';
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
  const change = (loanId: string, changed: typeof prepaid | typeof extended, ...how: [unknown, unknown]) => {
    const loan = need(store.find(LOANS, loanId));
    storeChanged(store, loan, changed, how, record.createdUserId);
    settleLoan(end, loan);
  };
  for (const row of chosenLoans(request, CHANGE.prepayment)) {
    change(row.activationUniqueId, prepaid, row.prepayDate, row.prepayAmt);
  }
  for (const row of chosenLoans(request, CHANGE.extension)) {
    if (row.extensionDate) change(row.activationUniqueId, extended, row.extensionDate, undefined);
  }
  if (asksFor(request, CHANGE.guarantees)) {
    changeSecurity(store, request.custId, listIn<Guarantee>(request.guarantees), record.createdUserId);
  }
}

function storeChanged(
  store: Store,
  loan: Stored,
  changed: typeof prepaid | typeof extended,
  how: [unknown, unknown],
  by?: string,
): void {
  const cells = scheduleDocumentOf(store, loan.id)?.content.rentSchedule.rentCells ?? [];
  try {
    const tax = taxOf(store, loan.content.formData);
    storeSchedule(store, loan, scheduleFrom(changed(cells, ...how), tax, termsOf(store, LOANS, loan)), by);
  } catch (problem) {
    // Whoever approves reads why the case can't end like that.
    throw problem instanceof ScheduleProblem ? new EngineFailure(problem.message) : problem;
  }
}
