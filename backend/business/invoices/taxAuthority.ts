/**
 * Plays the tax authority's system, to which invoices are ordered. It refuses an order with a letter that it can't read, makes the
 * invoice some seconds later, and fails when the taxpayer is known there under another name.
 */
import type { Call, Store } from '@backend/server/contract';
import { nextCode } from '@backend/store/codes';
import { releasedOf } from '@backend/store/versions';
import { BILLS, type Bill, INVOICE_FORM, ORDER } from '@/business/invoices/records';
import { formatAmount } from '@/core/money';
import { refuseWrong } from './applying';
import { billableOn, receiverOf } from './billable';
import { type BillDocument, billedTooMuch, dropOrder, isInterfaceOn, noteInvoice, noteOrder } from './bills';
import { dayAt } from './rows';

export interface Reply {
  code: string;
  message: string;
  /** What is to be done about it. */
  notice?: string;
}
const OFF: Reply = { code: '50002', message: '金税接口未开通 / The tax authority’s system is switched off' };
const DONE: Reply = { code: '200', message: '操作成功 / Done' };
const refused = (message: string): Reply => ({ code: '400', message });

const UNREADABLE = /[&<>"]/;
const TAKES = 3_000;

const numberOf = (store: Store, field: 'orderNo' | 'ticketNum', prefix: string) =>
  nextCode(store, `taxAuthority:${field}`, prefix, { [BILLS.collectionName]: field }, 8);

/** An order that is refused stays with the bill, which can be mended and ordered again. */
export function order({ internals: { store }, now, user }: Call, bill: BillDocument): Reply {
  const { remark = '', orderNo = numberOf(store, 'orderNo', 'DD') } = bill.content.formData;
  const isOff = !isInterfaceOn(store);
  const isPlaced = !isOff && !UNREADABLE.test(remark);
  noteOrder(store, bill.id, { orderNo, isPlaced, orderedTime: now().toISOString() }, user.id);
  if (isPlaced) return DONE;
  return isOff
    ? OFF
    : refused(
        '备注含有税务系统不支持的字符（& < > "） / The remark has a letter that isn’t taken (& < > or a quotation mark)',
      );
}

export function fetchInvoice(call: Call, bill: BillDocument): Reply {
  const { store } = call.internals;
  if (!isInterfaceOn(store)) return OFF;
  const { orderedTime: _, ...ordered } = bill.content.formData;
  if (isBeingMade(call, bill)) {
    return refused('发票正在开具，请稍后再获取 / The invoice is being made, please ask again in some seconds');
  }
  // After a failure the customer's record may have been mended.
  const hasFailed = ordered.updateOrderStatus === ORDER.failed;
  if (hasFailed) refuseWrong(call, ordered, bill.id);
  const receiver = hasFailed ? receiverOf(store, String(ordered.customerId)) : {};
  const { vatType, ...fields }: Bill = { ...ordered, ...receiver };
  if (!isKnown(store, fields)) {
    noteInvoice(store, bill.id, undefined, call.user.id);
    return refused('名称与纳税人识别号不一致 / The taxpayer has another name');
  }
  const ticketNum = numberOf(store, 'ticketNum', '2632');
  const pdfurl = vatType === INVOICE_FORM.electronic ? `https://tax.example.com/${ticketNum}.pdf` : undefined;
  noteInvoice(store, bill.id, { ...receiver, ticketNum, pdfurl, billDate: dayAt(call) }, call.user.id);
  // It exists there, whatever has become of the amount since: so it has to be known here, too.
  const excess = billedTooMuch(store, billableOn(store), ordered);
  if (!excess) return DONE;
  const amount = formatAmount(excess);
  const notice = `发票${ticketNum}比应收款多开${amount}，请红冲 / Invoice ${ticketNum} is for ${amount} more than is due: please take it back`;
  return { ...DONE, notice };
}

/** An order can be deleted as long as there is no invoice. */
export function deleteOrder(call: Call, bill: BillDocument): Reply {
  const { store } = call.internals;
  const isPlaced = bill.content.formData.updateOrderStatus === ORDER.placed;
  if (isPlaced && !isBeingMade(call, bill) && isKnown(store, bill.content.formData)) {
    return refused(
      '发票已开具，请先获取，再红冲 / The invoice is made already: please fetch it first, then take it back',
    );
  }
  dropOrder(store, bill.id, call.user.id);
  return DONE;
}

const isBeingMade = ({ now }: Call, { content: { formData } }: BillDocument): boolean =>
  now().getTime() - Date.parse(formData.orderedTime ?? '') < TAKES;

const isKnown = (store: Store, { taxIdentNum, custName }: Bill): boolean => {
  const taxpayer = store
    .all(releasedOf('customer_basic_info'))
    .find(({ content }) => content.formData.taxIdentNum === taxIdentNum);
  return !taxpayer || taxpayer.content.formData.custName === custName;
};

export const switchedOff = OFF;
export const agreed = DONE;
