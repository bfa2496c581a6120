/**
 * Loans follow the payments by which they were paid out. While the bank hasn't paid, nothing on them is late; paid later, they
 * begin later; and what was cancelled was never lent.
 */
import type { At } from '@backend/business/accounting/entries';
import { lowerUse } from '@backend/business/factoring/usedAmounts';
import { areBilled } from '@backend/business/invoices/bills';
import { eraseReceivable, nameOfDue, receivableOf, waitForPayout } from '@backend/business/receipts/receivables';
import { LESSEES } from '@backend/business/schedules/lessees';
import { lowerRents, repaymentsOf } from '@backend/business/schedules/payouts';
import {
  cellsInForce,
  faultOfTerms,
  isAsPlanned,
  LOANS,
  loanScheduleOf,
  SCHEDULES,
  scheduleDocumentOf,
  storeSchedule,
} from '@backend/business/schedules/storedSchedules';
import { unprocessable } from '@backend/server/calls';
import type { Store, Stored } from '@backend/server/contract';
import { changeInPlace, erase, need, save, withFields } from '@backend/store/versions';
import type { BankInstruction } from '@/business/factoring/paymentRequests';
import { type PaymentDocument, RESULT, type Result } from '@/business/receipts/payments';
import type { Collected, Debt } from '@/business/receipts/receivables';
import { isRent } from '@/business/schedules/records';
import type { AgreedRow } from '@/business/schedules/terms';
import { dayOf } from '@/core/dateUtil';
import { formatAmount, readAmount, subtractAmounts, sumOf } from '@/core/money';
import { listIn } from '@/core/values';
import { activate, forgetInContract, type Held, lend } from './activations';
import { adjustAnew } from './adjustedSchedules';
import { loansAtWork } from './decidable';
import { reopenContract } from './finishing';
import { putInForce } from './outcomes';
import { startAnew } from './startedSchedules';

export interface Answered {
  payment: PaymentDocument;
  /** All of the payment, with the new answer in them. */
  instructions: readonly BankInstruction[];
  /** The one that the bank answered, as it was. */
  instruction: BankInstruction;
  result: Result;
  today: string;
}

interface PaidLoan {
  collection: string;
  loan: Stored;
}

function loansPaidBy(store: Store, { content: { formData } }: PaymentDocument): PaidLoan[] {
  const { loanId, loanIds, paymentType } = formData;
  if (paymentType !== '0') return [];
  const own = store.find(LOANS, String(loanId ?? ''));
  const lessees = listIn<string>(loanIds).flatMap((id) => store.find(LESSEES.loans, id) ?? []);
  return [
    ...(own ? [{ collection: LOANS, loan: own }] : []),
    ...lessees.map((loan) => ({ collection: LESSEES.loans, loan })),
  ];
}

const DAYS_STAY =
  '还款日不变：已有还款，还款计划已调整，或约定的支付日已过 / The pay days stay: rents were paid, the schedule was changed, or an agreed pay day has passed';

/**
 * Brings the loans of a payment in line with what the bank said, whatever is decided on them just now: those processes hear of
 * it. Answers what the user has to know besides.
 */
export function followPayment(store: Store, answered: Answered, { by }: At): string | undefined {
  const { payment, instructions, result } = answered;
  const paid = loansPaidBy(store, payment);
  const isWaiting = instructions.some(({ workFlowResult }) => workFlowResult === RESULT.failed);
  if (result === RESULT.cancelled) {
    const isWhole = instructions.every(({ workFlowResult }) => workFlowResult === RESULT.cancelled);
    for (const one of paid) {
      if (isWhole) {
        giveUp(store, payment, one, by);
      } else {
        lower(store, one, answered, by);
        waitForPayout(store, one.loan.id, isWaiting, by);
      }
    }
    return undefined;
  }
  const date = lastDayOf(instructions);
  let notice: string | undefined;
  for (const one of paid) {
    if (result === RESULT.succeeded) {
      if (isMovable(store, one) && hasSchedule(store, one, { date })) remake(store, payment, one, { date }, by);
      else notice = DAYS_STAY;
    }
    waitForPayout(store, one.loan.id, isWaiting, by);
    reopenContract(store, one.loan.id, by);
  }
  return notice;
}

/** A loan begins when the last of its money has left. */
const lastDayOf = (instructions: readonly BankInstruction[]): string | undefined =>
  instructions
    .filter(({ workFlowResult }) => workFlowResult === RESULT.succeeded)
    .map(({ paymentDate }) => dayOf(paymentDate))
    .toSorted()
    .at(-1);

/** Nothing was paid back yet, and its schedule is still the one that its terms give. */
const isMovable = (store: Store, { collection, loan }: PaidLoan): boolean =>
  !receivableOf(store, loan.id)?.content.debt.some((debt) => isRent(debt) && debt.collectedAmount) &&
  isAsPlanned(store, collection, loan);

/** Days and amounts that its contract has agreed on may leave none for another day, or for less money. */
const hasSchedule = (store: Store, { collection, loan }: PaidLoan, change: Change): boolean =>
  !faultOfTerms(store, collection, withFields(loan, changedTerms(loan, change)));

/** What others got was lent: the loan goes on with that. */
function lower(store: Store, paid: PaidLoan, { payment, instructions, instruction }: Answered, by?: string): void {
  const { loan, collection } = paid;
  const lowerBy = readAmount(instruction.payeeAmount);
  demandFree(store, payment, loan, isRent);
  const change = { lowerBy, payee: instruction };
  const begun = { ...change, date: lastDayOf(instructions) };
  if (isAsPlanned(store, collection, loan) && hasSchedule(store, paid, begun)) {
    remake(store, payment, paid, begun, by);
  } else {
    shrink(store, loan, change, by);
  }
  lowerUse(store, loan.id, lowerBy, by);
}

/** What was agreed on since the loan began stays: each rent bears its share of what wasn't paid out. */
function shrink(store: Store, loan: Stored, change: Change, by?: string): void {
  const cells = lowerRents(cellsInForce(store, loan.id), change.lowerBy);
  changeInPlace(store, LOANS, loan.id, changedTerms(loan, change), by);
  const lowered = need(store.find(LOANS, loan.id));
  storeSchedule(store, lowered, loanScheduleOf(store, lowered, cells), by);
  putInForce(store, lowered, by);
}

interface Change {
  date?: string;
  lowerBy?: number;
  /** Who doesn't get it. */
  payee?: BankInstruction;
}

/** What a loan says of another day, or of less money. */
function changedTerms({ content: { formData } }: Stored, { date, lowerBy = 0, payee }: Change) {
  const startDate = String(formData.actualLoanDate);
  const actualLoanDate = date ?? startDate;
  const whole = readAmount(formData.loanAmount);
  const loanAmount = subtractAmounts(whole, lowerBy);
  const agreedRepayMent = [...listIn<AgreedRow>(formData.agreedRepayMent)];
  const paidOut = { payDate: actualLoanDate, payAmount: loanAmount };
  return {
    ...{ loanAmount, actualAmount: subtractAmounts(formData.actualAmount, lowerBy), actualLoanDate },
    payeeInfo: lowered(listIn(formData.payeeInfo), payee, lowerBy),
    ...(agreedRepayMent.length && { agreedRepayMent: repaymentsOf({ agreedRepayMent, startDate }, whole, paidOut) }),
  };
}

/** The loan anew, under the same ids, from another day or with less money. */
function remake(
  store: Store,
  payment: PaymentDocument,
  { collection, loan }: PaidLoan,
  change: Change,
  by?: string,
): void {
  const { formData } = loan.content;
  const { payeeInfo, loanAmount, actualLoanDate, ...more } = changedTerms(loan, change);
  if (collection !== LOANS) {
    lend(store, collection, save(store, collection, withFields(loan, { ...more, actualLoanDate }), by), by);
    return;
  }
  const isTried = scheduleDocumentOf(store, loan.id)?.status !== 'RELEASE';
  const now = activate(
    store,
    {
      applied: loan,
      contractId: String(formData.contractId),
      amount: loanAmount,
      date: actualLoanDate,
      payees: payeeInfo,
      charges: listIn<Held>(formData.chargeList),
      deposits: listIn<Held>(formData.marginList),
      requestId: payment.id,
      more,
    },
    by,
  );
  const { rentId, contractAdjustId } = loansAtWork(store).get(loan.id)?.content.formData ?? {};
  if (rentId) startAnew(store, rentId, { now, isTried }, by);
  if (contractAdjustId) adjustAnew(store, contractAdjustId, { before: loan, now, isTried }, by);
}

type PayeeRow = { custId?: unknown; custName?: unknown; chargeAmount?: unknown };

/** Whoever was to get the money comes first; what accounts were given beside the payees is taken from all of them. */
function lowered(rows: readonly PayeeRow[], payee: BankInstruction | undefined, by: number): PayeeRow[] {
  let rest = by;
  const isMeant = ({ custId, custName }: PayeeRow) => custId === payee?.payeeId || custName === payee?.payee;
  const taken = new Map<PayeeRow, number>();
  for (const row of [...rows.filter(isMeant), ...rows.filter((one) => !isMeant(one))]) {
    const amount = Math.min(rest, readAmount(row.chargeAmount || 0));
    taken.set(row, amount);
    rest = subtractAmounts(rest, amount);
  }
  return rows
    .map((row) => ({ ...row, chargeAmount: subtractAmounts(row.chargeAmount || 0, taken.get(row)) }))
    .filter(({ chargeAmount }) => chargeAmount > 0);
}

/** It was never lent: the loan goes with its schedule and all that is owed on it. */
function giveUp(store: Store, payment: PaymentDocument, { collection, loan }: PaidLoan, by?: string): void {
  demandFree(store, payment, loan, () => true);
  const { margin = [] } = receivableOf(store, loan.id)?.content ?? {};
  if (margin.some(({ marginCollectAmount, marginRemain }) => marginRemain < marginCollectAmount)) {
    throw notYet('撤销保证金的退款', 'cancel the refund of its deposit');
  }
  const schedule = scheduleDocumentOf(store, loan.id);
  if (schedule) erase(store, SCHEDULES, schedule.id);
  eraseReceivable(store, loan.id);
  lowerUse(store, loan.id, readAmount(loan.content.formData.loanAmount), by);
  if (collection === LOANS) forgetInContract(store, loan, by);
  erase(store, collection, loan.id);
}

/** What others have done by what the customer owes has to be taken back first. */
function demandFree(store: Store, payment: PaymentDocument, loan: Stored, isMeant: (debt: Debt) => boolean): void {
  const owed = receivableOf(store, loan.id)?.content.debt.filter(isMeant) ?? [];
  const isCustomers = ({ flowid, reverseState }: Collected) => flowid !== payment.id && reverseState !== '1';
  const paid = owed.find(({ collectItemInfo }) => collectItemInfo.some(isCustomers));
  if (paid) {
    const amount = formatAmount(sumOf(paid.collectItemInfo.filter(isCustomers), 'thisCollectAmount'));
    const [name, english] = nameOfDue(paid);
    throw notYet(`反冲${name}的${amount}`, `reverse the ${amount} for ${english}`);
  }
  if (areBilled(store, new Set(owed.map(({ id }) => id)))) {
    throw notYet('作废或红冲借据的发票', 'take back the bills of the loan');
  }
}

/** A failed payment can be cancelled at any time: there is no hurry then. */
const notYet = (first: string, english: string) =>
  unprocessable(
    `请先${first}，此前付款应登记为失败 / Please ${english} first; until then, record the payment as failed`,
  );
