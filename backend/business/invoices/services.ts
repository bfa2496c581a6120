/** What the invoice screens ask: applying, ordering, taking back, mailing, and how far the billing of an amount has come. */
import { bodyOf, dayIn, isRecord, rowsIn, unprocessable, value } from '@backend/server/calls';
import { type Call, ok, Refusal, type Routes } from '@backend/server/contract';
import { apart } from '@backend/server/texts';
import {
  BILL_KIND,
  type Bill,
  canBe,
  INVOICE_FORM,
  INVOICING,
  isNextState,
  stageOf,
} from '@/business/invoices/records';
import { isPayable, readAmount } from '@/core/money';
import { apply, demandCustomer, demandFinance, dueOf, FINANCE, keepBill, refuseWrong } from './applying';
import { receiverOf } from './billable';
import {
  addBill,
  type BillDocument,
  billFor,
  billingOf,
  billsIn,
  isInterfaceOn,
  leftToBill,
  markInvoiced,
  moveBilling,
  noteMail,
  relate,
  takeBack,
} from './bills';
import { billRow, dayAt } from './rows';
import { agreed, deleteOrder, fetchInvoice, order, type Reply, switchedOff } from './taxAuthority';
import { rateOfWritten } from './writtenRates';

/**
 * The key in both `callers` and `routes`; the two have to be the same text.
 */
const SWITCH = 'POST /api/contract/getInterfaceSwitchS';

export const callers = {
  [SWITCH]: 'everybody',
  'POST /api/contract/importManualInvoice': FINANCE,
  'POST /api/contract/redFlushInvoice': FINANCE,
  'POST /api/contract/bill/:id/relation': FINANCE,
  'POST /api/contract/bills/invoiced': FINANCE,
  others: 'staff',
} as const;

type Given = Record<string, unknown>;

/** The sentence with which something was refused. */
function refusalOf(work: () => unknown): string | undefined {
  try {
    work();
    return undefined;
  } catch (refusal) {
    // Only a `Refusal` with a record as its body becomes a sentence. Everything else is thrown on,
    // so that a failure of the program doesn't pass for a refused mail.
    if (refusal instanceof Refusal && isRecord(refusal.body)) return String(refusal.body.message);
    throw refusal;
  }
}

/** Finance alone says that something is invoiced, or rejects it. */
const OF_FINANCE: readonly unknown[] = [INVOICING.rejected, INVOICING.invoiced];

/** Whoever opens the record of an amount due changes nothing by that. */
function struct(call: Call, request: Given): BillDocument {
  const { store } = call.internals;
  const due = dueOf(call, request);
  const invoiceState = String(request.invoiceState ?? '');
  // Rejecting and invoicing ask for finance, another state for a right to the customer. An empty
  // state asks for neither here, since it only opens the record.
  if (OF_FINANCE.includes(invoiceState)) demandFinance(call);
  else if (invoiceState) demandCustomer(call, due.custId);
  const today = dayAt(call);
  // From here on it is about a number entered by hand; the other states are done with this line.
  if (invoiceState !== INVOICING.invoiced) return moveBilling(store, due, invoiceState, today, call.user.id);
  // What was handed in or is partly invoiced: nobody enters a number for anything else.
  if (!isNextState(billingOf(store, due, today).invoiceState, invoiceState)) {
    throw unprocessable('开票状态已变更，请刷新后重试 / Its state has changed, please read the list anew');
  }
  // Bill and state are written together or not at all. The bill goes in first, and `moveBilling`
  // is then handed no state, unlike above.
  return store.together(() => {
    issueByHand(call, due, String(request.invoiceNo ?? '').trim());
    return moveBilling(store, due, undefined, today, call.user.id);
  });
}

/** An invoice that was written elsewhere has its number only; it is for all that is left. */
function issueByHand(call: Call, due: ReturnType<typeof dueOf>, ticketNum: string): void {
  const { store } = call.internals;
  if (!ticketNum) throw unprocessable('请填写发票号码 / Please enter the number of the invoice');
  refuseTaken(store, ticketNum);
  // Taken in one piece: when 600 is left, both `applyInvoiceMoney` and `associatedAmount` become
  // 600. With 0 or less there is no bill.
  const applyInvoiceMoney = leftToBill(store, due);
  if (applyInvoiceMoney <= 0) throw unprocessable('该应收款已全部开票 / All of it is billed already');
  const bill = { ...due, ticketNum, applyInvoiceMoney, associatedAmount: applyInvoiceMoney, billDate: dayAt(call) };
  addBill(store, { ...bill, userId: call.user.id, orgId: call.user.organizationId }, call.user.id);
}

function refuseTaken(store: Call['store'], ticketNum: string): void {
  // Compares the exact text, so callers trim the number first. The kind of bill plays no part: a
  // receipt and an invoice can't share a number.
  if (!billsIn(store).some(({ content }) => content.formData.ticketNum === ticketNum)) return;
  throw unprocessable(`发票号码${ticketNum}已存在 / There is an invoice ${ticketNum} already`);
}

/** All are applied for, or none; orders that are refused can be mended and placed again. */
function applyAll(call: Call) {
  const makeInvoiceType = value(call, 'makeInvoiceType');
  const entries = rowsIn(call.body);
  if (!entries.length) throw unprocessable('没有申请信息，请确认 / There is nothing to apply for');
  const { store } = call.internals;
  // The bills are stored before the first order goes out. An order that is refused later therefore
  // leaves its bill in place for `orderAgain`.
  const bills = store.together(() => entries.map((entry) => apply(call, entry, makeInvoiceType)));
  // A function, so that the bills are read again when the answer is built, after the orders were
  // placed, and not as `apply` returned them.
  const infoList = () => bills.map(({ id }) => billRow(store.find('bill_info', id) as BillDocument));
  // Receipts end here and are never ordered.
  if (makeInvoiceType === BILL_KIND.receipt)
    return {
      code: 200,
      message: bills.length > 1 ? '批量收据申请成功 / The receipts are made' : '收据申请成功 / The receipt is made',
      infoList: infoList(),
    };
  const replies = bills.filter((bill) => canBe(bill.content.formData, 'order')).map((bill) => order(call, bill));
  // A reply with any code but that of `agreed` counts as failed.
  const failed = replies.filter(({ code }) => code !== agreed.code);
  const [first] = failed;
  const [why, english] = apart(first?.message ?? '');
  // Of 3 bills with 1 refused order the text says 3 applied for and 1 refused, with the reason of
  // the first refusal only. The code stays 200 because the bills exist; `failed` tells the caller
  // about the orders.
  const message = first
    ? `已申请${bills.length}张，其中${failed.length}张订单提交失败：${why} / ${bills.length} applied for, ${failed.length} orders refused: ${english}`
    : '申请成功 / Applied for';
  return { code: 200, message, failed: failed.length, infoList: infoList() };
}

/** The bill that a call names, if this user may do that with it. */
function ordered(call: Call, action: Parameters<typeof billFor>[2]): BillDocument {
  // `billFor` decides first whether the action fits the bill, then the right to its customer is
  // checked. Callers get the bill only after both.
  const bill = billFor(call.internals.store, value(call, 'uniqueId'), action);
  demandCustomer(call, String(bill.content.formData.custId));
  return bill;
}

function drop(call: Call): Reply {
  const bill = ordered(call, 'dropOrder');
  const isThere = stageOf(bill.content.formData) === 'ordered';
  // Only a bill at the stage 'ordered' needs the interface here; the others go on to `deleteOrder`
  // even while it is off. The route `deleteOrderInfo` asks the switch before it comes here,
  // `deleteOrderInfoNoInter` does not.
  return isThere && !isInterfaceOn(call.internals.store) ? switchedOff : deleteOrder(call, bill);
}

/** Of an amount that is due as before. */
function orderAgain(call: Call): Reply {
  const bill = ordered(call, 'order');
  // Checked again before anything is sent, since the amount due may have changed after the bill
  // was applied for.
  refuseWrong(call, bill.content.formData, bill.id);
  return order(call, bill);
}

/** To the receiver's handler, whose address the customer's record knows. */
function mail(call: Call, id: unknown): void {
  const { store } = call.internals;
  const bill = billFor(store, id, 'mail');
  const { customerId, custName, custId, ticketNum, vatType, makeInvoiceType } = bill.content.formData;
  demandCustomer(call, String(custId));
  if (vatType !== INVOICE_FORM.electronic) {
    throw unprocessable('只有电子发票需要发送邮件 / Only electronic bills are mailed');
  }
  // When a customer has several contacts in this role, the last one in the store's order is taken,
  // even if only an earlier one has an address.
  const handler = store
    .all('customer_contact_info')
    .findLast(({ content }) => content.formData.customerId === customerId && content.formData.contactRole === HANDLER);
  const address = handler?.content.formData.emailAdd;
  if (!address) {
    throw unprocessable(`${custName}没有经办人邮箱 / ${custName} has no handler with an address`);
  }
  const what = makeInvoiceType === BILL_KIND.invoice ? '发票 / Invoice' : '收据 / Receipt';
  call.internals.deliver(String(address), `${what} ${ticketNum}.pdf`);
  // Comes after `deliver`, so a delivery that throws leaves no note of a mail.
  noteMail(store, bill.id, call.user.id);
}

/**
 * The `contactRole` that `mail` looks for. It may stand below that function because it is set
 * before a route can run.
 */
const HANDLER = '3';

function mailAll(call: Call, bills: readonly Given[]) {
  if (!bills.length) throw unprocessable('没有需要发送的票据 / There is nothing to mail');
  // Each bill is tried on its own, so one without an address doesn't hold back the rest. A success
  // gives undefined, which `?? []` turns into no entry. There is no `together` around this: a mail
  // that went out stays out.
  const refusals = bills.flatMap(({ uniqueId, id }) => refusalOf(() => mail(call, uniqueId ?? id)) ?? []);
  const [first] = refusals;
  if (!first) return { code: '200', message: '邮件发送成功！ / Mailed' };
  // Of 5 bills with 2 refusals, 3 were sent; the answer then has the code '400' although mails
  // went out, and quotes the first reason only.
  const sent = bills.length - refusals.length;
  const [chinese, english] = apart(first);
  return {
    code: '400',
    message: `${sent}封已发送，${refusals.length}封未发送：${chinese} / ${sent} sent, ${refusals.length} not: ${english}`,
  };
}

/**
 * The words a workbook may use for the kind of a bill. They are looked up in lower case, so new
 * Latin keys have to be lower case too.
 */
const TICKET = {
  invoice: BILL_KIND.invoice,
  receipt: BILL_KIND.receipt,
  发票: BILL_KIND.invoice,
  收据: BILL_KIND.receipt,
};

/** Bills that were written before they came here; the workbook names their receivers by number. */
function importAll(call: Call) {
  const { store } = call.internals;
  const rows = rowsIn(call.body);
  if (!rows.length) throw unprocessable('文件中没有数据 / The file is empty');
  // One refused row undoes the whole import, so the mended workbook can be sent again without
  // meeting its own numbers.
  const added = store.together(() =>
    rows.map((row, at) => {
      // Rows count from 1: the entry at index 0 is reported as row 1.
      const refuse = (chinese: string, english: string) =>
        unprocessable(`第${at + 1}行：${chinese} / Row ${at + 1}: ${english}`);
      // The workbook's `custCode` is compared with the customer's `custId` field, while the bill
      // below stores the id of the customer's document.
      const customer = store.all('customer_basic_info').find(({ content }) => content.formData.custId === row.custCode);
      if (!customer) throw refuse('客户编号不存在', 'there is no such customer');
      const kind = String(row.makeInvoiceType ?? '').toLowerCase();
      // A word that isn't in `TICKET` goes through as it is, so a value of `BILL_KIND` itself is
      // taken too; the next check refuses the rest.
      const makeInvoiceType = TICKET[kind as keyof typeof TICKET] ?? kind;
      if (!Object.values<string>(BILL_KIND).includes(makeInvoiceType))
        throw refuse('票据类型不正确', 'no such kind of bill');
      const ticketNum = String(row.ticketNum ?? '').trim();
      if (!ticketNum) throw refuse('缺少票据号码', 'the number is missing');
      // Runs for each row after the rows before it were added. Its refusal names the number and
      // not the row.
      refuseTaken(store, ticketNum);
      const amount = readAmount(row.applyInvoiceMoney);
      if (!isPayable(amount)) throw refuse('金额不正确', 'the amount is wrong');
      // An empty date means today; one that was given but can't be read is refused below, as is a
      // later day. Comparing text works because year-month-day sorts in the order of the days.
      const billDate = row.billDate ? dayIn(row.billDate) : dayAt(call);
      if (!billDate || billDate > dayAt(call))
        throw refuse('开票日期有误或晚于今天', 'the date is wrong, or after today');
      const { taxRate, VAT } = row;
      const written = { customerId: customer.id, amount, day: billDate, taxRate, VAT };
      // Later spreads win over the fields of `receiverOf`. A receipt carries its number a second
      // time as `receiptNo` and has the rate 0; for an invoice `rateOfWritten` finds the rate and
      // gets `refuse`, so that its refusals can name the row.
      const bill: Bill = {
        ...receiverOf(store, customer.id),
        ...{ custId: customer.id, makeInvoiceType, ticketNum, applyInvoiceMoney: amount, isMatch: '0' },
        ...(makeInvoiceType === BILL_KIND.receipt
          ? { receiptNo: ticketNum, taxRate: 0 }
          : { taxRate: rateOfWritten(store, written, refuse) }),
        ...{ billDate, remark: String(row.remark ?? '') },
        ...{ userId: call.user.id, orgId: call.user.organizationId },
      };
      return addBill(store, bill, call.user.id);
    }),
  );
  return {
    code: '200',
    message: `已导入${added.length}张票据 / ${added.length} bills imported`,
    infoList: added.map(billRow),
  };
}

export const routes: Routes = {
  // Answers with the text 'true' or 'false', not with a boolean.
  [SWITCH]: ({ internals }) => String(isInterfaceOn(internals.store)),

  'POST /api/contract/structInvoice': (call) => struct(call, bodyOf(call)),
  'POST /api/contract/batchStructInvoice': (call) => {
    const { store } = call.internals;
    // One refused request undoes them all. The ids come back in the order of the requests. A bill
    // entered by hand opens a `together` of its own inside this one.
    return ok(store.together(() => rowsIn(bodyOf(call).data).map((request) => struct(call, request).id)));
  },
  'POST /api/contract/batchApply': applyAll,
  'POST /api/contract/importManualInvoice': importAll,
  'POST /api/contract/redFlushInvoice': (call) => {
    const { store } = call.internals;
    // A missing reason reaches `takeBack` as an empty string.
    const reason = call.query.get('reason')?.trim() ?? '';
    // All the bills are taken back, or none.
    store.together(() => {
      for (const { uniqueId, id } of rowsIn(call.body))
        takeBack(store, String(uniqueId ?? id), reason, dayAt(call), call.user.id);
    });
    return ok();
  },

  'POST /api/archive/uploadOrderInfo': orderAgain,
  'POST /api/archive/downloadInvoiceInfo': (call) => fetchInvoice(call, ordered(call, 'fetch')),
  'POST /api/archive/deleteOrderInfo': (call) => (isInterfaceOn(call.internals.store) ? drop(call) : switchedOff),
  'POST /api/archive/deleteOrderInfoNoInter': drop,

  'POST /api/contract/sendMail': (call) => mailAll(call, [bodyOf(call)]),
  'POST /api/contract/batchSendMail': (call) => mailAll(call, rowsIn(call.body)),

  /** Says for which amount due a bill is that was entered by hand. */
  'POST /api/contract/bill/:id/relation': (call) => {
    // The body names the amount due, the path the bill.
    const due = dueOf(call, bodyOf(call));
    return ok(relate(call.internals.store, call.params.id ?? '', due, dayAt(call), call.user.id).id);
  },
  'POST /api/contract/bills/kept': (call) => ok(keepBill(call).id),
  'POST /api/contract/bills/invoiced': (call) => {
    const { store } = call.internals;
    // A body that is no list counts as an empty one: nothing is marked and the answer is ok.
    const ids = Array.isArray(call.body) ? call.body.map(String) : [];
    store.together(() => {
      for (const id of ids) {
        // Checking and marking take turns, so each bill is checked after those before it were
        // marked. A refusal undoes the marks made so far.
        refuseWrong(call, billFor(store, id, 'mark').content.formData, id);
        markInvoiced(store, id, dayAt(call), call.user.id);
      }
    });
    return ok();
  },
};
