/**
 * Bills and the records of what is billed are written here alone. What a bill covers of an amount due follows from the bill
 * itself, and how far an amount is billed follows from its bills, each time that somebody asks: no state has to be kept in line.
 */
import { unprocessable } from '@backend/server/calls';
import type { Store } from '@backend/server/contract';
import { oncePerList } from '@backend/store/finding';
import { save } from '@backend/store/versions';
import {
  BILL_KIND,
  BILLS,
  type Bill,
  type BillAction,
  COVERED,
  canBe,
  type Due,
  INVOICE_FORM,
  INVOICING,
  ISSUE,
  NOT_DUE,
  ORDER,
  type Related,
  stageOf,
} from '@/business/invoices/records';
import type { BusinessDocument } from '@/core/documents/types';
import { addAmounts, compareAmounts, formatAmount, isPayable, subtractAmounts, sumOf } from '@/core/money';
import { isEmptyValue } from '@/core/values';

export type BillDocument = BusinessDocument<Bill>;
type Named = Pick<Due, 'debtId' | 'paymentType'>;

const keyOf = ({ debtId, paymentType }: { debtId?: string; paymentType?: string }) => `${debtId} ${paymentType}`;

export const findBill = (store: Store, id: unknown) =>
  store.find(BILLS.collectionName, String(id ?? '')) as BillDocument | undefined;

/** The record of an amount due has a list of its bills; a bill has none. */
const isRecord = ({ content }: BillDocument): boolean => content.formData.invoicedList !== undefined;

const known = oncePerList((documents) => {
  const bills = new Map<string, BillDocument[]>();
  const records = new Map<string, BillDocument>();
  for (const document of documents as readonly BillDocument[]) {
    const bill = document.content.formData;
    if (isRecord(document)) records.set(keyOf(bill), document);
    else
      for (const { debtId, paymentType } of coveredBy(bill)) {
        const key = keyOf({ debtId, paymentType });
        bills.set(key, [...(bills.get(key) ?? []), document]);
      }
  }
  return { bills, records };
});

const all = (store: Store) => known(store.all(BILLS.collectionName));

/** The bills of an amount due, void ones included. */
export const billsOf = (store: Store, due: Named): readonly BillDocument[] => all(store).bills.get(keyOf(due)) ?? [];

/** Whether one of these amounts due has a bill that stands. */
export const areBilled = (store: Store, debtIds: ReadonlySet<string>): boolean =>
  [...all(store).bills.values()]
    .flat()
    .some((bill) => isStanding(bill) && coveredBy(bill.content.formData).some(({ debtId }) => debtIds.has(debtId)));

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

/** What is left to bill of an amount due, but for one bill that is being changed. */
export const leftToBill = (store: Store, due: Named & Pick<Due, 'planCollectAmount'>, but?: string): number =>
  subtractAmounts(
    due.planCollectAmount,
    coverOf(
      billsOf(store, due).filter((bill) => bill.id !== but && isStanding(bill)),
      due,
    ),
  );

/** How far an amount due is billed. More than all of it was billed if it became less since. */
export function billingOf(store: Store, due: Due, today: string) {
  const bills = billsOf(store, due).filter(isStanding);
  const applied = coverOf(bills, due);
  const issued = coverOf(bills.filter(isIssued), due);
  const covered = (amount: number) =>
    !amount ? COVERED.nothing : compareAmounts(amount, due.planCollectAmount) < 0 ? COVERED.partly : COVERED.fully;
  const billStatus = covered(issued);
  const record = all(store).records.get(keyOf(due));
  const tickets = bills.filter(isIssued).map(({ content }) => content.formData.ticketNum);
  return {
    billStatus,
    billStatusApply: covered(applied),
    billStatusFix: billStatus === COVERED.nothing && due.planCollectDate > today ? NOT_DUE : billStatus,
    invoiceMoneyBillApply: applied,
    UnInvoiceMoneyBillApply: Math.max(0, subtractAmounts(due.planCollectAmount, applied)),
    overBilledAmount: Math.max(0, subtractAmounts(applied, due.planCollectAmount)),
    invoiceId: record?.id,
    invoiceState: record?.content.formData.invoiceState ?? INVOICING.open,
    ticketNumAll: tickets.filter(Boolean).join(','),
  };
}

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

const REFUSALS: Readonly<Record<BillAction, string>> = {
  order: '订单已提交 / It is ordered already',
  fetch: '没有可获取的订单 / There is no order to ask for',
  dropOrder: '发票已开具，不能删除订单 / The invoice is issued, so its order stays',
  takeBack: '只能作废已开具的票据 / Only issued bills can be made void',
  download: '票据尚未开具 / The bill is not issued yet',
  mail: '票据尚未开具 / The bill is not issued yet',
  relate: '票据已作废 / The bill is void',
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
  ) as unknown as BillDocument;

/** Puts a new bill beside the amount for which it is. Whoever calls has asked `objectionToBill`. */
export const addBill = (store: Store, bill: Bill, by?: string): BillDocument =>
  save(store, BILLS.collectionName, { content: { formData: { ...bill } } }, by) as unknown as BillDocument;

/** What the tax authority's system answered to an order. */
export const noteOrder = (store: Store, id: string, orderNo: string, isPlaced: boolean, by?: string) =>
  change(
    store,
    billFor(store, id, 'order'),
    isPlaced
      ? { orderNo, updateOrderStatus: ORDER.placed, billIssueStatus: ISSUE.awaited }
      : { orderNo, updateOrderStatus: ORDER.refused },
    by,
  );

/** What it answered when asked for the invoice. */
export const noteInvoice = (
  store: Store,
  id: string,
  invoice: { ticketNum: string; pdfurl?: string; billDate: string } | undefined,
  by?: string,
) =>
  change(
    store,
    billFor(store, id, 'fetch'),
    invoice
      ? { ...invoice, updateOrderStatus: ORDER.invoiced, billIssueStatus: ISSUE.issued }
      : { updateOrderStatus: ORDER.failed },
    by,
  );

/** A bill without its order asks for nothing any more. */
export const dropOrder = (store: Store, id: string, by?: string) =>
  change(store, billFor(store, id, 'dropOrder'), { redFlashType: ISSUE.voided, billIssueStatus: ISSUE.voided }, by);

/** Paper invoices of this month are made void, and so are receipts; all others get a red letter. */
export function takeBack(store: Store, id: string, reason: string, today: string, by?: string): BillDocument {
  const bill = billFor(store, id, 'takeBack');
  const { makeInvoiceType, vatType, billDate = '' } = bill.content.formData;
  const isPaperOfThisMonth = vatType === INVOICE_FORM.paper && billDate.slice(0, 7) === today.slice(0, 7);
  const isVoid = makeInvoiceType === BILL_KIND.receipt || isPaperOfThisMonth;
  const state = isVoid ? ISSUE.voided : ISSUE.redLettered;
  return change(store, bill, { billIssueStatus: state, redFlashType: state, ...(reason && { reason }) }, by);
}

/** Says for what a bill is that was entered by hand; it stays open while something of it is left. */
export function relate(store: Store, id: string, part: Related, dues: readonly Due[], today: string, by?: string) {
  const bill = billFor(store, id, 'relate');
  const { debtIds = [], applyInvoiceMoney = 0, isMatch } = bill.content.formData;
  if (isMatch !== '0') throw unprocessable('票据已关联 / The bill is related already');
  const related = [...debtIds, part];
  const left = subtractAmounts(applyInvoiceMoney, sumOf(related, 'associatedAmount'));
  if (left < 0) throw unprocessable('关联金额超过票据金额 / That is more than is left of the bill');
  const objection = objectionToBill(store, dues, { debtIds: [part] }, undefined, today);
  if (objection) throw unprocessable(objection);
  return change(
    store,
    bill,
    { debtIds: related, associatedAmount: addAmounts(applyInvoiceMoney, -left), isMatch: left ? '0' : '1' },
    by,
  );
}

export const noteMail = (store: Store, id: string, by?: string) =>
  change(store, billFor(store, id, 'mail'), { mailSend: '1' }, by);

/** How far the billing of an amount due has come: only from here is it applied for or handed in. */
const MAY_BECOME: Readonly<Record<string, readonly string[]>> = {
  [INVOICING.applied]: [INVOICING.open, INVOICING.rejected, INVOICING.voided],
  [INVOICING.submitted]: [INVOICING.open, INVOICING.applied],
  [INVOICING.rejected]: [INVOICING.applied, INVOICING.submitted],
  [INVOICING.invoiced]: [INVOICING.submitted, INVOICING.partly],
};

/** Brings an amount due to its next state, and makes its record if it has none. */
export function moveBilling(store: Store, due: Due, invoiceState: string, by?: string): BillDocument {
  const record = all(store).records.get(keyOf(due));
  const before = record?.content.formData.invoiceState ?? INVOICING.open;
  if (record && before === invoiceState) return record;
  if (!isEmptyValue(invoiceState) && invoiceState !== before && !MAY_BECOME[invoiceState]?.includes(before)) {
    throw unprocessable('开票状态已变更，请刷新后重试 / Its state has changed, please read the list anew');
  }
  const formData: Bill = {
    ...due,
    invoicedList: [],
    ...record?.content.formData,
    invoiceState: invoiceState || before,
  };
  return save(
    store,
    BILLS.collectionName,
    { id: record?.id, content: { formData: { ...formData } } },
    by,
  ) as unknown as BillDocument;
}
