/** How the rent of a paid-out loan starts: which loans wait for it, and what the process begins with. */
import { loansAtWork } from '@backend/business/schedules/asking';
import {
  cellsSoFar,
  generate,
  isMadeFor,
  LOANS,
  scheduleDocumentOf,
} from '@backend/business/schedules/storedSchedules';
import type { Store, Stored } from '@backend/server/contract';
import { demandTheirs, mayChangeCustomer } from '@backend/server/customerRights';
import { englishNameOf } from '@backend/server/customers';
import { text } from '@backend/server/texts';
import { need, releasedOf, save, withFields } from '@backend/store/versions';
import type { ProcessStart, Sent } from '@backend/workflow/definition';
import { EngineFailure } from '@backend/workflow/failure';
import { pick } from 'lodash-es';
import { hasRows, isRent, PAY_STATUS, RENT_TYPE, type ScheduleReply } from '@/business/schedules/records';
import { FUNDING, faultOfStartDay, faultsOfFunding, type RentStart } from '@/business/schedules/rentStart';
import { isEmptyValue } from '@/core/values';
import type { ContextFacts } from '@/workflow/context';

export const STARTS = 'contract_startingRent_info';

const NO_LOAN = text(['请选择已放款的借据', 'Please choose a loan that was paid out']);
const STARTED = text(['该借据已起租，或正在起租流程中', 'The rent of this loan has started, or is about to']);

const cellsOf = (store: Store, loanId: string) =>
  scheduleDocumentOf(store, loanId)?.content.rentSchedule.rentCells ?? [];

/** Only interest falls due on it, and no process decides on that yet. */
function awaitsStart(store: Store, loan: Stored, atWork = loansAtWork(store)): boolean {
  const rents = cellsOf(store, loan.id).filter(isRent);
  const isPaid = rents.some(
    ({ rentType, payStatus }) => rentType !== RENT_TYPE.preRent && payStatus !== PAY_STATUS.open,
  );
  return (
    isEmptyValue(loan.content.formData.onHireStartDate) &&
    rents.some(({ rentType }) => rentType === RENT_TYPE.preRent) &&
    !isPaid &&
    !atWork.has(loan.id)
  );
}

/** The loans whose rent the user can let start. */
export function loansToStart({ store, user }: Pick<ProcessStart, 'store' | 'user'>): Stored[] {
  const atWork = loansAtWork(store);
  return store
    .all(releasedOf(LOANS))
    .filter(
      (loan) =>
        mayChangeCustomer(String(loan.content.formData.custId), user, store) && awaitsStart(store, loan, atWork),
    );
}

/** The application names the loan, its days, and the day on which the rent was to start. */
export function beginRentStart(start: ProcessStart): ContextFacts {
  const { store, user, context } = start;
  const loan = store.find(releasedOf(LOANS), String(context.loanUniqueId ?? ''));
  if (!loan) throw new EngineFailure(NO_LOAN);
  const { loanNum, contractId, contractCode, custId, custName, loanAmount, actualLoanDate } = loan.content.formData;
  demandTheirs(start, custId, custName);
  if (!awaitsStart(store, loan)) throw new EngineFailure(STARTED);
  const rents = cellsOf(store, loan.id).filter(isRent);
  const formData = {
    loanUniqueId: loan.id,
    ...{ loanNum, contractId, contractCode, custId, custName, loanAmount },
    custEnglishName: englishNameOf(store, custId),
    loanDateReal: actualLoanDate,
    loanEndDate: rents.at(-1)?.payDate,
    onHireStartDate: rents.findLast(({ rentType }) => rentType === RENT_TYPE.preRent)?.payDate,
    ifFinancing: '0',
  };
  const { id } = save(store, STARTS, { schemaUniqueCode: 'startingRent', content: { formData } }, user.id);
  return { rentId: id, loanUniqueId: loan.id, custId, custName };
}

/** What a start changes in the terms of its loan: the day, what was agreed anew, and how the firm funds it. */
export function startedTerms(start: RentStart) {
  const { onHireStartDate, agreedRepayMent, algorithmItemInfo } = start;
  return {
    onHireStartDate,
    ...(agreedRepayMent?.length && { agreedRepayMent }),
    ...(algorithmItemInfo?.length && { algorithmItemInfo }),
    ...pick(start, FUNDING),
  };
}

/** The loan as it will be. */
export const startedLoan = (store: Store, { content: { formData } }: Stored): Stored =>
  withFields(need(store.find(LOANS, String(formData.loanUniqueId))), startedTerms(formData));

/** Renews the schedule of the loan, from the application as it was saved. */
export function generateStarted(store: Store, start: Stored, by?: string): ScheduleReply {
  const loan = startedLoan(store, start);
  const started = start.content.formData as RentStart;
  const fault = faultOfStartDay(started, cellsSoFar(store, loan.id)) ?? faultsOfFunding(started)[0];
  return fault ? { message: fault.join(' / ') } : generate(store, LOANS, loan, by);
}

/** What is decided on is the schedule of the application as it stands, also when that was changed and nothing made of it. */
export const handInRentStart = ({ store, user, context }: Sent): void =>
  keepToStart(store, need(store.find(STARTS, String(context.rentId))), user.id);

/** Makes the schedule of the loan for this start, if the one that it has was made for another. */
export function keepToStart(store: Store, start: Stored, by?: string): void {
  if (isMadeFor(store, startedLoan(store, start))) return;
  const made = generateStarted(store, start, by);
  if (!hasRows(made)) throw new EngineFailure(made.message ?? '');
}
