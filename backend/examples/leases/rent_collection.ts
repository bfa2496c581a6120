/*
 * Builds the rent schedules of the story's loans and quotations as released records. A loan starts
 * from its planned schedule, whose rent rows then take their amounts and status from the loan's
 * dues; a quotation keeps the schedule computed from its terms. Both depend on `today`, which is
 * why the examples are a function.
 */
import { isRent, PAY_STATUS, RENT_TYPE, type RentCell, ROW } from '@/business/pricing/schedules';
import type { ScheduleTerms } from '@/business/pricing/terms';
import { withDates } from '../../exampleDates';
import { identified } from '../../rents/documents';
import { scheduleFrom, scheduleOf } from '../../rents/schedule';
import { type Contract, contracts, depositOf, feeOf, find, type Loan, loans } from '../../story/deals';
import { quotations } from '../../story/quotations';
import { closingFeeOf, duesOf } from '../../story/receipts';
import { released } from '../../story/records';
import { wholeScheduleOf } from '../../story/schedules';

/** Leasebacks and factoring are loans in the eyes of the tax office. */
const taxOf = (kind: Contract['kind']) =>
  kind === 'direct lease' ? { rate: 13, isOnPrincipal: true } : { rate: 6, isOnPrincipal: false };

/**
 * With a rent of 1000, 1000 collected is paid, 400 partly paid and 0 open. Equality is tested
 * first, so a rent of 0 counts as paid.
 */
const statusOf = (rent: number, collected: number) =>
  collected === rent ? PAY_STATUS.paid : collected ? PAY_STATUS.partlyPaid : PAY_STATUS.open;

function scheduleOfLoan(loan: Loan, today: Date) {
  const { kind, customer } = find(contracts, loan.contract);
  const tax = taxOf(kind);
  const chargeList = [{ chargeType: '1', chargeAmount: feeOf(loan) }];
  const marginList = loan.deposit ? [{ payer: customer, marginCollectAmount: depositOf(loan) }] : [];
  const planned = wholeScheduleOf(loan, today, tax, { chargeList, marginList });
  // Keyed by term, so that each planned row can find its due below.
  const dues = new Map(duesOf(loan).map((due) => [due.term, due]));
  const prefix = loan.id.replace('loan', 'receivable');
  // `flatMap` lets a row vanish by returning an empty list.
  const cells = planned.rentCells.flatMap((cell): RentCell[] => {
    // Rows other than rents are marked as paid, except the row of the loan day, which gets no
    // status here.
    if (!isRent(cell)) return [{ ...cell, ...(cell.term !== ROW.loanDay && { payStatus: PAY_STATUS.paid }) }];
    if (cell.rentType === RENT_TYPE.preRent) {
      // Compared as text, which follows the calendar only while dates are written year first with
      // fixed widths. A payment due today is still open.
      const isPaid = String(cell.payDate) < withDates('{today}', today);
      return [{ ...cell, payStatus: isPaid ? PAY_STATUS.paid : PAY_STATUS.open }];
    }
    const due = dues.get(cell.term);
    // A planned rent without a due is dropped from the schedule.
    if (!due) return [];
    const { rent, principal, interest, left, collected } = due;
    const payStatus = statusOf(rent, collected);
    return [{ ...cell, currentRent: rent, principal, interest, remainingPrincipal: left, payStatus }];
  });
  const closingFee = closingFeeOf(loan);
  if (!closingFee) return { ...planned, rentCells: identified(cells, prefix) };
  // The closing fee takes the date of the last row but one. With fewer than two rows the date
  // stays undefined.
  const { payDate } = cells.at(-2) ?? {};
  const fee = { term: ROW.charge, payDate, chargeType: '3', chargeAmount: closingFee, payStatus: PAY_STATUS.paid };
  // The added fee calls for a schedule built anew from all rows. Ids are given afterwards, to the
  // rows of the new schedule.
  const closed = scheduleFrom([...cells, fee], tax);
  return { ...closed, rentCells: identified(closed.rentCells, prefix) };
}

export const examples = (today: Date) => [
  ...loans.map((loan) => {
    const { customer } = find(contracts, loan.contract);
    const rentSchedule = scheduleOfLoan(loan, today);
    const content = { quotationId: loan.id, quotationCommitId: `${loan.id}_1`, rentSchedule };
    // `loan3` gets its record under `rent3`, while the content still refers to the loan by its own
    // id.
    return released(
      loan.id.replace('loan', 'rent'),
      { custId: customer },
      { by: 'chenjing', on: loan.paidOut, content },
    );
  }),
  ...quotations.map(({ id, custId, terms, isDirect, by, on }) => {
    const { rentCells, ...more } = scheduleOf(
      withDates(terms as ScheduleTerms, today),
      taxOf(isDirect ? 'direct lease' : 'leaseback'),
    );
    const rentSchedule = { rentCells: identified(rentCells, id), ...more };
    const content = { quotationId: id, quotationCommitId: `${id}_1`, rentSchedule };
    return released(`rentof${id}`, { custId }, { by, on, content });
  }),
];
