/** The schedules of the loans as they stand: what was paid on them, and how one ended early. */
import { scheduleFrom } from '@backend/business/schedules/schedule';
import { identified } from '@backend/business/schedules/storedSchedules';
import { type Contract, contracts, depositOf, feeOf, find, type Loan } from '@backend/story/deals';
import { closingFeeOf, duesOf } from '@backend/story/receipts';
import { wholeScheduleOf } from '@backend/story/schedules';
import {
  COMPENSATION,
  isRent,
  PAY_STATUS,
  RENT_TYPE,
  type RentCell,
  type RentSchedule,
  ROW,
} from '@/business/schedules/records';
import { statusOf } from '../../receivables';

/** Leasebacks and factoring are loans in the eyes of the tax office. */
export const taxOf = (kind: Contract['kind']) =>
  kind === 'direct lease' ? { rate: 13, isOnPrincipal: true } : { rate: 6, isOnPrincipal: false };

/**
 * Plans the whole schedule first, then lays over it what the dues of the loan say was paid. A loan
 * with a closing fee gets one more row, and its schedule is worked out anew from the changed rows.
 */
export function scheduleOfLoan(loan: Loan, today: Date): RentSchedule {
  const { kind, customer } = find(contracts, loan.contract);
  const tax = taxOf(kind);
  const chargeList = [{ chargeType: '1', chargeAmount: feeOf(loan) }];
  const marginList = loan.deposit ? [{ payer: customer, marginCollectAmount: depositOf(loan) }] : [];
  const planned = wholeScheduleOf(loan, today, tax, { chargeList, marginList });
  // Looked up by term below; if two dues had the same term, the later one would win.
  const dues = new Map(duesOf(loan).map((due) => [due.term, due]));
  // Gives the rows ids of their own: loan6 becomes receivable6.
  const prefix = loan.id.replace('loan', 'receivable');
  const cells = planned.rentCells.flatMap((cell): RentCell[] => {
    if (cell.term === ROW.loanDay || cell.term === ROW.total) return [cell];
    // Rows other than rents count as paid.
    if (!isRent(cell)) return [{ ...cell, payStatus: PAY_STATUS.paid }];
    if (cell.rentType === RENT_TYPE.preRent) {
      // With preRentsPaid at 2, terms 1 and 2 are paid and term 3 is open. Without a value the
      // limit is 0, so term 1 is open already.
      return [{ ...cell, payStatus: cell.term <= (loan.preRentsPaid ?? 0) ? PAY_STATUS.paid : PAY_STATUS.open }];
    }
    const due = dues.get(cell.term);
    // A planned rent with no due is dropped, so the schedule holds only the terms that duesOf
    // knows.
    if (!due) return [];
    const { rent, principal, interest, left, collected } = due;
    // The state follows from the two amounts and is not stored with the due.
    const payStatus = statusOf({ planCollectAmount: rent, collectedAmount: collected });
    return [{ ...cell, currentRent: rent, principal, interest, remainingPrincipal: left, payStatus }];
  });
  const closingFee = closingFeeOf(loan);
  if (!closingFee) return { ...planned, rentCells: identified(cells, prefix) };
  // The fee takes the date of the row before the last one. With fewer than two rows the empty
  // object leaves payDate undefined.
  const { payDate } = cells.at(-2) ?? {};
  const fee = {
    term: ROW.charge,
    payDate,
    chargeType: COMPENSATION,
    chargeAmount: closingFee,
    payStatus: PAY_STATUS.paid,
  };
  // The fee has to be among the rows before this call, and the ids are given after it, so that
  // they cover the rows it returns.
  const closed = scheduleFrom([...cells, fee], tax);
  return { ...closed, rentCells: identified(closed.rentCells, prefix) };
}
