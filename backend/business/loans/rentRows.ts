/** The rents of loans as lists show them: a row for each term, with what was paid of it. */
import { receivableOf } from '@backend/business/receipts/receivables';
import { daysBetween } from '@backend/business/schedules/periods';
import { cellsInForce } from '@backend/business/schedules/storedSchedules';
import type { Store, Stored } from '@backend/server/contract';
import { englishNameOf } from '@backend/server/customers';
import { pick } from 'lodash-es';
import { isRent, PAY_STATUS } from '@/business/schedules/records';

const OF_LOAN = ['custId', 'custName', 'loanNum', 'contractCode'];
const OF_TERM = ['term', 'rentType', 'payDate', 'currentRent', 'principal', 'interest', 'remainingPrincipal'] as const;

export function rentRowsOf(store: Store, loan: Stored, today: string) {
  const cells = cellsInForce(store, loan.id);
  const debts = new Map(receivableOf(store, loan.id)?.content.debt.map((debt) => [debt.id, debt]));
  const common = {
    ...pick(loan.content.formData, OF_LOAN),
    custEnName: englishNameOf(store, loan.content.formData.custId),
    content: { loanId: loan.id },
  };
  return cells.filter(isRent).map((cell) => ({
    id: cell.id,
    uniqueId: cell.id,
    ...common,
    ...pick(cell, OF_TERM),
    payStatus: cell.payStatus ?? PAY_STATUS.open,
    overdueDays:
      cell.payStatus !== PAY_STATUS.paid && cell.payDate && cell.payDate < today ? daysBetween(cell.payDate, today) : 0,
    collectedAmount: debts.get(cell.id ?? '')?.collectedAmount ?? 0,
  }));
}
