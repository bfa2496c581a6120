/**
 * How the planned payments of factoring contracts are requested, each at once or in parts, and paid. A planned payment is
 * named by its contract and its number there. What requests under way take of it is gone for all others, so that no money is
 * paid twice; until the bank answers, an approved request counts as paid.
 */
import { LEASE } from '@backend/business/contracts/drawdownContracts';
import { approvedConditions, PAYMENT_CONDITIONS } from '@backend/business/contracts/riskConditions';
import { activate, type Held } from '@backend/business/loans/activations';
import {
  dayOfPayment,
  isCancelledWhole,
  nextPaymentNumber,
  type PostingPlan,
  payOut,
  postingsFor,
} from '@backend/business/receipts/payments';
import { repaymentsOf } from '@backend/business/schedules/payouts';
import type { Store, Stored } from '@backend/server/contract';
import { demandTheirs } from '@backend/server/customerRights';
import { englishNameOf } from '@backend/server/customers';
import { type Title, text } from '@backend/server/texts';
import { allBy, oncePerList } from '@backend/store/finding';
import { newId } from '@backend/store/store';
import { releasedOf, save, withFields } from '@backend/store/versions';
import type { Demanded, ProcessEnd, ProcessStart, Sent } from '@backend/workflow/definition';
import { namedIn } from '@backend/workflow/definitions';
import { EngineFailure, REOPEN, Unfit } from '@backend/workflow/failure';
import { runningRecords } from '@backend/workflow/records';
import { isEqual, pick } from 'lodash-es';
import { FACTORING_FEE, feeIn, heldBack, withFee } from '@/business/factoring/paymentCharges';
import {
  type BankInstruction,
  POSTING,
  requestFault,
  type Standing,
  unpaidOf,
} from '@/business/factoring/paymentRequests';
import {
  addAmounts,
  compareAmounts,
  formatAmount,
  readAmount,
  roundTo,
  sameAmount,
  subtractAmounts,
  sumOf,
} from '@/core/money';
import { isEmptyValue, listIn } from '@/core/values';
import type { ContextFacts } from '@/workflow/context';
import { codeOf, INVOICES, noteUse } from './usedAmounts';

export const REQUESTS = 'paymentApply_Info';
const CONTRACTS = 'contract_main_info';
const PAPERS = 'factor_payment_info';

const NOT_PLANNED = text(['请选择放款计划中的一笔放款', 'Please choose a planned payment']);
const NOT_ANY_MORE = text([
  '该合同已结清、作废，或不再计划该笔放款，不能付款',
  'This contract has ended or is void, or this payment is no longer planned: it can’t be paid',
]);
const NOTHING_LEFT = text(['该笔放款已全部申请付款', 'All of this payment has been requested already']);
const NOT_FULFILLED = text(['该笔放款的付款条件尚未落实', 'The conditions of this payment are not fulfilled yet']);
const NO_REQUEST = text(['没有找到付款申请', 'The payment request was not found']);
const CHANGED: Title = [
  '费用或实际付款金额与合同不符，请重新打开付款申请',
  'Charges or amount differ from the contract. Please open the request again',
];

type Fields = Record<string, unknown>;

interface Grant {
  id: string;
  payDate: string;
  payAmount: number;
}

interface Planned {
  contract: Stored;
  payment: number;
  grant: Grant;
  /** All payments of the contract. */
  whole: number;
}

/** Leases are paid out by processes of their own, and nothing is paid on what is void or has ended. */
const isPaidHere = ({ content: { formData } }: Stored): boolean =>
  formData.businessType !== LEASE && formData.state !== '0' && formData.isClosed !== '1';

/** A row for each payment that a factoring contract in force plans. Several belong to one contract. */
export const plannedRows = (store: Store) =>
  store
    .all(releasedOf(CONTRACTS))
    .filter(isPaidHere)
    .flatMap(({ id, content: { formData } }) =>
      listIn<Grant>(formData.grantPlan).map((grant, at) => ({
        id: `${id} ${at + 1}`,
        uniqueId: `${id} ${at + 1}`,
        factorUniqueId: id,
        planPaymentDate: grant.payDate,
        planPaymentAmount: grant.payAmount,
        grantCount: at + 1,
        grantId: grant.id,
        ...pick(formData, ['custId', 'custName', 'custCode', 'custEnName', 'ContractCode']),
      })),
    );

export function plannedPayment(store: Store, contractId: unknown, payment: unknown): Planned | undefined {
  const contract = store.find(releasedOf(CONTRACTS), String(contractId ?? ''));
  const plan = listIn<Grant>(contract?.content.formData.grantPlan);
  const grant = plan[Number(payment) - 1];
  if (!contract || !isPaidHere(contract)) return undefined;
  return grant && { contract, payment: Number(payment), grant, whole: sumOf(plan, 'payAmount') };
}

const byContract = allBy(({ content }) => content.formData.contractUniqueId);

const underWay = oncePerList((records) => new Set(records.map((process) => namedIn(process, 'payoutId'))));

/** Those that were paid, and those under way. What was given up, or cancelled as a whole, takes nothing. */
function requestsOn(store: Store, contractId: string): Stored[] {
  const running = underWay(runningRecords(store));
  return byContract(store.all(REQUESTS), contractId)
    .filter(({ id, status }) => status === 'RELEASE' || running.has(id))
    .map((request) => store.find(releasedOf(REQUESTS), request.id) ?? request)
    .filter((request) => !isCancelledWhole(request));
}

/**
 * The part of the planned payment that a request uses up: what is paid, and what is held back from it. A draft that says less
 * than nothing, or no amount, gives others nothing to take.
 */
function takenBy({ content: { formData } }: Stored): number {
  const { deductActualAmountPaid, chargeList, marginList } = formData;
  const taken = addAmounts(deductActualAmountPaid, heldBack(chargeList, marginList));
  return Math.max(taken || 0, 0);
}

const isFor =
  (payment: number) =>
  ({ content }: Stored): boolean =>
    Number(content.formData.grantCount) === payment;

export function leftOf(store: Store, { contract, payment, grant }: Planned, requestId?: string): number {
  const others = requestsOn(store, contract.id).filter(({ id }) => id !== requestId);
  return subtractAmounts(grant.payAmount, sumOf(others.filter(isFor(payment)), takenBy));
}

/** What was not paid yet, whether somebody asks for it already or not. */
export function toBePaid(store: Store, { contract, payment, grant }: Planned): number {
  const paid = requestsOn(store, contract.id).filter(({ status }) => status === 'RELEASE');
  return subtractAmounts(grant.payAmount, sumOf(paid.filter(isFor(payment)), takenBy));
}

export const isPaid = (store: Store, planned: Planned): boolean => toBePaid(store, planned) <= 0;

/** The conditions of a payment were met, if it has any. */
export const isFulfilled = (store: Store, contractId: string, payment: number): boolean =>
  !approvedConditions(store, contractId, payment).length ||
  store
    .all(releasedOf(PAYMENT_CONDITIONS))
    .some((one) => one.content.formData.factorUniqueId === contractId && isFor(payment)(one));

/** What follows from the contract and from all other requests on it, for the amount that this one asks for. */
export function standingOf(store: Store, request: Pick<Stored, 'content'> & { id?: string }): Standing {
  const { contractUniqueId, grantCount, NowAmount1, ...own } = request.content.formData;
  const planned = plannedPayment(store, contractUniqueId, grantCount);
  if (!planned) throw new EngineFailure(NOT_ANY_MORE);
  const { contract, whole } = planned;
  const others = requestsOn(store, contract.id).filter(({ id }) => id !== request.id);
  const left = leftOf(store, planned, request.id);
  const amount = isEmptyValue(NowAmount1) ? left : readAmount(NowAmount1 as string);
  const code = codeOf(contract);
  const invoiceInfo = store
    .all(releasedOf(INVOICES))
    .filter(({ content }) => content.formData.singleFactorProtocolCode === code)
    .map(({ id, content: { formData } }) => ({ id, ...formData }) as Fields);
  const drawn = {
    fee: feeIn(contract.content.formData.chargeList),
    charged: sumOf(invoiceInfo, ({ chargeList }) => feeIn(chargeList)),
    total: whole,
    taken: sumOf(invoiceInfo, 'invoicedFactorAmount'),
    amount,
  };
  const due = (list: 'chargeList' | 'marginList') => stillDue(contract, others, own[list], list);
  const chargeList = withFee(due('chargeList'), drawn) ?? listIn(own.chargeList);
  const marginList = due('marginList');
  const contractLeft = subtractAmounts(whole, sumOf(others, takenBy));
  return {
    left,
    values: {
      ...{ transferPaymentSum: whole, invoiceInfo, chargeList, marginList, contractLeft, NowAmount1: amount },
      deductActualAmountPaid: subtractAmounts(amount, heldBack(chargeList, marginList)),
      residuePaymentAmount: subtractAmounts(contractLeft, amount),
    },
  };
}

const KINDS = {
  chargeList: ['chargeType', 'chargeAmount'],
  marginList: ['marginType', 'marginCollectAmount'],
} as const;

const isFactoringFee = ({ chargeType }: Fields): boolean => chargeType === FACTORING_FEE;

/**
 * What a contract asks for once falls due with its first payment, and what that left out with the next one. Whether it is held
 * back is said in the request. The factoring fee is shared out instead.
 */
export function stillDue(
  contract: Stored,
  others: readonly Stored[],
  own: unknown,
  list: keyof typeof KINDS,
  isShared = isFactoringFee,
): Fields[] {
  const [kind, amount] = KINDS[list];
  const before = others.flatMap(({ content }) => listIn(content.formData[list]));
  return listIn(contract.content.formData[list]).flatMap((row) => {
    const isSame = (other: Fields) => (row.id && other.id ? other.id === row.id : other[kind] === row[kind]);
    const ifDeduct = listIn(own).find(isSame)?.ifDeduct ?? row.ifDeduct ?? '0';
    const asked = isShared(row) ? [] : before.filter(isSame);
    const open = subtractAmounts(row[amount] || 0, sumOf(asked, amount));
    return open > 0 ? [{ ...row, [amount]: open, ifDeduct }] : [];
  });
}

/** Contract, payment and amounts are those that were approved, whatever the start page says. */
export function beginRequest({ store, user, context }: ProcessStart): ContextFacts {
  const planned = plannedPayment(store, context.factorUniqueId, context.grantCount);
  if (!planned) throw new EngineFailure(NOT_PLANNED);
  const { contract, payment, grant } = planned;
  const { custId, custName, custCode, limitId, projectUniqueId } = contract.content.formData;
  const custEnName = englishNameOf(store, custId);
  demandTheirs({ store, user }, custId, custName);
  if (!(leftOf(store, planned) > 0)) throw new EngineFailure(NOTHING_LEFT);
  const named = {
    ...{ custId, custName, custEnName, contractUniqueId: contract.id, singleFactorProtocolCode: codeOf(contract) },
    ...{
      grantCount: String(payment),
      grantId: grant.id,
      planPaymentDate: grant.payDate,
      planPaymentAmount: grant.payAmount,
    },
  };
  const { values } = standingOf(store, { content: { formData: named } });
  const payee = payeeOf(store, contract, values.deductActualAmountPaid as number);
  const formData = {
    ...named,
    ...values,
    ...{ paymentType: '0', workFlowNO: nextPaymentNumber(store), paymentDate: grant.payDate },
    bankInstructionsList: [payee],
    postInstructionList: postingsFor(store, POSTINGS, [payee]),
  };
  const { id } = save(store, REQUESTS, { schemaUniqueCode: 'paymentApply', content: { formData } }, user.id);
  return {
    ...{
      payoutId: id,
      factorUniqueId: contract.id,
      grantCount: String(payment),
      grantDate: grant.payDate,
      grantId: grant.id,
    },
    ...{ custId, custName, custCode, custEnName, limitId, projectUniqueId },
  };
}

/** Whoever sold the receivables: their debtor only where the agreement is with that. */
function payeeOf(store: Store, { content: { formData } }: Stored, payeeAmount: number): BankInstruction {
  const isDebtor = formData.businessType === '0' || isEmptyValue(formData.sellerId);
  const payeeId = String((isDebtor ? formData.custId : formData.sellerId) ?? '');
  const payee = String((isDebtor ? formData.custName : formData.sellerName) ?? '');
  const account = store.all('customer_account_info').find(({ content }) => content.formData.customerId === payeeId);
  const { bankAccountNo, openingBank, bankAccountName } = (account?.content.formData ?? {}) as BankInstruction;
  const id = newId();
  return { id, uniqueId: id, payeeId, payee, payeeEn: payee, bankAccountNo, openingBank, bankAccountName, payeeAmount };
}

const POSTINGS: PostingPlan = {
  pk: [POSTING.PK1, POSTING.PK2],
  accountNo: [POSTING.accountNO1, ''],
  isShow: ['true', 'false'],
};

/** The request that a process decides on, for the payment with which it began. */
function requestIn(store: Store, context: ContextFacts): Stored {
  const request = store.find(REQUESTS, String(context.payoutId ?? ''));
  const { contractUniqueId, grantCount } = request?.content.formData ?? {};
  const isSame = contractUniqueId === context.factorUniqueId && String(grantCount) === String(context.grantCount);
  if (!request || !isSame) throw new EngineFailure(NO_REQUEST);
  return request;
}

/** With what is due by now: its share of the fee moves by some yuan with what others have paid. */
function renewed(store: Store, request: Stored): Stored {
  const { chargeList, marginList } = standingOf(store, request).values;
  return withFields(request, { chargeList, marginList });
}

/** Asked of every step: others may have paid, given up, or had their payments cancelled by the bank. */
export function demandPayable({ store, context }: Demanded): void {
  const request = requestIn(store, context);
  const { contractUniqueId, grantCount } = request.content.formData;
  if (!isFulfilled(store, String(contractUniqueId), Number(grantCount))) throw new EngineFailure(NOT_FULFILLED);
  const { left, values } = standingOf(store, request);
  const { NowAmount1, residuePaymentAmount } = values;
  const { formData } = renewed(store, request).content;
  demandNet(formData.deductActualAmountPaid, values.deductActualAmountPaid);
  const fault = requestFault({ ...formData, NowAmount1, residuePaymentAmount }, left);
  if (fault) throw new EngineFailure(fault);
}

/** What is held back from a payment may have changed since its amount was asked for. */
export function demandNet(asked: unknown, due: unknown): void {
  const [before, now] = [asked, due].map((amount) => readAmount((amount as string) || 0)) as [number, number];
  if (sameAmount(before, now)) return;
  const [was, is] = [before, now].map(formatAmount);
  throw new Unfit(
    [`扣除内扣款项后应付${is}，而非${was}`, `After what is held back, ${is} is to be paid, not ${was}`],
    REOPEN,
  );
}

/** Whoever asks has seen what it costs. */
function demandSeen(store: Store, request: Stored): void {
  const due = renewed(store, request).content.formData;
  const isSame = (['chargeList', 'marginList'] as const).every((list) => {
    const [kind, amount] = KINDS[list];
    const costs = (rows: unknown) => listIn(rows).map((row) => [row[kind], roundTo(row[amount])]);
    return isEqual(costs(request.content.formData[list]), costs(due[list]));
  });
  if (!isSame) throw new EngineFailure(CHANGED);
}

export function handInRequest({ store, context, user }: Sent): void {
  const request = requestIn(store, context);
  demandSeen(store, request);
  const { formData } = request.content;
  const payees = listIn<BankInstruction>(formData.bankInstructionsList);
  const amountFor = (payeeId: unknown) =>
    sumOf(
      payees.filter((one) => one.payeeId === payeeId),
      'payeeAmount',
    );
  const flowId = runningRecords(store).find((process) => namedIn(process, 'payoutId') === request.id)?.id;
  const { left, values } = standingOf(store, request);
  const fields = {
    ...{ flowId, paymentType: '0' },
    balanceAmount: subtractAmounts(unpaidOf(formData, left), formData.deductActualAmountPaid),
    residuePaymentAmount: values.residuePaymentAmount,
    bankInstructionsList: payees.map((payee) => ({ ...payee, uniqueId: payee.uniqueId || newId() })),
    postInstructionList: listIn(formData.postInstructionList).map((row) => ({
      ...row,
      rmbValue: amountFor(row.payeeCode),
    })),
  };
  save(store, REQUESTS, withFields(request, fields), user.id);
}

/** Others agree to the amount that was asked for, or return the request. */
export const demandAmount =
  (paper: 'decisionId' | 'arrangementId', field: string) =>
  ({ store, context }: Sent): void => {
    const agreed = store.find(PAPERS, String(context[paper] ?? ''))?.content.formData[field];
    const request = store.find(REQUESTS, String(context.payoutId ?? ''));
    if (isEmptyValue(agreed) || !request) return;
    const { deductActualAmountPaid } = request.content.formData;
    if (compareAmounts(agreed as number, deductActualAmountPaid as number) === 0) return;
    const [entered, asked] = [agreed, deductActualAmountPaid].map((amount) => formatAmount(amount as number));
    throw new EngineFailure([
      `填写的付款金额${entered}与申请的${asked}不一致，请改为申请的金额，或退回申请人`,
      `${asked} was asked for, not ${entered}: please enter that, or return the request`,
    ]);
  };

/** A good end pays: the payment becomes a loan. Any other leaves nothing behind but the draft. */
export function settleRequest({ outcome, store, context, record, now }: ProcessEnd): void {
  if (outcome !== 'approved') return;
  const by = record.createdUserId;
  const request = renewed(store, requestIn(store, context));
  const { formData } = request.content;
  const planned = plannedPayment(store, formData.contractUniqueId, formData.grantCount) as Planned;
  const arranged = store.find(PAPERS, String(context.arrangementId ?? ''))?.content.formData.payDate;
  const paymentDate = dayOfPayment(arranged || formData.paymentDate, now);
  const amount = readAmount(formData.NowAmount1 as string);
  const payees = listIn<BankInstruction>(formData.bankInstructionsList);
  const [charges, deposits] = [listIn<Held>(formData.chargeList), listIn<Held>(formData.marginList)];
  const loan = activate(
    store,
    {
      contractId: planned.contract.id,
      amount,
      date: paymentDate,
      payees: payees.map(({ payeeId, payee, payeeAmount }) => ({
        custId: payeeId,
        custName: payee,
        chargeAmount: payeeAmount,
      })),
      charges,
      deposits: deposits.map((deposit) => ({ payer: formData.custId, ...deposit })),
      requestId: request.id,
      more: {
        agreedRepayMent: repaymentsOf(planned.contract.content.formData, planned.whole, {
          payDate: paymentDate,
          payAmount: amount,
        }),
      },
    },
    by,
  );
  payOut(store, request, { loanId: loan.id, paymentDate }, by);
  noteUse(store, { contract: planned.contract, loanId: loan.id, amount, charges }, by);
}
