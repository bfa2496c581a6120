/**
 * Money that leaves the firm. Payments are written here alone once their process has ended: what the bank says of them, and
 * what follows from that. Until it answers, what was approved counts as paid.
 */

import { type At, entriesIn, entryFor, openDay, postEntry } from '@backend/business/accounting/entries';
import { freeFees, payFees } from '@backend/business/litigation/feePayments';
import { type Answered, followPayment } from '@backend/business/loans/payouts';
import { unprocessable } from '@backend/server/calls';
import type { Store, Stored } from '@backend/server/contract';
import { nextCode } from '@backend/store/codes';
import { newId } from '@backend/store/store';
import { changeInPlace, need, publish, releasedOf, save, withFields } from '@backend/store/versions';
import { EngineFailure } from '@backend/workflow/failure';
import { max } from 'lodash-es';
import { BOOKED } from '@/business/accounting/records';
import { heldBack } from '@/business/factoring/paymentCharges';
import type { BankInstruction } from '@/business/factoring/paymentRequests';
import {
  clockAt,
  finalAfter,
  isChangeable,
  isToCome,
  PAYMENT_TYPE,
  type Payment,
  type PaymentDocument,
  type PaymentType,
  RESULT,
  type Result,
  shownResult,
} from '@/business/receipts/payments';
import { dayOf } from '@/core/dateUtil';
import { addAmounts, readAmount, subtractAmounts, sumOf } from '@/core/money';
import { listIn } from '@/core/values';
import { freeRest } from './flows';
import { drawOnDeposit, returnToDeposit } from './receivables';

export const PAYMENTS = 'paymentApply_Info';

/** "0" pays out loans, "4" is another payment. */
const FORMS = { 0: 'paymentApply', 4: 'OtherPaymentRequest' } as const;

export interface Payee {
  accountName?: unknown;
  openingBank?: unknown;
  bankAccountNo?: unknown;
  amount: number;
}

interface Paid {
  kind: keyof typeof FORMS;
  /** The process that has decided on it. */
  flowId: string;
  date: string;
  payees: readonly Payee[];
  /** Whose it is, and what it pays. */
  more: Record<string, unknown>;
}

const SUCCEEDED = { workFlowResult: RESULT.succeeded, isFail: '0' } as const;

/** Keeps a payment with an instruction for each account. */
export function recordPayment(store: Store, { kind, flowId, date, payees, more }: Paid, by?: string): Stored {
  const amount = sumOf(payees, 'amount');
  const formData = {
    ...more,
    ...{ workFlowNO: nextPaymentNumber(store), flowId, paymentType: String(kind), paymentDate: date },
    ...{ payee: payees[0]?.accountName, amount, deductActualAmountPaid: amount },
    bankInstructionsList: payees.map(({ accountName, openingBank, bankAccountNo, amount: payeeAmount }) => ({
      ...{
        uniqueId: newId(),
        payee: accountName,
        payeeEn: accountName,
        bankAccountName: accountName,
        openingBank,
        bankAccountNo,
      },
      ...{ payeeAmount, ...SUCCEEDED },
    })),
    _isValidate: true,
  };
  return publish(
    store,
    PAYMENTS,
    save(store, PAYMENTS, { schemaUniqueCode: FORMS[kind], content: { formData } }, by),
    by,
  );
}

/** Money leaves on the day that was planned, or today where that has passed. */
export const dayOfPayment = (planned: unknown, now: Date): string =>
  [dayOf(planned), dayOf(now)].toSorted().at(-1) ?? '';

/** A payment that was requested in its process went to the bank with the approval. Rows that were copied get an id of their own. */
export function payOut(store: Store, payment: Stored, more: Partial<Payment>, by?: string): Stored {
  const others = store.all(PAYMENTS).filter(({ id }) => id !== payment.id);
  const taken = new Set(others.flatMap(instructionsOf).map(({ uniqueId }) => uniqueId));
  const bankInstructionsList = instructionsOf(payment).map((one) => {
    const uniqueId = one.uniqueId && !taken.has(one.uniqueId) ? one.uniqueId : newId();
    taken.add(uniqueId);
    return { ...one, uniqueId, ...SUCCEEDED, paymentDate: more.paymentDate };
  });
  return save(store, PAYMENTS, withFields(payment, { ...more, bankInstructionsList }), by);
}

/** As people call a payment. */
export const nextPaymentNumber = (store: Store): string =>
  nextCode(store, 'paymentApply', 'PY', { [PAYMENTS]: 'workFlowNO' });

/** Each with its own day: a part that succeeds late gives the payment another one, and leaves the others theirs. */
export function instructionsOf({ content }: Pick<Stored, 'content'>): readonly BankInstruction[] {
  const { bankInstructionsList, paymentDate } = content.formData as Payment;
  return listIn<BankInstruction>(bankInstructionsList).map((one) => ({
    ...one,
    paymentDate: one.paymentDate ?? paymentDate,
  }));
}

/** Parallel lists with an entry for each line of a payee. A line without an account bears the payee's number as a vendor. */
export interface PostingPlan {
  pk: readonly string[];
  accountNo: readonly string[];
  isShow: readonly string[];
}

/** How accounting books a payment, payee by payee. */
export const postingsFor = (
  store: Store,
  { pk, accountNo, isShow }: PostingPlan,
  payees: readonly BankInstruction[],
): object[] =>
  payees.flatMap(({ payeeId: payeeCode, payeeAmount: rmbValue }, payee) =>
    pk.map((PK, line) => ({
      id: payee * pk.length + line + 1,
      ...{
        payeeCode,
        PK,
        accountNO: accountNo[line] || vendorNumber(store, payeeCode),
        isShow: isShow[line],
        rmbValue,
      },
    })),
  );

/** Empty as long as the finance system doesn't know the payee. */
function vendorNumber(store: Store, payeeId: string | undefined): string {
  const finance = store.all('customer_finance_Info').find(({ content }) => content.formData.customerId === payeeId);
  return String((payeeId && finance?.content.formData.AP1VendorNo) ?? '');
}

export const isCancelledWhole = (payment: Pick<Stored, 'content'>): boolean => {
  const instructions = instructionsOf(payment);
  return instructions.length > 0 && instructions.every(({ workFlowResult }) => workFlowResult === RESULT.cancelled);
};

interface Answer {
  paymentId: string;
  instructionId: string;
  result: Result;
  /** What stood there when the user chose. */
  before?: unknown;
}

const NOT_NOW = '该付款结果已不能修改，请重新查询 / This result can’t be changed any more, please search again';
const CHANGED =
  '该付款的结果已更新，请重新查询 / The result of this payment has changed since you opened the list, please search again';
const PARTLY_PAID =
  '该付款只能整笔撤销，而其他指令已成功：请将未付款的指令都登记为失败 / This payment can only be cancelled as a whole, but parts of it were paid: please record the others as failed';

/** Half of it can't be paid anew while the other half was paid: fees, the rest of a receipt, several loans at once. */
const isIndivisible = ({ paymentType, itemId, loanIds }: Payment): boolean =>
  paymentType === PAYMENT_TYPE.lawFee ||
  (paymentType === PAYMENT_TYPE.refund && Boolean(itemId)) ||
  listIn(loanIds).length > 0;

/** Records what the bank said of an instruction, with all that follows. Answers what the user has to know besides. */
export function recordResult(
  store: Store,
  { paymentId, instructionId, result, before: seen }: Answer,
  at: At,
): string | undefined {
  const payment = need(store.find(PAYMENTS, paymentId));
  const today = dayOf(at.now);
  const before = instructionsOf(payment);
  const instruction = before.find(({ uniqueId }) => uniqueId === instructionId);
  if (payment.status !== 'RELEASE' || !instruction || !isChangeable(instruction, clockAt(today, at.now))) {
    throw unprocessable(NOT_NOW);
  }
  const isBooked = ({ uniqueId = '' }: BankInstruction) => Boolean(entryFor(store, BOOKED.paid, uniqueId));
  if (isBooked(instruction)) throw unprocessable(NOT_NOW);
  // What was to be paid later may have been paid already.
  const isKnown = instruction.workFlowResult === RESULT.succeeded && !isToCome(instruction, today);
  if (result === RESULT.succeeded && isKnown) return undefined;
  // Of two people, one may know that it was paid while the other one cancels it.
  if (seen !== undefined && seen !== shownResult(instruction, today)) throw unprocessable(CHANGED);

  const date = result === RESULT.succeeded ? { paymentDate: today } : {};
  const isWhole = result === RESULT.cancelled && isIndivisible(payment.content.formData);
  const others = before.filter(({ uniqueId }) => uniqueId !== instructionId);
  if (isWhole && others.some(({ workFlowResult }) => workFlowResult === RESULT.succeeded)) {
    throw unprocessable(PARTLY_PAID);
  }
  return store.together(() => {
    const instructions = before.map((one) =>
      isWhole || one.uniqueId === instructionId ? { ...one, ...answerOf(one, result), ...date } : one,
    );
    const notice = follow(store, { payment, instructions, instruction, result, today }, at);
    changeInPlace(store, PAYMENTS, payment.id, { ...date, bankInstructionsList: instructions }, at.by);
    if (result === RESULT.cancelled) noteCancelled(store, payment.id, before, instructions, at.by);
    return notice;
  });
}

/** What a payment pays hears of its result. */
function follow(store: Store, answered: Answered, at: At): string | undefined {
  const { payment, instruction, result, today } = answered;
  const { paymentType, itemId, activationId, payer, lawFeeUniqueId } = payment.content.formData;
  if (paymentType === PAYMENT_TYPE.request) return followPayment(store, answered, at);
  const isCancelled = result === RESULT.cancelled;
  const taken = String(instruction.paymentDate);
  const isOtherDay = result === RESULT.succeeded && taken !== today;
  if (paymentType === PAYMENT_TYPE.deposit && activationId && (isCancelled || isOtherDay)) {
    // The deposit is there until its money leaves, and all the time where that never did.
    const move = { id: payment.id, amount: readAmount(instruction.payeeAmount) };
    const from = payer ? String(payer) : undefined;
    returnToDeposit(store, activationId, from, { ...move, kind: 'fill', date: taken }, at.by);
    if (isOtherDay) drawOnDeposit(store, activationId, from, { ...move, kind: 'refund', date: today }, at.by);
  }
  if (result === RESULT.succeeded && paymentType === PAYMENT_TYPE.lawFee) payFees(store, lawFeeUniqueId, today, at.by);
  if (isCancelled && paymentType === PAYMENT_TYPE.lawFee) freeFees(store, lawFeeUniqueId, at.by);
  if (isCancelled && paymentType === PAYMENT_TYPE.refund && itemId) freeRest(store, itemId, at);
  return undefined;
}

const answerOf = ({ isFail }: BankInstruction, result: Result): Partial<BankInstruction> => ({
  workFlowResult: result,
  isFail: result === RESULT.failed ? '1' : isFail,
});

/** The bank can neither fail nor take back what is left of a payment. */
const isPaidForGood = (payment: Pick<Stored, 'content'>, now: Date): boolean =>
  instructionsOf(payment).every((one) => one.workFlowResult === RESULT.cancelled || isForGood(one, now));

/** Refuses to go by such a payment before that. */
export function demandForGood(payment: Pick<Stored, 'content'>, now: Date): void {
  if (isPaidForGood(payment, now)) return;
  const number = payment.content.formData.workFlowNO;
  const instructions = instructionsOf(payment);
  if (instructions.some(({ workFlowResult }) => workFlowResult === RESULT.failed)) {
    throw new EngineFailure([
      `付款${number}支付失败，请先由财务登记其最终结果`,
      `Payment ${number} has failed: finance has to record first what became of it`,
    ]);
  }
  const day = finalAfter(max(instructions.map(({ paymentDate = '' }) => paymentDate)) ?? '');
  throw new EngineFailure([
    `付款${number}在${day}之前仍可失败或撤销，请在此之后办理`,
    `Payment ${number} can still fail or be cancelled until ${day}: please try again after that`,
  ]);
}

const isForGood = (one: BankInstruction, now: Date): boolean =>
  one.workFlowResult === RESULT.succeeded && !isChangeable(one, clockAt(dayOf(now), now));

/** The released copy says what is left of a payment. */
function noteCancelled(
  store: Store,
  id: string,
  before: readonly BankInstruction[],
  after: readonly BankInstruction[],
  by?: string,
): void {
  const released = need(store.find(releasedOf(PAYMENTS), id));
  const isNew = ({ uniqueId, workFlowResult }: BankInstruction) =>
    workFlowResult === RESULT.cancelled &&
    before.some((one) => one.uniqueId === uniqueId && one.workFlowResult !== RESULT.cancelled);
  const { paymentType, deductActualAmountPaid } = released.content.formData;
  const left = subtractAmounts(deductActualAmountPaid, sumOf(after.filter(isNew), 'payeeAmount'));
  const fields = {
    isCancell: '1',
    ...(paymentType === PAYMENT_TYPE.request && { deductActualAmountPaid: left }),
  };
  store.releases.put(releasedOf(PAYMENTS), withFields(released, fields), by);
}

/** Which voucher template books it: leases and factoring stand on accounts of their own. */
function kindOf(store: Store, { paymentType, contractUniqueId }: Payment): string {
  const contract = store.find(releasedOf('contract_main_info'), String(contractUniqueId ?? ''));
  const kinds = [contract?.content.formData.businessType ?? 'lease'].flat();
  const isFactoring = paymentType === PAYMENT_TYPE.request && !kinds.includes('lease');
  return `${paymentType}${isFactoring ? 'factoring' : ''}`;
}

/** What the firm kept of a loan never reached the bank, and is lent all the same. */
function heldFrom(store: Store, { loanId }: Payment): { charge: number; margin: number } {
  const { chargeList, marginList } = store.find('contract_loan_info', loanId ?? '')?.content.formData ?? {};
  return { charge: heldBack(chargeList, []), margin: heldBack([], marginList) };
}

const paidEntries = (store: Store) =>
  entriesIn(store).flatMap(({ content: { formData } }) => (formData.functionName === BOOKED.paid ? formData : []));

/** Enters what the bank has paid in the books, once. */
export function bookInstruction(store: Store, payment: PaymentDocument, instruction: BankInstruction, at: At): void {
  const { formData } = payment.content;
  if (instruction.workFlowResult !== RESULT.succeeded || !instruction.uniqueId) {
    throw unprocessable('银行尚未付款，不能入账 / The bank hasn’t paid it: there is nothing to book');
  }
  const { custId, custName, contractCode, loanId } = formData as Record<string, string | undefined>;
  if (!isForGood(instruction, at.now)) {
    throw unprocessable('付款结果仍可修改，暂不能入账 / This result can still change: it is booked when it can’t');
  }
  const amount = readAmount(instruction.payeeAmount);
  // Once for all instructions of the payment: with the first that was booked.
  const parts = new Set(instructionsOf(payment).map(({ uniqueId }) => uniqueId));
  const first = paidEntries(store).find(({ bookedFor }) => parts.has(bookedFor))?.bookedFor ?? instruction.uniqueId;
  const held = first === instruction.uniqueId ? heldFrom(store, formData) : { charge: 0, margin: 0 };
  postEntry(
    store,
    {
      event: BOOKED.paid,
      kind: kindOf(store, formData),
      postingDate: openDay(store, String(instruction.paymentDate), at.now),
      bookedFor: instruction.uniqueId,
      amounts: { amount, ...held, loan: addAmounts(amount, held.charge, held.margin) },
      more: {
        custId,
        custName,
        contractCode,
        loanId,
        summary: `${formData.workFlowNO ?? ''} ${instruction.payee ?? ''}`.trim(),
      },
    },
    at,
  );
}

/** The instruction with this id, of a payment of that kind. */
export function findInstruction(store: Store, id: string, paymentType?: PaymentType) {
  for (const payment of store.all(PAYMENTS) as readonly unknown[] as readonly PaymentDocument[]) {
    const instruction = instructionsOf(payment).find(({ uniqueId }) => uniqueId === id);
    if (instruction && (!paymentType || payment.content.formData.paymentType === paymentType)) {
      return { payment, instruction };
    }
  }
  throw unprocessable('付款指令不存在 / There is no such bank instruction');
}

/** What the bank has paid, can't take back any more, and never was in the books: what was reversed there stays so. */
export function unbookedInstructions(store: Store, now: Date) {
  const booked = new Set(paidEntries(store).map(({ bookedFor }) => bookedFor));
  return store
    .all(PAYMENTS)
    .filter(({ status }) => status === 'RELEASE')
    .flatMap((payment) =>
      instructionsOf(payment)
        .filter((one) => isForGood(one, now) && !booked.has(one.uniqueId))
        .map((instruction) => ({ payment, instruction })),
    );
}
