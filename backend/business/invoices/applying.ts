/** Applications for bills, single ones and batches. */
import { vatRates } from '@backend/business/schedules/storedSchedules';
import { bodyOf, forbidden, isRecord, unprocessable } from '@backend/server/calls';
import type { Call, Stored } from '@backend/server/contract';
import { mayChangeCustomer, THEIRS } from '@backend/server/customerRights';
import { demandShape } from '@backend/server/shapes';
import { writes } from '@backend/workflow/pageFields';
import { isEqual, omit, pickBy } from 'lodash-es';
import { BILL_KIND, BILLS, type Bill, type Due, MARKED } from '@/business/invoices/records';
import { compareAmounts, formatAmount, isPayable, readAmount } from '@/core/money';
import { billableOn, receiverOf } from './billable';
import {
  addBill,
  type BillDocument,
  billFor,
  billingOf,
  billsIn,
  changeKept,
  keptBill,
  mendBill,
  objectionToBill,
} from './bills';
import { dayAt } from './rows';

type Given = Record<string, unknown>;

export const FINANCE = ['Finance', 'CFO', 'admin'];

/** Finance bills every customer, others those whom they look after. */
export const isFinance = ({ user }: Pick<Call, 'user'>): boolean =>
  FINANCE.some((role) => user.roleCodes.includes(role));

export function demandFinance(call: Call): void {
  if (!isFinance(call)) throw forbidden('此操作由财务部办理 / Finance does this');
}

export function demandCustomer(call: Call, custId: string): void {
  if (!isFinance(call) && !mayChangeCustomer(custId, call.user, call.internals.store)) throw forbidden(THEIRS);
}

/** The amount due that a call means, with what the server knows of it. */
export function dueOf({ internals: { store } }: Call, { debtId, paymentType, result }: Given): Due {
  const named = isRecord(result) ? result : { debtId, paymentType };
  const due = billableOn(store).find((one) => one.debtId === named.debtId && one.paymentType === named.paymentType);
  if (due) return due;
  throw unprocessable('应收款不存在或已变更 / The amount due is gone or has changed');
}

const INCOMPLETE = '请在BP中完善开票信息！ / Please complete the invoicing information in the customer’s record!';

/**
 * Makes the bill that somebody has applied for. Numbers are drawn before it is sent: the same number once more means that the
 * answer was lost, and gives the same bill, as long as it says the same. An entry without an amount due is a bill by hand,
 * which is related later.
 */
export function apply(call: Call, entry: Given, makeInvoiceType: string): BillDocument {
  const { store } = call.internals;
  const isReceipt = makeInvoiceType === BILL_KIND.receipt;
  const applyInvoiceMoney = readAmount(entry.applyInvoiceMoney);
  const remark = String(entry.remark ?? '').trim();
  if (entry.billId) {
    const bill = billFor(store, entry.billId, 'order').content.formData;
    // No schedule says how much one by hand is for.
    if (bill.debtId) demandCustomer(call, String(bill.custId));
    else demandFinance(call);
    const changed = { ...bill, applyInvoiceMoney, associatedAmount: applyInvoiceMoney };
    refuseWrong(call, changed, String(entry.billId));
    return mendBill(store, String(entry.billId), { applyInvoiceMoney, remark }, call.user.id);
  }

  const numberField = isReceipt ? 'receiptNo' : 'invoiceNo';
  const number = String(entry[numberField] ?? '');
  if (!(isReceipt ? /^1\d{5,}$/ : /^1\d{10,}$/).test(number))
    throw unprocessable('票据没有编号 / The bill has no number');
  const before = billsIn(store).find(({ content }) => content.formData[numberField] === number);
  const about = entry.debtId ? dueOf(call, entry) : byHand(call, entry);
  if (before) {
    const { debtId, applyInvoiceMoney: applied, remark: said, customerId, taxRate } = before.content.formData;
    if (debtId !== about.debtId || before.createdUserId !== call.user.id)
      throw unprocessable(`编号${number}已被使用 / The number ${number} is taken`);
    const isSame = isEqual([said, customerId, taxRate], [remark, about.customerId, about.taxRate]);
    if (compareAmounts(applied, applyInvoiceMoney) === 0 && isSame) return before;
    throw unprocessable(
      `此前已申请${formatAmount(applied)}，修改未生效，请在票据明细中处理 / ${formatAmount(applied)} was applied for before, which stands: please change that in the list of bills`,
    );
  }
  demandCustomer(call, about.custId ?? '');
  if (about.makeInvoiceType !== makeInvoiceType) throw unprocessable('票据类型不符 / It gets another kind of bill');
  if (!about.custName || !about.taxIdentNum) throw unprocessable(INCOMPLETE);
  const bill: Bill = {
    ...about,
    ...{ remark, applyInvoiceMoney, [numberField]: number },
    ...{ userId: call.user.id, orgId: call.user.organizationId },
    ...(isReceipt && { ticketNum: number, billDate: dayAt(call) }),
    ...('planCollectAmount' in about && {
      UnInvoiceMoney: billingOf(store, about as Due, dayAt(call)).UnInvoiceMoneyBillApply,
      associatedAmount: applyInvoiceMoney,
    }),
  };
  refuseWrong(call, bill);
  return addBill(store, bill, call.user.id);
}

/** An amount due may have changed since its bill was applied for. */
export function refuseWrong(call: Call, bill: Bill, id?: string): void {
  const { store } = call.internals;
  if (!isPayable(bill.applyInvoiceMoney)) throw unprocessable('请填写开票金额 / Please enter the amount');
  const objection = objectionToBill(store, billableOn(store), bill, id, dayAt(call));
  if (objection) throw unprocessable(objection);
}

/** Finance writes bills for what is in no schedule, or not yet. */
export function byHand(call: Call, { customerId, makeInvoiceType, paymentType, taxRate }: Given): Bill {
  demandFinance(call);
  const { store } = call.internals;
  const receiver = receiverOf(store, String(customerId ?? ''));
  const rates = vatRates(store).map(({ rate }) => Number(rate));
  // Receipts bear no tax.
  const rate = makeInvoiceType === BILL_KIND.receipt ? 0 : rates.find((one) => one === readAmount(taxRate));
  if (rate === undefined) {
    throw unprocessable(`请填写现行税率：${rates.join('、')} / Please enter a VAT rate in force: ${rates.join(', ')}`);
  }
  return {
    ...receiver,
    custId: receiver.customerId,
    taxRate: rate,
    makeInvoiceType: String(makeInvoiceType ?? ''),
    paymentType: paymentType as Bill['paymentType'],
    isMatch: '0',
  };
}

/** Year, month and a serial; after ten numbers that bills have already, the tenth is taken all the same. */
function nextBillNo(call: Call): string {
  const { store } = call.internals;
  const taken = new Set(billsIn(store).map(({ content }) => content.formData.billNo));
  const month = dayAt(call).slice(0, 7).replace('-', '');
  const draw = () => month + String(store.nextNumber('serial:billNo')).padStart(3, '0');
  let billNo = draw();
  for (let drawn = 1; drawn < 10 && taken.has(billNo); drawn += 1) billNo = draw();
  return billNo;
}

/**
 * A bill that is only kept in a list, for all that is due. An amount has one of these: saved again, it is the same. Besides
 * what follows from the amount it holds whatever its form has fields for.
 */
export function keepBill(call: Call): BillDocument {
  const { store } = call.internals;
  const due = dueOf(call, bodyOf(call));
  demandCustomer(call, due.custId);
  const kept = keptBill(store, due);
  const applyInvoiceMoney = due.planCollectAmount;
  const bill: Bill = {
    ...due,
    ...{ applyInvoiceMoney, associatedAmount: applyInvoiceMoney, billState: MARKED.open },
    ...{ userId: call.user.id, orgId: call.user.organizationId },
  };
  const isTyped = writes(store, 'invoiceApp', { content: { formData: {} } }, kept as Stored | undefined);
  const typed = pickBy(bodyOf(call), (_, name) => isTyped(name) && !(name in bill) && name !== 'billNo');
  demandShape(store, BILLS.collectionName, { content: { formData: typed } }, undefined);
  refuseWrong(call, bill, kept?.id);
  // It stays the bill of whoever began it, for what is due by now.
  if (kept) return changeKept(store, kept.id, { ...typed, ...omit(bill, 'userId', 'orgId') }, call.user.id);
  return addBill(store, { ...typed, ...bill, billNo: nextBillNo(call) }, call.user.id);
}
