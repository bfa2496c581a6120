/** Loans that were paid out are paid back early or get more time, and others stand in for them. */
import { paidPartsIn } from '@backend/business/receipts/bookedParts';
import { lateRents, openRentsOf } from '@backend/business/receipts/contractDebts';
import { receivableOf } from '@backend/business/receipts/receivables';
import { extended, prepaid } from '@backend/business/schedules/prepaidOrExtended';
import { loansOwed } from '@backend/business/schedules/storedSchedules';
import type { Store, Stored } from '@backend/server/contract';
import { demandTheirs } from '@backend/server/customerRights';
import { englishNameOf } from '@backend/server/customers';
import { type Title, text } from '@backend/server/texts';
import { save, statesAt, withFields } from '@backend/store/versions';
import type { Demanded, ProcessEnd, ProcessStart, Sent } from '@backend/workflow/definition';
import { namedIn } from '@backend/workflow/definitions';
import { EngineFailure, Unfit } from '@backend/workflow/failure';
import { runningRecords } from '@backend/workflow/records';
import { reject } from 'lodash-es';
import type { Receivable } from '@/business/receipts/receivables';
import {
  AMENDMENTS,
  asksFor,
  CHANGE,
  changedLoans,
  chosenLoans,
  faultOfChanges,
  type LoanAmendment,
  type LoanChange,
  principalAfter,
} from '@/business/schedules/loanChanges';
import { dayOf } from '@/core/dateUtil';
import { formatAmount, sumOf } from '@/core/money';
import { listIn } from '@/core/values';
import type { ContextFacts } from '@/workflow/context';
import { demandPaidOut, demandTurn, loansAtWork } from './decidable';
import { type Changed, changed, settleChanged } from './outcomes';
import { changeSecurity, securityOf } from './security';

const UNDER_WAY = text(['该客户处于贷后变更流程中', 'Loans of this customer are being amended already']);
const NO_CUSTOMER = text(['请选择客户', 'Please choose a customer']);

/** Finds the amendments of a customer, who has one at a time. */
const isOf =
  (store: Store, custId: unknown) =>
  (process: Stored): boolean =>
    store.find(AMENDMENTS, String(namedIn(process, 'applyId') ?? ''))?.content.formData.custId === custId;

/** What an amendment can change: loans on which something is still due, and on which no other process decides. */
export function changeableLoans(store: Store, custId: unknown): Stored[] {
  // Processes that amend this same customer's loans are left out, so loans already chosen in the
  // customer's own request stay selectable, while a loan held by any other running process drops
  // out.
  const taken = loansAtWork(store, reject(runningRecords(store), isOf(store, custId)));
  return loansOwed(store, custId).filter(({ id }) => !taken.has(id));
}

/**
 * The request, with how much was left of each loan when its amount was agreed on. One of an earlier version doesn't say that:
 * the loans do, as they stood when it was saved last.
 */
function requestIn(store: Store, applyId: unknown): LoanAmendment | undefined {
  const request = store.find(AMENDMENTS, String(applyId ?? ''));
  if (!request) return undefined;
  const { content, alteredTime = '' } = request;
  // A row counts as silent only if it has a day but no restPrincipal. Without a day there is
  // nothing to work the amount out from, and a restPrincipal of 0 counts as stated.
  const isSilent = ({ restPrincipal, prepayDate }: LoanChange) => restPrincipal === undefined && prepayDate;
  // Hands back the stored formData object itself, not a copy: handInAmendment tells by identity
  // whether anything was filled in.
  if (!chosenLoans(content.formData, CHANGE.prepayment).some(isSilent)) return content.formData;
  const then = statesAt(store, 'account_receivable', alteredTime) as readonly unknown[] as readonly Receivable[];
  const prepaySchedule = listIn<LoanChange>(content.formData.prepaySchedule).map((row) => {
    if (!isSilent(row)) return row;
    const { activationUniqueId: loanId, prepayDate = '' } = row;
    // A loan that has no receivable among the states of that time falls back to the one it has
    // now.
    const receivable = then.find((one) => one.content.loanId === loanId) ?? receivableOf(store, loanId);
    return { ...row, restPrincipal: principalAfter(openRentsOf(receivable), prepayDate) };
  });
  return { ...content.formData, prepaySchedule };
}

/**
 * The customer has to exist, pass demandTheirs and have no amendment running before anything is
 * saved. The returned facts carry applyId, which isOf and the functions below use to find the
 * request again.
 */
export function beginAmendment({ store, user, context }: ProcessStart): ContextFacts {
  const customer = store.find('customer_basic_info_res', String(context.custId ?? ''));
  if (!customer) throw new EngineFailure(NO_CUSTOMER);
  // Two ids part ways here: custId in the request and the context is the id of the customer's
  // document, which isOf compares, while the custId written inside the document goes on as
  // custCode.
  const { custName, custId: custCode } = customer.content.formData;
  demandTheirs({ store, user }, customer.id, custName);
  if (runningRecords(store).some(isOf(store, customer.id))) throw new EngineFailure(UNDER_WAY);
  // Account managers ask for early payments as a rule.
  const applyType = context.isSales === '1' ? [CHANGE.prepayment] : [];
  // The same security is stored twice, so that guaranteesBefore still tells the starting point
  // once guarantees has been edited.
  const guarantees = securityOf(store, customer.id);
  const formData = {
    ...{ custId: customer.id, custName, custEnglishName: englishNameOf(store, customer.id), applyType },
    ...{ guarantees, guaranteesBefore: guarantees },
  };
  const { id } = save(store, AMENDMENTS, { schemaUniqueCode: 'postLoanAmendment', content: { formData } }, user.id);
  return { applyId: id, custId: customer.id, custCode, custName };
}

const PAID_BACK = text(['提前还款金额', 'Paid back early']);

/** Whoever decides sees how much comes back at once. */
export function amountsOfAmendment(store: Store, { applyId }: ContextFacts): Record<string, number> {
  const request = store.find(AMENDMENTS, String(applyId ?? ''))?.content.formData as LoanAmendment | undefined;
  const amount = sumOf(chosenLoans(request ?? {}, CHANGE.prepayment), 'prepayAmt');
  // Prepayments of 100 and 250 give one entry of 350. A sum of 0, as when loans only get more
  // time, gives no entry at all.
  return amount ? { [PAID_BACK]: amount } : {};
}

/** A rent that gets more time isn't late any more: whoever decides reads what its customer is let off with that. */
export function remarksOnLate(store: Store, { applyId }: ContextFacts, now: Date): Title[] {
  // The remark is worked out from the receivables as they stand now, so it is given only while a
  // process with this applyId is running.
  if (!runningRecords(store).some((process) => namedIn(process, 'applyId') === applyId)) return [];
  const request: LoanAmendment = store.find(AMENDMENTS, String(applyId))?.content.formData ?? {};
  return chosenLoans(request, CHANGE.extension).flatMap(({ activationUniqueId, loanNum = '' }): Title[] => {
    const receivable = receivableOf(store, activationUniqueId);
    // Only the last open rent counts. If terms 3 and 4 are both late and 4 is the last, the
    // charges on term 3 stay out of the sum; if the last one isn't late, the sum is 0 and there is
    // no remark.
    const last = openRentsOf(receivable).at(-1);
    const late = lateRents(store, String(receivable?.content.formData.contractId), dayOf(now), activationUniqueId);
    const charges = sumOf(
      late.filter(({ id }) => id === last?.id),
      'upaidOverdueInterest',
    );
    if (!charges) return [];
    const amount = formatAmount(charges);
    return [
      [
        `借据${loanNum}展期后，其最后一期的逾期利息${amount}不再收取`,
        `Once loan ${loanNum} has more time, the late charges of ${amount} on its last rent are no longer owed`,
      ],
    ];
  });
}

/** The loans as the request changes them. */
function amended(store: Store, request: LoanAmendment, now: Date): Changed[] {
  // Checked against the rents that are open now, and without a day, unlike in handInAmendment. A
  // fault in the request throws before a single loan is worked out.
  const fault = faultOfChanges(request, (id) => openRentsOf(receivableOf(store, id)));
  if (fault) throw new Unfit(fault);
  return [
    ...chosenLoans(request, CHANGE.prepayment).map(({ activationUniqueId, prepayDate, prepayAmt }) =>
      changed(store, activationUniqueId, (cells) => {
        // paidOn looks a debt up by its id. A rent for which no debt is found counts as unpaid,
        // with 0 principal and 0 interest.
        const debts = receivableOf(store, activationUniqueId)?.content.debt;
        const paidOn = (id?: string) => {
          const debt = debts?.find((one) => one.id === id);
          return debt ? paidPartsIn(debt) : { principal: 0, interest: 0 };
        };
        return prepaid(cells, prepayDate, prepayAmt, paidOn, dayOf(now));
      }),
    ),
    ...chosenLoans(request, CHANGE.extension).map(({ activationUniqueId, extensionDate }) =>
      changed(store, activationUniqueId, (cells) => extended(cells, extensionDate)),
    ),
  ];
}

/** Nobody pays back before today. From now on the request says how the loans stood when it was decided on. */
export function handInAmendment({ store, user, context, now }: Sent): void {
  const request = requestIn(store, context.applyId) ?? {};
  // The open rents are withheld here and today's date is passed instead; amended does it the other
  // way round when the decision is made.
  const fault = faultOfChanges(request, () => undefined, dayOf(now));
  if (fault) throw new Unfit(fault);
  const document = store.find(AMENDMENTS, String(context.applyId ?? ''));
  // A difference in identity means that requestIn filled in some restPrincipal. Saving that copy
  // fixes the amounts, so later calls of requestIn find no silent row and needn't go back to old
  // states.
  if (document && document.content.formData !== request) {
    save(store, AMENDMENTS, withFields(document, request), user.id);
  }
}

/**
 * Each step throws if it finds an obstacle. demandTurn comes first, as it also makes sure that the
 * loans still exist; demandPaidOut then makes sure that they have been paid out, before amended
 * works with their rents. The result of amended is dropped: here it serves only as a check.
 */
export function demandAmendment({ store, context, now, processId }: Demanded): void {
  const request = requestIn(store, context.applyId) ?? {};
  demandTurn(store, changedLoans(request), processId);
  demandPaidOut(store, changedLoans(request));
  amended(store, request, now);
}

export function settleAmendment(end: ProcessEnd): void {
  const { outcome, context, store, record, now } = end;
  const request = requestIn(store, context.applyId);
  // A veto or an abort leaves loans and security as they are.
  if (!request || outcome !== 'approved') return;
  // amended returns the whole list before the loop starts, so a fault in the second loan throws
  // before settleChanged has run for the first.
  for (const one of amended(store, request, now)) settleChanged(end, one);
  // Security that differs in the request has no effect unless the request also asks for that kind
  // of change.
  if (asksFor(request, CHANGE.guarantees)) changeSecurity(store, request, record.createdUserId);
}
