/**
 * Money that goes back to customers, and what the firm pays besides its loans. What is refunded is taken when a request begins,
 * so that nobody pays it twice; any end but a good one, and a cancellation by the bank, gives it back.
 */
import { LOANS } from '@backend/business/schedules/storedSchedules';
import type { Store } from '@backend/server/contract';
import { demandTheirs, mayChangeCustomer } from '@backend/server/customerRights';
import { englishNameOf, managerOf } from '@backend/server/customers';
import { text } from '@backend/server/texts';
import { newId } from '@backend/store/store';
import { releasedOf, save, withFields } from '@backend/store/versions';
import type { Demanded, ProcessEnd, ProcessStart, Sent } from '@backend/workflow/definition';
import { EngineFailure } from '@backend/workflow/failure';
import dayjs from 'dayjs';
import { uniq } from 'lodash-es';
import type { BankInstruction } from '@/business/factoring/paymentRequests';
import { PAYMENT_TYPE, type Payment, type PaymentType } from '@/business/receipts/payments';
import type { Receivable } from '@/business/receipts/receivables';
import { instructionsFault, type Refundable, refundFault } from '@/business/receipts/refunds';
import { ROW } from '@/business/schedules/records';
import { addAmounts, readAmount } from '@/core/money';
import type { ContextFacts } from '@/workflow/context';
import { lateRents, loansOf } from './contractDebts';
import { demandThere, isDepositTaken, UNDER_WAY } from './deductions';
import { freeRest, takeRest } from './flows';
import { FLOWS, flowOf, itemOf } from './items';
import {
  dayOfPayment,
  instructionsOf,
  nextPaymentNumber,
  PAYMENTS,
  type PostingPlan,
  payOut,
  postingsFor,
} from './payments';
import { depositLeft, drawOnDeposit, receivableOf } from './receivables';

const FORMS: Readonly<Record<PaymentType, string>> = {
  0: 'paymentApply',
  1: 'marginRefundRequest',
  2: 'LawFeePaymentRequest',
  3: 'otherRefundRequest',
  4: 'OtherPaymentRequest',
};

const NOTHING_LEFT = text(['该借据没有可退还的保证金', 'Nothing is left of the deposit for this loan']);
const NOT_WHOLE = text(['收款余额须一次退还', 'The rest of a receipt is refunded as a whole']);
const NO_REQUEST = text(['没有找到付款申请', 'The payment request was not found']);

interface Begun {
  paymentType: PaymentType;
  amount?: number;
  /** Who is paid, where that is known. */
  payers?: readonly string[];
  /** Or the account itself. */
  account?: Partial<BankInstruction>;
  /** Where accounting has other lines than one for each side. */
  postings?: readonly object[];
  more: Partial<Payment>;
}

export function beginPayment({ store, user, now }: ProcessStart, begun: Begun): ContextFacts {
  const { paymentType, amount, payers = [], more } = begun;
  const [payee] = payers;
  const id = newId();
  const account = begun.account ? { id, uniqueId: id, ...begun.account } : payee && accountOf(store, payee);
  const instructions = account && amount ? [{ ...account, payeeAmount: amount }] : [];
  const paymentDate = dayjs(now).format('YYYY-MM-DD');
  const formData = {
    ...more,
    ...{
      custEnName: englishNameOf(store, more.custId),
      paymentType,
      workFlowNO: nextPaymentNumber(store),
      paymentDate,
    },
    ...(amount && { deductActualAmountPaid: amount }),
    bankInstructionsList: instructions,
    postInstructionList: begun.postings ?? postingsFor(store, planOf(store, paymentType), instructions),
  };
  const { id: payoutId } = save(
    store,
    PAYMENTS,
    { schemaUniqueCode: FORMS[paymentType], content: { formData } },
    user.id,
  );
  const { custId, custName, projectUniqueId } = more as Record<string, string | undefined>;
  return { payoutId, custId, custName, projectUniqueId, deductActualAmountPaid: amount, paymentDate };
}

/** The account of this holder, as far as it is known. */
function accountOf(store: Store, payee: string): BankInstruction {
  const id = newId();
  const account = store.all('customer_account_info').find(({ content }) => content.formData.bankAccountName === payee)
    ?.content.formData;
  const { customerId: payeeId, openingBank, bankAccountNo } = (account ?? {}) as Record<string, string | undefined>;
  return { id, uniqueId: id, payeeId, payee, payeeEn: payee, bankAccountName: payee, openingBank, bankAccountNo };
}

const POSTINGS = 'posting_Instructions_Info_res';

/** How accounting books a kind of payment. */
export function planOf(store: Pick<Store, 'all'>, paymentType: PaymentType): PostingPlan {
  const found = store.all(POSTINGS).find(({ content }) => content.formData.paymentType === paymentType);
  return { pk: [], accountNo: [], isShow: [], ...found?.content.formData };
}

/** The rest of a receipt goes back. */
export function beginRefund(start: ProcessStart): ContextFacts {
  const { store, user, now, context } = start;
  const {
    itemId,
    thisCollectAmount: amount,
    custId,
    custName,
  } = takeRest(store, String(context.itemId ?? ''), {
    now,
    by: user.id,
  });
  const payers = payersOfRest(store, itemId);
  const isLate = isCustomerLate(store, whoseRest(store, itemId, custId), dayjs(now).format('YYYY-MM-DD'));
  const more = { custId, custName: custName || payers[0], itemId, isOverRent: isLate ? '0' : '1' };
  return { ...beginPayment(start, { paymentType: PAYMENT_TYPE.refund, amount, payers, more }), itemId };
}

function payersOfRest(store: Store, itemId: string): string[] {
  const { custAccountName, custName } = flowOf(store, itemOf(store, itemId).content.formData.flowid);
  return [custAccountName || custName].flatMap((name) => name || []);
}

/** Who is behind a receipt: whoever has paid it, too, although it was last claimed for somebody else. */
function whoseRest(store: Store, itemId: string, custId: unknown): string {
  const payers = payersOfRest(store, itemId);
  const own = store
    .all('customer_basic_info')
    .filter(({ content }) => payers.includes(String(content.formData.custName)));
  return [custId, ...own.map(({ id }) => id)].join(',');
}

/** A deposit goes back, to whoever has paid it. */
export function beginDepositRefund(start: ProcessStart): ContextFacts {
  const { store, user, context, now } = start;
  const loan = store.find(releasedOf(LOANS), String(context.loanId ?? ''));
  const receivable = loan && receivableOf(store, loan.id);
  const payer = context.payer ? String(context.payer) : undefined;
  demandThere(store, loan?.id, payer, now);
  const amount = receivable ? depositLeft(receivable, payer) : 0;
  if (!loan || !receivable || !amount) throw new EngineFailure(NOTHING_LEFT);
  const { custId, custName, contractId, contractCode, loanNum } = loan.content.formData;
  // Whoever verifies the last receipt of a loan begins it for the colleague who looks after the customer.
  const isForOthers = user.may('verification:verifConfirm') && !mayChangeCustomer(String(custId), user, store);
  if (!isForOthers) demandTheirs({ store, user }, custId, custName);
  if (isDepositTaken(store, loan.id, payer)) throw new EngineFailure(UNDER_WAY);
  const more = { custId, custName, contractId, contractCode, loanNum, loanId: loan.id, activationId: loan.id, payer };
  const payers = payersOfDeposit(store, receivable, payer);
  const begun = beginPayment(start, { paymentType: PAYMENT_TYPE.deposit, amount, payers, more });
  const manager = isForOthers ? { 'creator.id': managerOf(store, receivable.content.formData) } : {};
  return { ...begun, ...manager, loanId: loan.id, payer, contractId: String(contractId ?? ''), marginRemain: amount };
}

/** The accounts from which it came; the customer's, where it was held back from a payment. */
function payersOfDeposit(store: Store, { content }: Receivable, payer: string | undefined): string[] {
  const paid = content.debt
    .filter((debt) => debt.term === ROW.deposit && (!payer || debt.payer === payer))
    .flatMap(({ collectItemInfo }) => collectItemInfo)
    .filter(({ reverseState }) => reverseState !== '1');
  const names = paid.map(({ flowid }) => store.find(FLOWS, flowid ?? '')?.content.formData.custAccountName);
  const holder = store.find(releasedOf('customer_basic_info'), payer ?? '')?.content.formData.custName;
  const own = String(holder ?? content.formData.custName ?? '');
  return uniq([...names, own].flatMap((name) => name || []));
}

/** Something else is paid for a project. */
export function beginOtherPayment(start: ProcessStart): ContextFacts {
  const { store, context } = start;
  const project = store.find(releasedOf('project_basic_info'), String(context.projectUniqueId ?? ''));
  if (!project) throw new EngineFailure(text(['请先勾选项目！', 'Please tick a project first!']));
  const { custId, custName } = project.content.formData as Record<string, string | undefined>;
  const more = { projectUniqueId: project.id, custId, custName };
  return beginPayment(start, { paymentType: PAYMENT_TYPE.other, more });
}

/** What can be paid back at all; nothing for what is no refund. */
function refundableFor(
  store: Store,
  { itemId, loanId, activationId = loanId, payer }: Payment,
): Refundable | undefined {
  const accounts = store.all('customer_account_info').map(({ content }) => content.formData);
  if (itemId) {
    const left = itemOf(store, itemId).content.formData.thisCollectAmount;
    return { left, payers: payersOfRest(store, itemId), accounts };
  }
  if (!activationId) return undefined;
  const receivable = receivableOf(store, activationId);
  const holder = payer ? String(payer) : undefined;
  if (!receivable) return { left: 0, payers: [], accounts };
  return { left: depositLeft(receivable, holder), payers: payersOfDeposit(store, receivable, holder), accounts };
}

export function requestIn(store: Store, context: ContextFacts) {
  const request = store.find(PAYMENTS, String(context.payoutId ?? ''));
  if (!request) throw new EngineFailure(NO_REQUEST);
  return request;
}

/** Asked of every step: a deposit may have been used since, and an account may have changed. */
export function demandRefundable({ store, context, now }: Demanded): void {
  const { formData } = requestIn(store, context).content;
  const { activationId, payer } = formData as Payment;
  if (activationId) demandThere(store, activationId, payer, now);
  const refundable = refundableFor(store, formData);
  const fault = refundable ? refundFault(formData, refundable) : instructionsFault(formData);
  if (fault) throw new EngineFailure(fault);
  const isWhole = !formData.itemId || readAmount(formData.deductActualAmountPaid as number) === refundable?.left;
  if (!isWhole) throw new EngineFailure(NOT_WHOLE);
}

export function handInPayment({ store, context }: Sent): void {
  const request = requestIn(store, context);
  const { paymentType = PAYMENT_TYPE.other } = request.content.formData as Payment;
  // Who gets how much, and so how it is booked, is only known now.
  const postInstructionList = postingsFor(store, planOf(store, paymentType), instructionsOf(request));
  save(store, PAYMENTS, withFields(request, { postInstructionList }));
}

/** Until its good end nothing has left the firm: what was taken for it is free again after any other. */
export function settlePayment({ outcome, context, store, record, now }: ProcessEnd): void {
  const at = { now, by: record.createdUserId };
  const request = store.find(PAYMENTS, String(context.payoutId ?? ''));
  if (!request) return;
  const { itemId, activationId, payer } = request.content.formData as Payment;
  if (outcome !== 'approved') {
    if (itemId) freeRest(store, itemId, at);
    return;
  }
  const date = dayOfPayment(request.content.formData.paymentDate, now);
  if (activationId) {
    const amount = addAmounts(...instructionsOf(request).map(({ payeeAmount }) => payeeAmount));
    const move = { id: request.id, kind: 'refund', date, amount } as const;
    drawOnDeposit(store, activationId, payer ? String(payer) : undefined, move, at.by);
  }
  payOut(store, request, { flowId: record.id, paymentDate: date }, at.by);
}

/** Money isn't given back without risk management while the customer owes some. */
export function isCustomerLate(store: Store, custId: unknown, today: string): boolean {
  // A receipt can be from several.
  const customers = String(custId ?? '').split(',');
  return store
    .all(releasedOf('contract_main_info'))
    .filter(({ content }) => customers.includes(String(content.formData.custId)))
    .some(({ id }) => loansOf(store, id).length > 0 && lateRents(store, id, today).length > 0);
}

/** Above this amount the head of the firm agrees, too. */
const MOST = 1_000_000;

/** Who has to agree follows from what is stored, whatever the steps have told each other. */
export function knowsOfPayment(store: Store, context: ContextFacts): ContextFacts {
  const request = store.find(PAYMENTS, String(context.payoutId ?? ''))?.content.formData;
  const amount = readAmount((request?.deductActualAmountPaid as number) || 0);
  const { itemId, custId } = (request ?? {}) as Partial<Payment>;
  const customers = itemId ? whoseRest(store, itemId, custId) : custId;
  const isLate = isCustomerLate(store, customers, dayjs().format('YYYY-MM-DD'));
  return { isOverRent: isLate ? '0' : '1', isLargePayment: amount > MOST };
}
