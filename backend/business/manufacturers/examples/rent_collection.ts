/** The schedules of the lessees' quotations and loans. */

import { taxOf } from '@backend/business/receipts/examples/parts/rents';
import { termsLent, termsQuoted } from '@backend/business/schedules/lesseeTerms';
import { scheduleOf } from '@backend/business/schedules/schedule';
import { identified } from '@backend/business/schedules/storedSchedules';
import { withDates } from '@backend/exampleData/dates';
import {
  formerProgramme,
  type Lent,
  type Lessee,
  lent,
  lessees,
  loanOf,
  programme,
  quotationOf,
} from '@backend/story/manufacturer';
import { day, released, written } from '@backend/story/records';
import type { LesseeQuotation } from '@/business/manufacturers/records';
import { PAY_STATUS } from '@/business/schedules/records';
import type { ScheduleTerms } from '@/business/schedules/terms';

/**
 * Reckons a schedule and gives its cells ids that are made from the id of the quotation or loan.
 */
const scheduleFor = (id: string, terms: ScheduleTerms, today: Date, payStatus: string = PAY_STATUS.open) => {
  // Example dates are counted from today, so they are turned into real ones before the schedule is
  // reckoned.
  const { rentCells, ...more } = scheduleOf(withDates(terms, today), taxOf('direct lease'));
  // Cells that got no id have no status either. The others share one, so a schedule is either open
  // or paid throughout.
  return { ...more, rentCells: identified(rentCells, id).map((cell) => (cell.id ? { ...cell, payStatus } : cell)) };
};

/**
 * The field is called quotationId, but in the schedule of a loan it holds the id of the loan.
 */
const content = (id: string, rentSchedule: object) => ({ quotationId: id, quotationCommitId: `${id}_1`, rentSchedule });

/**
 * Quotations of the former programme are reckoned with this same day, too.
 */
const quoted = (quotation: LesseeQuotation) => termsQuoted(quotation, day(-35));

/**
 * The example receivables use this as well, so a change here moves the debts along with the rents.
 */
export const scheduleLent = (lessee: Lessee & { loan: string }, today: Date) => {
  // A lessee need not have isPaidUp, and without it the rents stay open.
  const isPaidUp = 'isPaidUp' in lessee && Boolean((lessee as Lent).isPaidUp);
  const terms = termsLent(lessee.loan, loanOf(lessee), quotationOf(lessee));
  return scheduleFor(lessee.loan, terms, today, isPaidUp ? PAY_STATUS.paid : PAY_STATUS.open);
};

export const examples = (today: Date) => [
  ...[...lessees, ...lent].map((lessee) => {
    // The lessee knows its project, and the project decides which manufacturer the schedule
    // belongs to.
    const custId = lessee.project === programme.id ? programme.manufacturer : formerProgramme.manufacturer;
    const origin = { on: -35, content: content(lessee.id, scheduleFor(lessee.id, quoted(quotationOf(lessee)), today)) };
    return released(`rentof${lessee.id}`, { custId }, origin);
  }),
  ...lessees.flatMap((lessee) => {
    const { loan } = lessee;
    // Without a loan there is just the schedule of the quotation.
    if (!loan) return [];
    // Past the check loan is a string, and putting it in again tells the type so, as scheduleLent
    // demands it.
    const origin = { on: -4, content: content(loan, scheduleLent({ ...lessee, loan }, today)) };
    return written(loan.replace('loan', 'rent'), { custId: programme.manufacturer }, origin);
  }),
  ...lent.map((lessee) =>
    released(
      lessee.loan.replace('loan', 'rent'),
      { custId: formerProgramme.manufacturer },
      { on: -440, content: content(lessee.loan, scheduleLent(lessee, today)) },
    ),
  ),
];
