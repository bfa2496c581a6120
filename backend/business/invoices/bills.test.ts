/*
 * Runs the billing of rents and charges through the HTTP API of a fresh test backend, from an
 * order or a hand-made bill to the issued invoice and its taking back. Requests go out as named
 * users. Their effect is read from the reply, from the list of amounts due, or from the store
 * itself. An order gets its invoice only after the shared clock has moved on, so many tests order,
 * advance the time and then fetch. Where the API offers no way to a situation, such as a changed
 * schedule, the test writes it into the store.
 */
import { postWaiver } from '@backend/business/collection/waivers';
import { depositLeft, drawOnDeposit, receivableOf } from '@backend/business/receipts/receivables';
import { changeInPlace, need, save } from '@backend/store/versions';
import { startBackend, type TestBackend } from '@backend/testing';
import { afterEach, beforeEach, expect, test } from 'vitest';
import type { Debt } from '@/business/receipts/receivables';
import { COMPENSATION } from '@/business/schedules/records';
import { addAmounts } from '@/core/money';
import type { DueRow } from './rows';

/**
 * Both are set anew before each test, so neither bills nor a moved clock carry over to the next
 * one.
 */
let backend: TestBackend;
let time = Date.now();
beforeEach(async () => {
  time = Date.now();
  // The backend gets a function that reads the variable anew, so a later `time += 5_000` in a test
  // moves the clock of the running backend.
  backend = await startBackend({ now: () => new Date(time) });
});
afterEach(() => backend.stop());

type Reply = { code?: unknown; message?: string; infoList?: { id: string; stage: string; ticketNum?: string }[] };
/**
 * A refusal comes back as a reply with its code instead of being thrown, so a test that doesn't
 * check the reply goes on after a refused request. The type is only asserted. Codes differ in type
 * too: '200' and '400' are text where 50001 and 401 are numbers, and `toBe` tells them apart.
 */
const ask = async <T = Reply>(user: string, request: string, body: unknown = {}): Promise<T & Reply> => {
  const response = await backend.ask(user, `POST /api/${request}`, body);
  return (await response.json()) as T & Reply;
};
/**
 * The cast hides that there may be no such row: the result is then undefined, which one test below
 * relies on.
 */
const due = async (debtId: string, paymentType = '01') => {
  const { content } = await ask<{ content: DueRow[] }>(
    'wangqiang',
    'contract/data/query?schemaCode=invoiceManage&collectionName=account_receivable',
  );
  return content.find((row) => row.debtId === debtId && row.paymentType === paymentType) as DueRow;
};
/**
 * This one isn't reset between tests, so numbers made from it don't repeat within a run of this
 * file.
 */
let number = 0;
/**
 * Each call takes a new invoice number: the first gives 9001, padded to ten digits behind a 1, so
 * 10000009001. To send the same request twice, keep the object and don't call this again. Fields
 * in `more` come last and replace the ones above.
 */
const entry = (debtId: string, applyInvoiceMoney: number, more?: object) => {
  number += 1;
  return {
    debtId,
    paymentType: '01',
    applyInvoiceMoney,
    invoiceNo: `1${String(9000 + number).padStart(10, '0')}`,
    ...more,
  };
};
/**
 * All entries go out as one batch, which is accepted or refused together.
 */
const apply = (user: string, ...entries: object[]) => ask(user, 'contract/batchApply?makeInvoiceType=00', entries);
/**
 * Reads past the API, so it also shows fields that a reply leaves out. It is undefined if there is
 * no such bill.
 */
const stored = (id: string) => backend.store.find('bill_info', id)?.content.formData;

/** The first quarterly rent of the hospital that nobody has paid; it is due later. */
const NEXT = 'receivable1term5';
/** A monthly rent of the other hospital, paid and never billed. */
const PAID = 'receivable6term1';
/**
 * The whole planned amount of PAID, and of receivable6term2 as well. The sums in the tests below
 * are worked out from it.
 */
const RENT = 106_369.46;

test('an amount is billed once, whoever asks first, and again only after its bill was taken back', async () => {
  const move = (invoiceState: string) =>
    ask('zhangwei', 'contract/structInvoice', { debtId: PAID, paymentType: '01', invoiceState });
  await move('05');
  expect((await apply('zhangwei', entry(PAID, 60_000))).infoList).toMatchObject([{ stage: 'ordered' }]);
  // The limit holds across users: 106,369.46 less the 60,000 of the first order leaves 46,369.46,
  // and the message says so.
  expect((await apply('wangqiang', entry(PAID, 60_000))).message).toContain('46,369.46');
  // Kept in a constant because the invoice number has to be the same when it is sent again.
  const lost = entry(PAID, 46_369.46);
  const [first] = (await apply('wangqiang', lost)).infoList ?? [];
  // The answer was lost, and the same is sent again.
  expect((await apply('wangqiang', lost)).infoList?.[0]?.id).toBe(first?.id);
  // The same number with another amount is no repetition, so it is refused, and the message names
  // the amount that was asked for first.
  expect((await apply('wangqiang', { ...lost, applyInvoiceMoney: 1_000 })).message).toContain('已申请46,369.46');
  // Both orders together cover the rent, hence '3' for what is applied for. No invoice has been
  // fetched yet, and while the interface is on only issued bills count for `billStatus`, which
  // stays at '1'.
  expect(await due(PAID)).toMatchObject({ billStatus: '1', billStatusApply: '3', UnInvoiceMoneyBillApply: 0 });

  const fetch = () => ask('wangqiang', `archive/downloadInvoiceInfo?uniqueId=${first?.id}`);
  // Too early: the order is placed, but its invoice comes only with time. The failed attempt
  // doesn't keep the next one from succeeding.
  expect((await fetch()).code).toBe('400');
  time += 5_000;
  expect((await fetch()).code).toBe('200');
  // Only the second order was fetched, so 46,369.46 of 106,369.46 is invoiced, which is a part.
  expect(await due(PAID)).toMatchObject({ billStatus: '2', invoiceState: '02', billedSumAmount: 46_369.46 });
  // Its invoice exists by now.
  expect((await ask('wangqiang', `archive/deleteOrderInfo?uniqueId=${first?.id}`)).code).toBe(50001);

  await ask('wangqiang', 'contract/redFlushInvoice?makeInvoiceType=00&reason=', [{ id: first?.id }]);
  expect(stored(String(first?.id))).toMatchObject({ billIssueStatus: '2' });
  // The order for 60,000 still stands, so just the 46,369.46 is free again. Nothing is issued any
  // more, and a bill with a ticket number was taken back, which decides the state.
  expect(await due(PAID)).toMatchObject({ UnInvoiceMoneyBillApply: 46_369.46, invoiceState: '04' });
  // The record written here lists the bill that was taken back. By that `stateAfter` knows that
  // this was asked for later, and shows '01' instead of '04'.
  await move('01');
  expect((await due(PAID)).invoiceState).toBe('01');
});

test('what is not due yet is billed as a whole; strangers, wrong amounts and forged states are refused', async () => {
  const { planCollectAmount } = await due(NEXT);
  // The requests run one after the other, and their order is that of the codes below. In turn: a
  // part of what isn't due, nothing, a cent too much, an unknown amount due, a batch with one bad
  // entry, and two users who may not do this.
  const refusals = [
    await apply('zhangwei', entry(NEXT, 1_000)),
    await apply('zhangwei', entry(NEXT, 0)),
    await apply('zhangwei', entry(NEXT, addAmounts(planCollectAmount, 0.01))),
    await apply('zhangwei', entry('receivable1term99', 1)),
    await apply('zhangwei', entry(PAID, 1_000), entry(NEXT, 5)),
    await apply('xulin', entry(NEXT, planCollectAmount)),
    await ask('zhangwei', 'contract/redFlushInvoice?makeInvoiceType=00&reason=', [{ id: 'bill1term1' }]),
  ];
  expect(refusals.map(({ code }) => code)).toEqual([50001, 50001, 50001, 50001, 50001, 401, 401]);
  // Of a batch that is refused nothing stays.
  expect((await due(PAID)).UnInvoiceMoneyBillApply).toBe(RENT);
  // The forged fields follow the spread, so they really are in the request. The backend goes by
  // the amount due for the customer, and by its own order for the state.
  const forged = { ...entry(NEXT, planCollectAmount), updateOrderStatus: '4', ticketNum: 'X', custId: 'cust1005' };
  const [bill] = (await apply('zhangwei', forged)).infoList ?? [];
  expect(bill).toMatchObject({ stage: 'ordered', custId: 'cust1001' });
  expect(bill?.ticketNum).toBeUndefined();
});

test('a refused order is mended and placed again; with the interface off all orders wait', async () => {
  // Without an id the spread adds nothing, so the key is absent and a new bill is made. With one,
  // the existing bill is changed.
  const send = (remark: string, billId?: string) =>
    apply('zhangwei', entry(PAID, RENT, { remark, ...(billId && { billId }) }));
  const [refused] = (await send('CT & MR')).infoList ?? [];
  expect(refused).toMatchObject({ stage: 'unordered', updateOrderStatus: '2' });
  // The mended bill is for the whole rent again. That works because `leftToBill` can leave out the
  // bill that is being changed; counted against itself, it would find nothing left.
  expect((await send('CT / MR', refused?.id)).infoList).toMatchObject([{ id: refused?.id, stage: 'ordered' }]);
  // Mending ends with the order: `billFor` refuses the action once it is placed.
  expect((await send('again', refused?.id)).code).toBe(50001);

  const setting = backend.store.find('pm_param', 'param-taxInterface');
  const items = [{ name: '01', shortName: 'false' }];
  // The spread keeps the id, so this replaces the setting instead of adding a second one.
  // `isInterfaceOn` compares with the text 'false'; other values leave the interface on.
  backend.store.put('pm_param', { ...setting, content: { formData: { typeName: 'taxInterface', items } } });
  const { infoList = [] } = await apply('wangqiang', entry('receivable6term2', RENT));
  expect(infoList).toMatchObject([{ updateOrderStatus: '2' }]);
  expect((await ask('wangqiang', `archive/uploadOrderInfo?uniqueId=${infoList[0]?.id}`)).code).toBe('50002');
  // With the interface off, `billingBy` takes what is applied for as issued, so the rent counts as
  // fully billed although its order waits.
  expect(await due('receivable6term2')).toMatchObject({ billStatus: '3' });
});

test('an invoice that failed for a wrong tax number is made once the customer’s record is right', async () => {
  // Read before the record is changed, so that the right number can be put back later.
  const { taxIdentNum } = need(backend.store.find('customer_basic_info', 'cust1006')).content.formData;
  const write = (number: unknown) =>
    changeInPlace(backend.store, 'customer_basic_info', 'cust1006', { taxIdentNum: number as string });
  write(need(backend.store.find('customer_basic_info', 'cust1001')).content.formData.taxIdentNum);
  const [bill] = (await apply('wangqiang', entry(PAID, RENT))).infoList ?? [];
  // The time has to pass first, or the 400 below could come from asking too early and not from the
  // tax number.
  time += 5_000;
  const fetch = () => ask('wangqiang', `archive/downloadInvoiceInfo?uniqueId=${bill?.id}`);
  expect((await fetch()).code).toBe('400');
  // Nothing is ordered anew: the same order is fetched again, and the bill ends up with the
  // corrected number.
  write(taxIdentNum);
  expect((await fetch()).code).toBe('200');
  expect(stored(String(bill?.id))).toMatchObject({ taxIdentNum, updateOrderStatus: '4' });
});

test('a bill by hand is for nothing until it is related, to as much as both have left', async () => {
  // More than one rent and less than two, so that the bill has to be split over both amounts.
  const row = { custCode: 'ZL001006', makeInvoiceType: '发票', ticketNum: '88000001', applyInvoiceMoney: 150_000 };
  const { infoList = [] } = await ask('wangqiang', 'contract/importManualInvoice?collectionName=bill_info', [row]);
  const id = String(infoList[0]?.id);
  expect((await ask('wangqiang', 'contract/importManualInvoice?collectionName=bill_info', [row])).code).toBe(50001);
  expect((await due(PAID)).UnInvoiceMoneyBillApply).toBe(RENT);
  const relate = (debtId: string) => ask('wangqiang', `contract/bill/${id}/relation`, { debtId, paymentType: '01' });
  expect((await relate('receivable1charge1')).code).toBe(50001);
  await relate(PAID);
  // The smaller of both remainders is taken: 106,369.46 of the 150,000. The other 43,630.54 keep
  // the bill open, which is what isMatch '0' says.
  expect(stored(id)).toMatchObject({ isMatch: '0', associatedAmount: RENT });
  await relate('receivable6term2');
  expect(stored(id)).toMatchObject({ isMatch: '1', associatedAmount: 150_000 });
  expect((await due(PAID)).billStatus).toBe('3');
  // The second rent got the remaining 43,630.54 of the bill, and 106,369.46 less that is
  // 62,738.92.
  expect((await due('receivable6term2')).UnInvoiceMoneyBillApply).toBe(62_738.92);
});

test('an imported invoice has the tax rate that its workbook tells, or else that of what it is for', async () => {
  // Gives the stored rate if the row was imported, or else the message of the refusal, so that one
  // table can hold both outcomes. Rows of earlier cases stay in the store, hence a new ticket
  // number for each.
  const rateOf = async (says: object) => {
    number += 1;
    const row = { custCode: 'ZL001006', makeInvoiceType: '发票', applyInvoiceMoney: 20_000 };
    const request = 'contract/importManualInvoice?collectionName=bill_info';
    const rows = [{ ...row, ticketNum: `8800${number}`, ...says }];
    const { infoList: [bill] = [], message } = await ask('wangqiang', request, rows);
    return bill ? stored(bill.id)?.taxRate : message;
  };
  const earlier = { billDate: '2018-06-01' };
  // The amount includes the tax: 20,000 with 1,132.08 of tax is 18,867.92 before it, which makes
  // 6%. The last case contradicts itself, since 13% of the same amount would be about 2,300.88.
  for (const [says, rate] of [
    [{}, 13],
    [{ makeInvoiceType: '收据', VAT: 0 }, 0],
    [{ taxRate: '13%' }, 13],
    [{ taxRate: '0.06' }, 6],
    [{ VAT: 1132.08 }, 6],
    [{ taxRate: 16, ...earlier }, 16],
    // Nothing that this customer is billed for has a rate of that time.
    [earlier, undefined],
    [{ taxRate: 17 }, expect.stringContaining('13%、6%')],
    [{ taxRate: 13, VAT: 1132.08 }, expect.stringContaining('税额有误')],
  ] as const) {
    // `toEqual` is needed for the text matchers in the table, and the second argument names the
    // case that failed.
    expect(await rateOf(says), JSON.stringify(says)).toEqual(rate);
  }
});

test('a bill that is related to the same amount again, when more of it became free, counts once', async () => {
  const [other] = (await apply('wangqiang', entry(PAID, 60_000))).infoList ?? [];
  const row = { custCode: 'ZL001006', makeInvoiceType: '发票', ticketNum: '88000002', applyInvoiceMoney: 150_000 };
  const { infoList = [] } = await ask('wangqiang', 'contract/importManualInvoice?collectionName=bill_info', [row]);
  const relate = () =>
    ask('wangqiang', `contract/bill/${infoList[0]?.id}/relation`, { debtId: PAID, paymentType: '01' });
  await relate();
  // The order holds 60,000, so the bill by hand gets the other 46,369.46. Together they cover the
  // rent, but only the bill by hand is issued, hence '2'.
  expect(await due(PAID)).toMatchObject({ billStatus: '2', invoiceMoneyBillApply: RENT });
  // The clock hasn't moved since the order, so there is no invoice yet and the order can still be
  // dropped. That frees 60,000.
  await ask('wangqiang', `archive/deleteOrderInfo?uniqueId=${other?.id}`);
  await relate();
  // The bill now has two parts, 46,369.46 and 60,000, for the same rent. `known` lists it once
  // under that key; listed twice, it would count as 212,738.92 and its ticket number would show
  // twice.
  expect(await due(PAID)).toMatchObject({ billStatus: '3', invoiceMoneyBillApply: RENT, ticketNumAll: '88000002' });
});

test('an invoice by hand is for no less than it was related to, and finance alone says how much', async () => {
  const byHand = { customerId: 'cust1006', makeInvoiceType: '00', paymentType: '01', taxRate: 13 };
  // The remark gets the order refused, which leaves the bill open to mending.
  const sent = { ...entry('', 50_000), ...byHand, remark: 'CT & MR' };
  const { infoList = [], message } = await apply('wangqiang', sent);
  expect(infoList, message).toMatchObject([{ stage: 'unordered' }]);
  // Sent again after a lost answer, it was mended meanwhile.
  expect((await apply('wangqiang', { ...sent, customerId: 'cust1001' })).message).toContain('修改未生效');
  const id = String(infoList[0]?.id);
  await ask('wangqiang', `contract/bill/${id}/relation`, { debtId: PAID, paymentType: '01' });
  expect((await due(PAID)).invoiceMoneyBillApply).toBe(50_000);
  // Sends no invoice number, since the bill is found by its id.
  const mend = (user: string, applyInvoiceMoney: number) =>
    apply(user, { billId: id, applyInvoiceMoney, remark: 'CT' });
  expect((await mend('zhangwei', 60_000)).code).toBe(401);
  // 1 is less than the 50,000 to which the bill is related already, and `mendBill` doesn't go
  // below that.
  expect((await mend('wangqiang', 1)).message).toContain('已关联');
  // Raising it to 60,000 leaves 10,000 unrelated, so isMatch goes back to '0'. The order gets
  // through with the new remark.
  expect((await mend('wangqiang', 60_000)).infoList).toMatchObject([{ stage: 'ordered', isMatch: '0' }]);
  expect(stored(id)).toMatchObject({ applyInvoiceMoney: 60_000, associatedAmount: 50_000 });
});

test('an amount moves from asked for to invoiced, and opening it changes nothing', async () => {
  const struct = (user: string, more?: object) =>
    ask<{ id: string; content: { formData: object } }>(user, 'contract/structInvoice', {
      debtId: PAID,
      paymentType: '01',
      ...more,
    });
  // Without a state the record is made, or brought up to date, in the state that the amount has
  // already.
  const { id } = await struct('zhangwei');
  expect((await due(PAID)).invoiceState).toBe('00');
  expect((await struct('zhangwei', { invoiceState: '03' })).code).toBe(401);
  expect((await struct('wangqiang', { invoiceState: '06', invoiceNo: '77' })).code).toBe(50001);
  await struct('zhangwei', { invoiceState: '05' });
  const invoiced = await struct('wangqiang', { invoiceState: '06', invoiceNo: '77000001' });
  // The id is that of the record made at first: the moves change this one record. The ticket
  // number given with the last move has become a bill for the whole rent, so nothing is left to
  // invoice.
  expect(invoiced).toMatchObject({
    id,
    content: {
      formData: { invoiceState: '06', invoiceMoney: 0, invoicedList: [{ ticketNum: '77000001', invoiceMoney: RENT }] },
    },
  });
});

test('bills are mailed to their handler, wherever the request says, and partners get their own alone', async () => {
  // The request names an address of its own, so that the check below can tell it from the one that
  // was really used.
  const mail = (...ids: string[]) =>
    ask(
      'wangqiang',
      'contract/batchSendMail?collectionName=bill_info',
      ids.map((id) => ({ id, email: 'x@example.org' })),
    );
  expect((await mail('bill1term1')).code).toBe('200');
  expect(backend.sent.at(-1)).toMatchObject({ to: 'contact1001-1@example.com' });
  // One refusal doesn't stop the rest: one of the three is sent, although the reply as a whole
  // says '400'.
  expect(await mail('bill1term2b', 'bill2term1', 'bill1term4')).toMatchObject({
    code: '400',
    message: expect.stringContaining('1封已发送'),
  });

  // 王芳 sees a bill of her company once it is issued.
  const bills = async () =>
    (
      await ask<{ content: { id: string }[] }>(
        'partner',
        'contract/data/query?schemaCode=invoiceDetailManage&collectionName=bill_info',
      )
    ).content.map(({ id }) => id);
  const before = await bills();
  const { planCollectAmount } = await due('receivable3term1');
  const [bill] = (await apply('wangqiang', entry('receivable3term1', planCollectAmount))).infoList ?? [];
  // The bill is ordered but not issued, and until then the partner's list stays as it was.
  expect(await bills()).toEqual(before);
  time += 5_000;
  await ask('wangqiang', `archive/downloadInvoiceInfo?uniqueId=${bill?.id}`);
  expect(await bills()).toEqual([bill?.id, ...before]);
  // Goes to the backend directly because the answer is a file, which `ask` would try to read as
  // JSON. The file's id is made from the bill's id, as `keepFile` does it.
  const file = (id = '') => backend.ask('partner', `GET /api/webfs/appfiledownload?tableName=webfs_file&id=file${id}`);
  expect((await (await file(bill?.id)).text()).slice(0, 5)).toBe('%PDF-');
  expect((await file('bill1term1')).status).toBe(404);
  await backend.ask('wangqiang', `DELETE /api/webfs/document?collectionName=webfs_file&id=file${bill?.id}`);
  // The request to delete it has no effect: the file of an issued bill stays.
  expect(backend.store.find('webfs_file', `file${bill?.id}`)).toBeDefined();
});

test('a kept bill is for all of its amount, has one number, and is marked once', async () => {
  const keep = (remark: unknown) =>
    ask<{ data: string }>('zhangwei', 'contract/bills/kept', { debtId: PAID, paymentType: '01', remark });
  const { data: id } = await keep('a');
  expect((await keep('b')).data).toBe(id);
  // A remark that isn't text is refused and changes nothing, so the 'b' from before is still there
  // below.
  expect((await keep({ no: 'text' })).code).toBe(50001);
  expect(stored(id)).toMatchObject({
    billState: '0',
    associatedAmount: RENT,
    remark: 'b',
    billNo: expect.stringMatching(/^\d{9}$/),
  });
  // A kept bill covers the whole rent before it is marked, so not even 1 is left to bill.
  expect((await apply('wangqiang', entry(PAID, 1))).code).toBe(50001);
  // Once the rent has become another one, it is kept anew.
  const receivable = need(backend.store.find('account_receivable', 'receivable6'));
  // Changes the planned amount of this one rent in the store. The bill keeps the amount that it
  // was made for.
  const owe = (planCollectAmount: number) => {
    const debt = (receivable.content.debt as Debt[]).map((one) =>
      one.id === PAID ? { ...one, planCollectAmount } : one,
    );
    backend.store.put('account_receivable', { ...receivable, content: { ...receivable.content, debt } });
  };
  owe(100_000);
  // The bill still says 106,369.46 while 100,000 is due. Keeping it again brings the same bill to
  // the new amount, and then it can be marked.
  expect((await ask('wangqiang', 'contract/bills/invoiced', [id])).code).toBe(50001);
  await keep('c');
  expect((await ask('wangqiang', 'contract/bills/invoiced', [id])).code).toBe(200);
  expect(stored(id)).toMatchObject({ applyInvoiceMoney: 100_000, remark: 'c' });
  expect((await ask('wangqiang', 'contract/bills/invoiced', [id])).code).toBe(50001);
  expect((await due(PAID)).billStatus).toBe('3');
});

test('what is ordered gets its invoice, and goes by that: nothing is waived, dropped or ordered again behind it', async () => {
  const { store } = backend;
  const finance = () => ({ now: new Date(time), by: 'user-wangqiang' });
  for (const loan of ['loan5', 'loan5b']) {
    const amount = depositLeft(need(receivableOf(store, loan)), undefined);
    drawOnDeposit(store, loan, undefined, { id: 'x', kind: 'deduction', date: '2026-12-01', amount });
  }
  // Has to stay synchronous, since `toThrow` below only catches what is thrown during the call.
  // Each call saves a new waiver and posts it.
  const waive = () => {
    const formData = {
      ...{ custId: 'cust1005', applyType: '0', applyStatus: '2', entryStatus: '1', appliedBy: 'user-xulin' },
      ...{ estimateWaiveAmt: 999_999, actualWaiveAmt: 999_999 },
      activationInfo: [{ activationUniqueId: 'loan5b', select: true }],
    };
    postWaiver(store, save(store, 'waive_write_off_info', { content: { formData } }, 'user-xulin').id, finance());
  };
  // Orders the full planned amount, as what isn't due yet can't be billed in part.
  const send = (debtId: string, remark = '') =>
    due(debtId).then(async ({ planCollectAmount }) => {
      const [bill] = (await apply('wangqiang', entry(debtId, planCollectAmount, { remark }))).infoList ?? [];
      return String(bill?.id);
    });
  const archive = (path: string, id: string) => ask<{ notice?: string }>('wangqiang', `archive/${path}?uniqueId=${id}`);

  // The last one isn't due yet, the others were never paid.
  const [late, refused, last] = [
    await send('receivable5bterm7'),
    await send('receivable5bterm8', 'CT & MR'),
    await send('receivable5bterm12'),
  ];
  // Orders that are placed stand in the way. The refused one doesn't: `billOutFor` passes over
  // bills that are still 'unordered'.
  expect(waive).toThrow('422');
  time += 5_000;
  // The invoice exists by now though nobody has fetched it, so the order can't be dropped before
  // that is done.
  expect((await archive('deleteOrderInfo', last)).message).toContain('先获取');
  expect(await archive('downloadInvoiceInfo', last)).toEqual({ code: '200', message: expect.any(String) });
  // Fetching it isn't enough, as an issued bill stands until it is taken back.
  expect(waive).toThrow('422');
  const takeBack = (id: string) => ask('wangqiang', 'contract/redFlushInvoice?makeInvoiceType=00&reason=', [{ id }]);
  await takeBack(last);
  const about = { debtId: 'receivable5bterm12', paymentType: '01' };
  const { data: kept } = await ask<{ data: string }>('wangqiang', 'contract/bills/kept', about);
  await ask('wangqiang', 'contract/bills/invoiced', [kept]);
  const message = expect.stringContaining(`票据${stored(kept)?.billNo}须先红冲`);
  expect(waive).toThrow(expect.objectContaining({ body: expect.objectContaining({ message }) }));
  await takeBack(kept);
  // Goes through now, though the order for receivable5bterm7 is still waiting for its invoice.
  waive();
  expect((await archive('uploadOrderInfo', refused)).message).toContain('应收款不存在');
  // What was ordered before the waiver still gets its invoice. The notice says what is billed
  // beyond what is due: for an amount that is gone, `billedTooMuch` counts all of it.
  expect(await archive('downloadInvoiceInfo', late)).toMatchObject({
    code: '200',
    notice: expect.stringContaining('多开1,800.00'),
  });
  // The amount is no longer in the schedule, so this row comes from `billedInVain`: planned at 0,
  // with a bill that still stands, and so billed too much.
  expect(await due('receivable5bterm7')).toMatchObject({ planCollectAmount: 0, billStatus: '4' });
});

test('what was billed and became less, or is due no more, stays in sight until its bill is taken back', async () => {
  const receivable = need(backend.store.find('account_receivable', 'receivable1'));
  const [first, second] = ['receivable1term1', 'receivable1term3'];
  // One rent disappears and another shrinks to less than it was billed for, as a new schedule
  // could do it.
  const debt = (receivable.content.debt as Debt[])
    .filter(({ id }) => id !== second)
    .map((one) => (one.id === first ? { ...one, planCollectAmount: 700_000 } : one));
  backend.store.put('account_receivable', { ...receivable, content: { ...receivable.content, debt } });
  // What is left would be negative here, and is shown as 0.
  expect(await due(first)).toMatchObject({ billStatus: '4', UnInvoiceMoneyBillApply: 0 });
  expect(await due(second)).toMatchObject({ billStatus: '4', planCollectAmount: 0 });
  await ask('wangqiang', 'contract/redFlushInvoice?makeInvoiceType=00&reason=', [
    { id: 'bill1term1' },
    { id: 'bill1term3' },
  ]);
  expect(await due(first)).toMatchObject({ billStatus: '1', UnInvoiceMoneyBillApply: 700_000 });
  // With its bill taken back nothing stands for this amount any more, so `billedInVain` has no row
  // for it.
  expect(await due(second)).toBeUndefined();
});

test('the compensation for an early end is called so, also where earlier versions billed it as another charge', async () => {
  const { store } = backend;
  const { debt } = need(store.find('account_receivable', 'receivable6')).content as unknown as { debt: Debt[] };
  // Without such a charge the defaults apply, and the first check below fails because no row is
  // found.
  const { id = '', planCollectAmount = 0 } = debt.findLast(({ chargeType }) => chargeType === COMPENSATION) ?? {};
  expect(await due(id, '07')).toMatchObject({ planCollectAmount, billStatusApply: '1' });
  const earlier = debt.map((one) => (one.id === id ? { ...one, chargeType: '3' } : one));
  const before = need(store.find('account_receivable', 'receivable6'));
  store.put('account_receivable', { ...before, content: { ...before.content, debt: earlier } });
  // The bill says '06' while the amount is listed under '07'. `keyOf` gives the kinds of charges
  // one common key, so the bill is found all the same.
  const bill = { debtId: id, paymentType: '06', applyInvoiceMoney: planCollectAmount, ticketNum: '1' };
  store.put('bill_info', { content: { formData: bill } });
  expect(await due(id, '07')).toMatchObject({ planCollectAmount, billStatusApply: '3' });
});
