/** The rent of a paid-out loan starts: which loans wait for that, and what becomes of them. */
import { demandRoomForPaid } from '@backend/business/receipts/receivables';
import { cellsOf, LOANS } from '@backend/business/schedules/storedSchedules';
import type { Store, Stored } from '@backend/server/contract';
import { demandTheirs, mayChangeCustomer } from '@backend/server/customerRights';
import { englishNameOf } from '@backend/server/customers';
import { text } from '@backend/server/texts';
import { changeInPlace, need, releasedOf, save } from '@backend/store/versions';
import type { Demanded, ProcessEnd, ProcessStart, Sent } from '@backend/workflow/definition';
import { EngineFailure } from '@backend/workflow/failure';
import { isRent, RENT_TYPE, type RentCell } from '@/business/schedules/records';
import { dayOf } from '@/core/dateUtil';
import { isEmptyValue } from '@/core/values';
import type { ContextFacts } from '@/workflow/context';
import { demandTurn, faultOfTaken, loansAtWork } from './decidable';
import { settleLoan } from './outcomes';
import { demandApproved, keepToStart, remakeStarted, rentPaidIn, STARTS, startedTerms } from './startedSchedules';

const NO_LOAN = text(['请选择已放款的借据', 'Please choose a loan that was paid out']);
const STARTED = text(['该借据已起租', 'The rent of this loan has started']);
const ENDS_BEFORE = text(['该借据在起租前已到期，无需起租', 'This loan ends before its rent would start']);

/** Only interest has fallen due on it, whatever was paid ahead, and no process decides on that yet. */
function awaitsStart(store: Store, loan: Stored, now: Date, atWork = loansAtWork(store)): boolean {
  const rents = cellsOf(store, loan.id).filter(isRent);
  const due = rents.filter(({ payDate = '' }) => payDate <= dayOf(now));
  return (
    isEmptyValue(loan.content.formData.onHireStartDate) &&
    rents.some(({ rentType }) => rentType === RENT_TYPE.preRent) &&
    !rentPaidIn(due) &&
    !endsBefore(rents) &&
    !atWork.has(loan.id)
  );
}

const plannedStart = (rents: readonly RentCell[]): string | undefined =>
  rents.findLast(({ rentType }) => rentType === RENT_TYPE.preRent)?.payDate;

/** All of it is paid back early, by the day on which its rent was to start. */
const endsBefore = (rents: readonly RentCell[]): boolean => plannedStart(rents) === rents.at(-1)?.payDate;

/** The loans whose rent the user can let start. */
export function loansToStart({ store, user, now }: Pick<ProcessStart, 'store' | 'user' | 'now'>): Stored[] {
  const atWork = loansAtWork(store);
  return store
    .all(releasedOf(LOANS))
    .filter(
      (loan) =>
        mayChangeCustomer(String(loan.content.formData.custId), user, store) && awaitsStart(store, loan, now, atWork),
    );
}

/** The application names the loan, its days, and the day on which the rent was to start. */
export function beginRentStart(start: ProcessStart): ContextFacts {
  const { store, user, context, now } = start;
  const loan = store.find(releasedOf(LOANS), String(context.loanUniqueId ?? ''));
  if (!loan) throw new EngineFailure(NO_LOAN);
  const { loanNum, contractId, contractCode, custId, custName, loanAmount, actualLoanDate } = loan.content.formData;
  demandTheirs(start, custId, custName);
  const rents = cellsOf(store, loan.id).filter(isRent);
  if (!awaitsStart(store, loan, now)) {
    throw new EngineFailure(faultOfTaken(store, [loan.id]) ?? (endsBefore(rents) ? ENDS_BEFORE : STARTED));
  }
  const formData = {
    loanUniqueId: loan.id,
    ...{ loanNum, contractId, contractCode, custId, custName, loanAmount },
    custEnglishName: englishNameOf(store, custId),
    loanDateReal: actualLoanDate,
    loanEndDate: rents.at(-1)?.payDate,
    onHireStartDate: plannedStart(rents),
    ifFinancing: '0',
  };
  const { id } = save(store, STARTS, { schemaUniqueCode: 'startingRent', content: { formData } }, user.id);
  return { rentId: id, loanUniqueId: loan.id, custId, custName };
}

export const handInRentStart = ({ store, user, context }: Sent): void =>
  remakeStarted(store, need(store.find(STARTS, String(context.rentId))), user.id);

/** Who decides sees a schedule that can come into force. */
export function demandStarted({ store, context, processId }: Demanded): void {
  const loanId = String(context.loanUniqueId);
  demandTurn(store, [loanId], processId);
  demandRoomForPaid(store, loanId);
  demandApproved(store, loanId);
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
