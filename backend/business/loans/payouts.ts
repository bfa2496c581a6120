/**
 * Loans follow the payments by which they were paid out. While the bank hasn't paid, nothing on them is late; paid later, they
 * begin later; and what was cancelled was never lent.
 */
import type { At } from '@backend/business/accounting/entries';
import { lowerUse } from '@backend/business/factoring/usedAmounts';
import { areBilled } from '@backend/business/invoices/bills';
import { eraseReceivable, receivableOf, waitForPayout } from '@backend/business/receipts/receivables';
import { LESSEES } from '@backend/business/schedules/lesseeTerms';
import { repaymentsOf } from '@backend/business/schedules/payouts';
import { isAsPlanned, LOANS, SCHEDULES, scheduleDocumentOf } from '@backend/business/schedules/storedSchedules';
import { unprocessable } from '@backend/server/calls';
import type { Store, Stored } from '@backend/server/contract';
import { erase, save, withFields } from '@backend/store/versions';
import { isNamedInProcess } from '@backend/workflow/uses';
import type { BankInstruction } from '@/business/factoring/paymentRequests';
import { type PaymentDocument, RESULT, type Result } from '@/business/receipts/payments';
import { isRent } from '@/business/schedules/records';
import type { AgreedRow } from '@/business/schedules/terms';
import { dayOf } from '@/core/dateUtil';
import { readAmount, subtractAmounts } from '@/core/money';
import { listIn } from '@/core/values';
import { activate, forgetInContract, type Held, lend } from './activations';

export interface Answered {
  payment: PaymentDocument;
  /** All of the payment, with the new answer in them. */
  instructions: readonly BankInstruction[];
  /** The one that the bank answered, as it was. */
  instruction: BankInstruction;
  result: Result;
  today: string;
}

export interface Followed {
  /** The whole payment is cancelled with it. */
  isWhole?: boolean;
  notice?: string;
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
  '借据已有还款或还款计划已调整，还款日不变 / The pay days stay: rents were paid already, or the schedule was changed';
const AT_WORK = '流程正在使用该借据，不能撤销 / A process uses this loan: its payment can’t be cancelled now';

/** Brings the loans of a payment in line with what the bank said. */
export function followPayment(store: Store, answered: Answered, { by }: At): Followed {
  const { payment, instructions, result } = answered;
  const paid = loansPaidBy(store, payment);
  if (!paid.length) return {};
  if (result === RESULT.cancelled) return cancel(store, paid, answered, by);
  const isWaiting = instructions.some(({ workFlowResult }) => workFlowResult === RESULT.failed);
  const date = lastDayOf(instructions);
  let notice: string | undefined;
  for (const one of paid) {
    if (result === RESULT.succeeded) {
      if (isMovable(store, one)) remake(store, payment, one, { date }, by);
      else notice = DAYS_STAY;
    }
    waitForPayout(store, one.loan.id, isWaiting, by);
  }
  return { notice };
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

function cancel(store: Store, paid: readonly PaidLoan[], answered: Answered, by?: string): Followed {
  const { payment, instructions, instruction } = answered;
  if (isNamedInProcess(store, new Set(paid.map(({ loan }) => loan.id)))) throw unprocessable(AT_WORK);
  const isLast = instructions.every(({ workFlowResult }) => workFlowResult === RESULT.cancelled);
  const [only, ...others] = paid;
  if (only && !isLast && !others.length && only.collection === LOANS && isMovable(store, only)) {
    const amount = readAmount(instruction.payeeAmount);
    remake(store, payment, only, { lowerBy: amount, payee: instruction }, by);
    lowerUse(store, only.loan.id, amount, by);
    const isWaiting = instructions.some(({ workFlowResult }) => workFlowResult === RESULT.failed);
    waitForPayout(store, only.loan.id, isWaiting, by);
    return {};
  }
  for (const one of paid) giveUp(store, payment, one, by);
  return { isWhole: true };
}

interface Change {
  date?: string;
  lowerBy?: number;
  /** Who doesn't get it. */
  payee?: BankInstruction;
}

/** The loan anew, under the same ids, from another day or with less money. */
function remake(
  store: Store,
  payment: PaymentDocument,
  { collection, loan }: PaidLoan,
  { date, lowerBy = 0, payee }: Change,
  by?: string,
): void {
  const { formData } = loan.content;
  const before = String(formData.actualLoanDate);
  const start = date ?? before;
  const whole = readAmount(formData.loanAmount);
  const amount = subtractAmounts(whole, lowerBy);
  const agreed = { agreedRepayMent: [...listIn<AgreedRow>(formData.agreedRepayMent)], startDate: before };
  const terms = agreed.agreedRepayMent.length
    ? { agreedRepayMent: repaymentsOf(agreed, whole, { payDate: start, payAmount: amount }) }
    : {};
  if (collection !== LOANS) {
    lend(store, collection, save(store, collection, withFields(loan, { ...terms, actualLoanDate: start }), by), by);
    return;
  }
  activate(
    store,
    {
      applied: loan,
      contractId: String(formData.contractId),
      amount,
      date: start,
      payees: lowered(listIn(formData.payeeInfo), payee, lowerBy),
      charges: listIn<Held>(formData.chargeList),
      deposits: listIn<Held>(formData.marginList),
      requestId: payment.id,
      more: { ...terms, actualAmount: subtractAmounts(formData.actualAmount, lowerBy) },
    },
    by,
  );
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
  const debts = receivableOf(store, loan.id)?.content.debt ?? [];
  const isCustomers = ({ flowid, reverseState }: { flowid?: string; reverseState?: string }) =>
    flowid !== payment.id && reverseState !== '1';
  if (debts.some(({ collectItemInfo }) => collectItemInfo.some(isCustomers))) {
    throw unprocessable('客户已付款项需先反冲 / What the customer has paid on the loan has to be reversed first');
  }
  const ids = new Set(debts.map(({ id }) => id));
  if (areBilled(store, ids))
    throw unprocessable('借据的发票需先作废或红冲 / The bills of the loan have to be taken back first');

  const schedule = scheduleDocumentOf(store, loan.id);
  if (schedule) erase(store, SCHEDULES, schedule.id);
  eraseReceivable(store, loan.id);
  lowerUse(store, loan.id, readAmount(loan.content.formData.loanAmount), by);
  if (collection === LOANS) forgetInContract(store, loan, by);
  erase(store, collection, loan.id);
}
