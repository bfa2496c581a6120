/** The rents of loans as lists show them: a row for each term, with what was paid of it. */
import { receivableOf } from '@backend/business/receipts/receivables';
import { daysBetween } from '@backend/business/schedules/periods';
import { scheduleInForce } from '@backend/business/schedules/storedSchedules';
import type { Store, Stored } from '@backend/server/contract';
import { englishNameOf } from '@backend/server/customers';
import { oncePerDocument } from '@backend/store/finding';
import { pick } from 'lodash-es';
import type { Receivable } from '@/business/receipts/receivables';
import { isOwed, isRent, PAY_STATUS, type ScheduleDocument } from '@/business/schedules/records';

const OF_LOAN = ['custId', 'custName', 'loanNum', 'contractCode'];
const OF_TERM = ['term', 'rentType', 'payDate', 'currentRent', 'principal', 'interest', 'remainingPrincipal'] as const;

/**
 * Does all the looking up, so that rowsOf works on documents and plain values alone. The day is
 * passed in as well, because overdueDays changes with it.
 */
export const rentRowsOf = (store: Store, loan: Stored, today: string) =>
  rowsOf(
    loan,
    scheduleInForce(store, loan.id),
    receivableOf(store, loan.id),
    englishNameOf(store, loan.content.formData.custId),
    today,
  );

const rowsOf = oncePerDocument(
  (
    loan: Stored,
    schedule: ScheduleDocument | undefined,
    receivable: Receivable | undefined,
    custEnName: string | undefined,
    today: string,
  ) => {
    // A loan without a schedule in force gives an empty list, not an error.
    const cells = schedule?.content.rentSchedule.rentCells ?? [];
    // A debt carries the id of the schedule cell it came from, which is how payments find their
    // term. Without a receivable the map is empty and every collectedAmount is 0.
    const debts = new Map(receivable?.content.debt.map((debt) => [debt.id, debt]));
    const common = { ...pick(loan.content.formData, OF_LOAN), custEnName, content: { loanId: loan.id } };
    // Only an owed term whose day is before today is overdue: due on 2026-05-13, it is 7 days late
    // on 2026-05-20, while one due today shows 0.
    return cells.filter(isRent).map((cell) => ({
      id: cell.id,
      uniqueId: cell.id,
      ...common,
      ...pick(cell, OF_TERM),
      payStatus: cell.payStatus ?? PAY_STATUS.open,
      overdueDays: isOwed(cell) && cell.payDate && cell.payDate < today ? daysBetween(cell.payDate, today) : 0,
      collectedAmount: debts.get(cell.id ?? '')?.collectedAmount ?? 0,
    }));
  },
);
