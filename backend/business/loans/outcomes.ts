/**
 * What processes on paid-out loans leave behind. A good end releases the new schedules and brings what is due in line with
 * them; after any other the schedules are again what they were.
 */
import { renewReceivable } from '@backend/business/receipts/receivables';
import { ScheduleProblem } from '@backend/business/schedules/schedule';
import {
  cellsInForce,
  loanScheduleOf,
  releaseSchedule,
  restoreSchedule,
  storeSchedule,
} from '@backend/business/schedules/storedSchedules';
import type { Store, Stored } from '@backend/server/contract';
import type { ProcessEnd } from '@backend/workflow/definition';
import { Unfit } from '@backend/workflow/failure';
import type { RentCell, RentSchedule } from '@/business/schedules/records';
import { lentLoan } from './decidable';

export function settleLoan({ outcome, store, record }: ProcessEnd, loan: Stored): void {
  if (outcome !== 'approved') {
    restoreSchedule(store, loan.id);
    return;
  }
  putInForce(store, loan, record.createdUserId);
}

/** The schedule that was tried out is that of the loan from now on, and what is due follows it. */
export function putInForce(store: Store, loan: Stored, by?: string): void {
  releaseSchedule(store, loan, by);
  renewReceivable(store, loan, by);
}

export interface Changed {
  loan: Stored;
  schedule: RentSchedule;
}

/** The new schedule of a loan, from the one in force. Whoever sends or approves it reads why it can't be like that. */
export function changed(store: Store, loanId: unknown, changeIn: (cells: readonly RentCell[]) => RentCell[]): Changed {
  const loan = lentLoan(store, loanId);
  try {
    return { loan, schedule: loanScheduleOf(store, loan, changeIn(cellsInForce(store, loanId))) };
  } catch (problem) {
    throw problem instanceof ScheduleProblem ? new Unfit(problem.message) : problem;
  }
}

export function settleChanged(end: ProcessEnd, { loan, schedule }: Changed): void {
  storeSchedule(end.store, loan, schedule, end.record.createdUserId);
  settleLoan(end, loan);
}
