/**
 * Bills and the records of what is billed are written here alone. What a bill covers of an amount due follows from the bill
 * itself, and how far an amount is billed follows from its bills, each time that somebody asks: no state has to be kept in line.
 */
import { unprocessable } from '@backend/server/calls';
import type { Store, Stored } from '@backend/server/contract';
import { oncePerDocument, oncePerList } from '@backend/store/finding';
import { settingOf } from '@backend/store/paramTable';
import { save } from '@backend/store/versions';
import { isEqual, pick, uniq } from 'lodash-es';
import {
  BILL_KIND,
  BILLED,
  BILLS,
  type Bill,
  type BillAction,
  COVERED,
  canBe,
  type Due,
  INVOICE_FORM,
  INVOICING,
  ISSUE,
  isNextState,
  MARKED,
  NOT_DUE,
  ORDER,
  type Related,
  type StageName,
  stageOf,
  stillToInvoice,
} from '@/business/invoices/records';
import type { BusinessDocument } from '@/core/documents/types';
import { compareAmounts, formatAmount, isPayable, subtractAmounts, sumOf } from '@/core/money';
import { fileOf } from './files';

export type BillDocument = BusinessDocument<Bill>;
/** The parameter type that switches the tax authority's system. */
const INTERFACE = 'taxInterface';
export const isInterfaceOn = (store: Store): boolean => settingOf(store, INTERFACE) !== 'false';

type Named = Pick<Due, 'debtId' | 'paymentType'>;

/** Some amounts due have parts that are billed apart. A charge is one, whatever it was called when its bill was made. */
const keyOf = ({ debtId, paymentType }: { debtId?: string; paymentType?: string }) =>
  `${debtId} ${CHARGES.includes(paymentType) ? BILLED.leaseCharge : paymentType}`;
const CHARGES: readonly unknown[] = [BILLED.leaseCharge, BILLED.factoringCharge, BILLED.compensation];

export const findBill = (store: Store, id: unknown) =>
  store.find(BILLS.collectionName, String(id ?? '')) as BillDocument | undefined;

/** The record of an amount due has a list of its bills; a bill has none. */
const isRecord = ({ content }: BillDocument): boolean => content.formData.invoicedList !== undefined;

const known = oncePerList((documents) => {
  const bills = new Map<string, BillDocument[]>();
  const records = new Map<string, BillDocument>();
  const about = new Map<string, BillDocument[]>();
  const add = (to: typeof bills, key: string, document: BillDocument) =>
    to.set(key, [...(to.get(key) ?? []), document]);
  for (const document of documents as readonly BillDocument[]) {
    const bill = document.content.formData;
    const isOfDue = isRecord(document);
    // A bill can cover two parts of the same amount, and counts once.
    for (const key of isOfDue ? [keyOf(bill)] : uniq(coveredBy(bill).map(keyOf))) {
      add(about, key, document);
      if (isOfDue) records.set(key, document);
      else add(bills, key, document);
    }
  }
  return { bills, records, about };
});

const keysOf = oncePerDocument((dues: readonly Due[]) => dues.map(keyOf));

const all = (store: Store) => known(store.all(BILLS.collectionName));

/** All bills, the newest first. */
export const billsIn = (store: Store): BillDocument[] =>
  (store.all(BILLS.collectionName) as readonly BillDocument[]).filter((one) => !isRecord(one)).toReversed();

/** The bills of an amount due, void ones included. */
export const billsOf = (store: Store, due: Named): readonly BillDocument[] => all(store).bills.get(keyOf(due)) ?? [];

/** The bills that stand for one of these amounts due. */
const billsFor = (store: Store, debtIds: ReadonlySet<string>): BillDocument[] =>
  [...all(store).bills.values()]
    .flat()
    .filter((bill) => isStanding(bill) && coveredBy(bill.content.formData).some(({ debtId }) => debtIds.has(debtId)));

export const areBilled = (store: Store, debtIds: ReadonlySet<string>): boolean => billsFor(store, debtIds).length > 0;

/** One that the tax authority or the customer has already, or will have: it goes by being taken back, or with its order. */
export const billOutFor = (store: Store, debtIds: ReadonlySet<string>): Bill | undefined =>
  billsFor(store, debtIds).find(({ content }) => !WITHIN.includes(stageOf(content.formData)))?.content.formData;
const WITHIN: readonly StageName[] = ['noted', 'unordered'];

/** What a bill covers. One that nobody has related yet covers nothing. */
export function coveredBy(bill: Bill): Related[] {
  if (bill.debtIds?.length) return bill.debtIds;
  const { debtId = '', paymentType = '', isMatch, associatedAmount, applyInvoiceMoney = 0 } = bill;
  if (!debtId) return [];
  return [{ debtId, paymentType, associatedAmount: isMatch === '0' ? 0 : (associatedAmount ?? applyInvoiceMoney) }];
}

const isStanding = ({ content }: BillDocument) => !['voided', 'redLettered'].includes(stageOf(content.formData));
const isIssued = ({ content }: BillDocument) => stageOf(content.formData) === 'issued';

const coverOf = (bills: readonly BillDocument[], due: Named): number =>
  sumOf(
    bills.flatMap(({ content }) => coveredBy(content.formData)).filter((one) => keyOf(one) === keyOf(due)),
    'associatedAmount',
  );

/** What bills that stand are for although it isn't due any more: a new schedule has other terms, or a payment was cancelled. */
export function billedInVain(store: Store, duesByLoan: readonly (readonly Due[])[]): Due[] {
  const left = new Map(all(store).bills);
  for (const dues of duesByLoan) for (const key of keysOf(dues)) left.delete(key);
  return [...left].flatMap(([key, some]) => {
    const bill = some.find(isStanding)?.content.formData;
    const part = bill && coveredBy(bill).find((one) => keyOf(one) === key);
    if (!part) return [];
    return [{ ...bill, ...pick(part, 'debtId', 'paymentType'), planCollectAmount: 0, collectedAmount: 0 } as Due];
  });
}

export const appliedFor = (store: Store, due: Named): number => coverOf(billsOf(store, due).filter(isStanding), due);

/** What is left to bill of an amount due, but for one bill that is being changed. */
export const leftToBill = (store: Store, due: Named & Pick<Due, 'planCollectAmount'>, but?: string): number =>
  subtractAmounts(
    due.planCollectAmount,
    coverOf(
      billsOf(store, due).filter((bill) => bill.id !== but && isStanding(bill)),
      due,
    ),
  );

const COVERAGE = { [-1]: COVERED.partly, 0: COVERED.fully, 1: COVERED.tooMuch };
const coverage = (amount: number, planned: number) =>
  amount ? COVERAGE[compareAmounts(amount, planned) as -1 | 0 | 1] : COVERED.nothing;

/** How far an amount due is billed. */
export const billingOf = (store: Store, due: Due, today: string) =>
  billingBy(due, isInterfaceOn(store), today, all(store));

/** The same for a list of them. */
export function billingsOf(store: Store, dues: readonly Due[], today: string) {
  const { about } = all(store);
  const own = keysOf(dues).flatMap((key) => about.get(key) ?? []);
  return billingsBy(dues, isInterfaceOn(store), today, ...own);
}

const billingsBy = oncePerDocument(
  (dues: readonly Due[], hasInterface: boolean, today: string, ...about: readonly BillDocument[]) => {
    const found = known([...new Set(about)] as readonly unknown[] as readonly Stored[]);
    return dues.map((due) => billingBy(due, hasInterface, today, found));
  },
);

function billingBy(
  due: Due,
  hasInterface: boolean,
  today: string,
  { bills: byDue, records }: ReturnType<typeof known>,
) {
  const record = records.get(keyOf(due));
  const made = byDue.get(keyOf(due)) ?? [];
  const bills = made.filter(isStanding);
  const applied = coverOf(bills, due);
  // Without the tax authority's system nobody else will say that an invoice was made.
  const issued = hasInterface ? coverOf(bills.filter(isIssued), due) : applied;
  const billStatus = coverage(issued, due.planCollectAmount);
  const invoiceState =
    due.makeInvoiceType === BILL_KIND.receipt ? INVOICING.open : stateAfter(made, billStatus, record);
  const tickets = bills.filter(isIssued).map(({ content }) => content.formData.ticketNum);
  return {
    billStatus,
    billStatusApply: coverage(applied, due.planCollectAmount),
    billStatusFix: billStatus === COVERED.nothing && due.planCollectDate > today ? NOT_DUE : billStatus,
    invoiceMoneyBillApply: applied,
    UnInvoiceMoneyBillApply: Math.max(0, subtractAmounts(due.planCollectAmount, applied)),
    invoiceId: record?.id,
    invoiceState,
    billedSumAmount: issued,
    ticketNumAll: tickets.filter(Boolean).join(','),
  };
}

/** Invoices tell how far it has come; before there are any, what was last asked for does. */
function stateAfter(made: readonly BillDocument[], billStatus: string, record: BillDocument | undefined): string {
  if (billStatus === COVERED.partly) return INVOICING.partly;
  if (billStatus !== COVERED.nothing) return INVOICING.invoiced;
  const { invoiceState = INVOICING.open, invoicedList = [] } = record?.content.formData ?? {};
  const takenBack = made.filter((bill) => !isStanding(bill) && bill.content.formData.ticketNum);
  // What was asked for before an invoice was made has been answered by it.
  const isAskedSince = takenBack.every(({ id }) => invoicedList.some((known) => known.id === id));
  return takenBack.length && !(isAskedSince && ASKED.includes(invoiceState)) ? INVOICING.voided : invoiceState;
}
const ASKED: readonly string[] = [INVOICING.applied, INVOICING.submitted, INVOICING.rejected];

/** Why a bill can't be for what it says: there isn't as much left, or the amount isn't due and only billed as a whole. */
export function objectionToBill(store: Store, dues: readonly Due[], bill: Bill, id: string | undefined, today: string) {
  for (const part of coveredBy(bill)) {
    const due = dues.find((one) => keyOf(one) === keyOf(part));
    if (!due) return '应收款不存在 / There is no such amount due';
    const left = leftToBill(store, due, id);
    if (!isPayable(part.associatedAmount) || compareAmounts(part.associatedAmount, left) > 0) {
      return `最多可开票${formatAmount(left)} / Up to ${formatAmount(left)} can be billed`;
    }
    if (due.planCollectDate > today && compareAmounts(part.associatedAmount, due.planCollectAmount) < 0) {
      return '未到期的应收账款开票为全额开票 / What is not due yet is billed as a whole';
    }
  }
  return undefined;
}

/** What stands for the amounts of a bill beyond what is due by now. */
export const billedTooMuch = (store: Store, dues: readonly Due[], bill: Bill): number =>
  sumOf(coveredBy(bill), (part) => {
    const due = dues.find((one) => keyOf(one) === keyOf(part));
    return due ? Math.max(0, -leftToBill(store, due)) : part.associatedAmount;
  });

const REFUSALS: Readonly<Record<BillAction, string>> = {
  order: '订单已提交 / It is ordered already',
  fetch: '没有可获取的订单 / There is no order to ask for',
  dropOrder: '发票已开具，不能删除订单 / The invoice is issued, so its order stays',
  takeBack: '只能作废已开具的票据 / Only issued bills can be made void',
  download: '票据尚未开具 / The bill is not issued yet',
  mail: '票据尚未开具 / The bill is not issued yet',
  relate: '票据已作废 / The bill is void',
  mark: '请选择未开票的数据进行开票 / It is invoiced already',
};

/** The bill, if it stands where this can be done with it. */
export function billFor(store: Store, id: unknown, action: BillAction): BillDocument {
  const bill = findBill(store, id);
  if (!bill || isRecord(bill)) throw unprocessable('票据不存在 / There is no such bill');
  if (!canBe(bill.content.formData, action)) throw unprocessable(REFUSALS[action]);
  return bill;
}

const change = (store: Store, bill: BillDocument, fields: Bill, by?: string): BillDocument =>
  save(
    store,
    BILLS.collectionName,
    { id: bill.id, content: { ...bill.content, formData: { ...bill.content.formData, ...fields } } },
    by,
  ) as BillDocument;

const keepFile = (store: Store, { id, content }: BillDocument): void =>
  void store.put('webfs_file', { id: `file${id}`, content: { formData: fileOf(id, content.formData) } });

/** Puts a new bill beside the amount for which it is. Whoever calls has asked `objectionToBill`. */
export const addBill = (store: Store, bill: Bill, by?: string): BillDocument =>
  store.together(() => {
    const added = save(store, BILLS.collectionName, { content: { formData: { ...bill } } }, by) as BillDocument;
    if (added.content.formData.ticketNum) keepFile(store, added);
    return added;
  });

/** What an applicant can still mend: until the order got through, nobody else has seen the bill. */
export function mendBill(
  store: Store,
  id: string,
  typed: Pick<Bill, 'applyInvoiceMoney' | 'remark'>,
  by?: string,
): BillDocument {
  const bill = billFor(store, id, 'order');
  const { isMatch, debtIds = [] } = bill.content.formData;
  if (!isMatch) return change(store, bill, { ...typed, associatedAmount: typed.applyInvoiceMoney }, by);
  // One by hand covers what it was related to, and is for no less.
  const left = compareAmounts(typed.applyInvoiceMoney, sumOf(debtIds, 'associatedAmount'));
  if (left < 0) throw unprocessable('开票金额不能小于已关联的金额 / The bill is related to more than that');
  return change(store, bill, { ...typed, isMatch: left ? '0' : '1' }, by);
}

/** What the tax authority's system answered to an order. */
export const noteOrder = (
  store: Store,
  id: string,
  order: { orderNo: string; isPlaced: boolean; orderedTime: string },
  by?: string,
) => {
  const { isPlaced, ...fields } = order;
  const state = isPlaced
    ? { updateOrderStatus: ORDER.placed, billIssueStatus: ISSUE.awaited }
    : { updateOrderStatus: ORDER.refused };
  return change(store, billFor(store, id, 'order'), { ...fields, ...state }, by);
};

/** What it answered when asked for the invoice. */
export const noteInvoice = (store: Store, id: string, invoice: Bill | undefined, by?: string) =>
  store.together(() => {
    const bill = billFor(store, id, 'fetch');
    if (!invoice) return change(store, bill, { updateOrderStatus: ORDER.failed }, by);
    const state = { updateOrderStatus: ORDER.invoiced, billIssueStatus: ISSUE.issued };
    const issued = change(store, bill, { ...invoice, ...state }, by);
    keepFile(store, issued);
    return issued;
  });

/** A bill without its order asks for nothing any more. */
export const dropOrder = (store: Store, id: string, by?: string) =>
  change(
    store,
    billFor(store, id, 'dropOrder'),
    { redFlashType: ISSUE.voided, billIssueStatus: ISSUE.voided, updateOrderStatus: '' },
    by,
  );

/** The bill of an amount due that is only kept in a list. */
export const keptBill = (store: Store, due: Named): BillDocument | undefined =>
  billsOf(store, due).findLast((bill) => bill.content.formData.billState && isStanding(bill));

export const changeKept = (store: Store, id: string, typed: Bill, by?: string) =>
  change(store, billFor(store, id, 'mark'), typed, by);

export const markInvoiced = (store: Store, id: string, billDate: string, by?: string) =>
  change(store, billFor(store, id, 'mark'), { billState: MARKED.invoiced, billDate }, by);

/** Paper invoices of this month are made void, and so are receipts; all others get a red letter. */
export function takeBack(store: Store, id: string, reason: string, today: string, by?: string): BillDocument {
  const bill = billFor(store, id, 'takeBack');
  const { makeInvoiceType, vatType, billDate = '' } = bill.content.formData;
  if (makeInvoiceType === BILL_KIND.receipt && !reason) {
    throw unprocessable('作废原因不能为空，请输入 / Please say why');
  }
  const isPaperOfThisMonth = vatType === INVOICE_FORM.paper && billDate.slice(0, 7) === today.slice(0, 7);
  const isVoid = makeInvoiceType === BILL_KIND.receipt || isPaperOfThisMonth;
  const state = isVoid ? ISSUE.voided : ISSUE.redLettered;
  return change(store, bill, { billIssueStatus: state, redFlashType: state, ...(reason && { reason }) }, by);
}

/** Says for what a bill is that was entered by hand: for as much as both have left. It stays open while something of it is left. */
export function relate(store: Store, id: string, due: Due, today: string, by?: string): BillDocument {
  const bill = billFor(store, id, 'relate');
  const { debtIds = [], applyInvoiceMoney = 0, isMatch, makeInvoiceType, customerId } = bill.content.formData;
  const { taxRate = due.taxRate } = bill.content.formData;
  if (isMatch !== '0') throw unprocessable('票据已关联 / The bill is related already');
  if (makeInvoiceType !== due.makeInvoiceType || customerId !== due.customerId) {
    throw unprocessable('票据与应收款不符 / The bill is of another kind, or for another customer');
  }
  const leftOfBill = subtractAmounts(applyInvoiceMoney, sumOf(debtIds, 'associatedAmount'));
  const { debtId, paymentType } = due;
  const part = { debtId, paymentType, associatedAmount: Math.min(leftOfBill, leftToBill(store, due)) };
  const objection = objectionToBill(store, [due], { debtIds: [part] }, undefined, today);
  if (objection) throw unprocessable(objection);
  const related = [...debtIds, part];
  const associatedAmount = sumOf(related, 'associatedAmount');
  const isWhole = compareAmounts(associatedAmount, applyInvoiceMoney) === 0;
  // The list shows of what it is a part; the first amount says so for all.
  const about = debtIds.length ? {} : pick(due, 'contractId', 'projectId', 'singleFactorProtocolCode', 'activationNo');
  const state = { debtIds: related, associatedAmount, isMatch: isWhole ? '1' : '0' };
  return change(store, bill, { ...about, taxRate, ...state }, by);
}

export const noteMail = (store: Store, id: string, by?: string) =>
  change(store, billFor(store, id, 'mail'), { mailSend: '1' }, by);

/**
 * Brings an amount due to its next state, and makes its record if it has none. Without a state the record only says anew
 * what was billed.
 */
export function moveBilling(store: Store, due: Due, wanted: string | undefined, today: string, by?: string) {
  const { invoiceId, invoiceState: before, billedSumAmount } = billingOf(store, due, today);
  const invoiceState = wanted || before;
  if (invoiceState !== before && !isNextState(before, invoiceState)) {
    throw unprocessable('开票状态已变更，请刷新后重试 / Its state has changed, please read the list anew');
  }
  const invoicedList = billsOf(store, due)
    .filter(({ content }) => content.formData.ticketNum)
    .map((bill) => {
      const { ticketNum, billDate, reason, remark } = bill.content.formData;
      const covered = sumOf(coveredBy(bill.content.formData), 'associatedAmount');
      const billState = isStanding(bill) ? INVOICING.invoiced : INVOICING.voided;
      return { id: bill.id, ticketNum, billDate, invoiceMoney: covered, billState, remark: reason || remark };
    });
  const record: Bill = {
    ...due,
    ...{ invoicedList, invoiceState, billedSumAmount },
    invoiceMoney: stillToInvoice(billedSumAmount, due.collectedAmount ?? 0, due.planCollectAmount),
  };
  const known = invoiceId ? findBill(store, invoiceId) : undefined;
  if (known && isEqual(known.content.formData, record)) return known;
  return save(store, BILLS.collectionName, { id: invoiceId, content: { formData: { ...record } } }, by) as BillDocument;
}
