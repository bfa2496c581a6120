/*
 * Runs the receipt flows against a backend with the example data and checks three things after
 * each step: what the receipt has left, what the debt has collected, and what the books say. Most
 * amounts are claimed first and verified afterwards, as `verify` books only claims that are
 * stored. The helpers read the store anew at each call, so they show the state after the latest
 * step. Refusals are expected as errors with 422, and what was refused must leave nothing behind.
 */
import { entriesIn } from '@backend/business/accounting/entries';
import { reverseEntries } from '@backend/business/accounting/reversals';
import { startBackend, type TestBackend } from '@backend/testing';
import dayjs from 'dayjs';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { PK } from '@/business/accounting/records';
import { AMOUNT_TYPE } from '@/business/receipts/receivables';
import type { DetailRow } from '@/business/receipts/verifying';
import { sumOf } from '@/core/money';
import { detailRows } from './detailRows';
import {
  addFlow,
  bookDeduction,
  bookUnclaimed,
  carryRest,
  claim,
  freeRest,
  refundRest,
  relieve,
  reverse,
  reverseUnclaimed,
  takeRest,
  verify,
} from './flows';
import { flowOf, itemsOf } from './items';
import { depositLeft, drawOnDeposit, receivableOf } from './receivables';

let backend: TestBackend;
// Each test changes the same few receipts, so each gets a backend of its own.
beforeEach(async () => {
  backend = await startBackend();
});
afterEach(() => backend.stop());

/**
 * One user does everything here: by default, `claim` lets people change only the claims that they
 * made themselves.
 */
const at = { now: new Date(), by: 'user-wangqiang' };
/**
 * It has 429,500 to give, which is just what term 10 of deal 2 has open: 500 of its 430,000 are
 * collected already.
 */
const FLOW = 'inflow2term10';
const due = (term: number, thisCollectAmount: number) => ({
  ...{ loanId: 'loan2', debtId: `receivable2term${term}`, amountType: AMOUNT_TYPE.rent },
  thisCollectAmount,
});
const collectedOn = (id: string) =>
  receivableOf(backend.store, 'loan2')?.content.debt.find((debt) => debt.id === id)?.collectedAmount;
/**
 * In this order: state, verified, carried, to be refunded, left. The states met below are '1'
 * verified, '2' unclaimed, '3' claimed, '4' carried and '6' refunded.
 */
const standing = (flowid = FLOW) => {
  const flow = flowOf(backend.store, flowid);
  const { verificationStatus, verifiedAmount, mountedAmount, backAmount, unVerifiedAmount } = flow;
  return [verificationStatus, verifiedAmount, mountedAmount, backAmount, unVerifiedAmount];
};
/**
 * Ids alone, so that `verify` books the amounts and days as they were claimed.
 */
const claimsOf = (flowid = FLOW) =>
  itemsOf(backend.store, flowid)
    .filter(({ detailVerificationStatus }) => detailVerificationStatus === '0')
    .map(({ itemId }) => ({ itemId }));
/** What the entries of this test did to an account. */
const onAccount = (subjectNumber: string, known: readonly string[]) => {
  // The examples have entries of their own; those in `known`, read before the test did anything,
  // don't count.
  const lines = entriesIn(backend.store)
    .filter(({ id }) => !known.includes(id))
    .flatMap(({ content }) => content.formData.entryList)
    .filter((line) => line.subjectNumber === subjectNumber);
  // Debits count as positive and credits as negative: an account that was credited 400,000 gives
  // -400,000.
  return sumOf(lines, ({ PK: side, amount }) => (side === PK.debit ? amount : -amount));
};

test('the examples agree: what receipts have paid is what was collected with them', () => {
  const { store } = backend;
  for (const { content } of store.all('transflow_collection')) {
    const flow = flowOf(store, String(content.formData.flowid));
    const booked = itemsOf(store, flow.flowid).filter((item) => item.detailVerificationStatus === '1');
    const sum = (kind: string) =>
      sumOf(
        booked.filter((item) => item.kind === kind),
        'thisCollectAmount',
      );
    // The id is compared along with the sums so that a failure shows which receipt it is about.
    expect([flow.flowid, sum('due'), sum('carried'), sum('rest')]).toEqual([
      ...[flow.flowid, flow.verifiedAmount, flow.mountedAmount, flow.backAmount],
    ]);
  }
});

test('a receipt pays no more than it brought, and a term takes no more than is due, whoever comes second', () => {
  const { store } = backend;
  // Gives the Chinese half of the message, before the slash, or undefined if nothing was refused.
  const refusal = (work: () => unknown) => {
    try {
      work();
    } catch (error) {
      return (error as { body: { message: string } }).body.message.split(' / ')[0];
    }
  };
  const claimed = (flowid: string, ...claims: ReturnType<typeof due>[]) =>
    refusal(() => store.together(() => claim(store, flowid, claims, at)));
  expect(claimed(FLOW, due(10, 429_500.01))).toBe('收取金额不能大于未收金额429,500.00');
  // The first claim alone would pass. With the second, 429,500.01 is claimed of 429,500, and both
  // are undone: the next steps find no claim on term 11.
  expect(claimed(FLOW, due(10, 429_500), due(11, 0.01))).toContain('交易余额为429,500.00');
  expect(claimed(FLOW, due(10, -1))).toContain('应大于0');
  expect(claimed(FLOW, due(10, 429_500))).toBeUndefined();
  // Another receipt finds nothing open, though nothing is booked yet: 429,500 open less 429,500
  // claimed by `FLOW`.
  expect(claimed('inflow0', due(10, 1))).toBe('收取金额不能大于未收金额0.00');
  // A claim changes the state alone. The amounts move when it is verified.
  expect(standing()).toEqual(['3', 0, 0, 0, 429_500]);

  const [item] = claimsOf();
  verify(store, FLOW, claimsOf(), at);
  expect(standing()).toEqual(['1', 429_500, 0, 0, 0]);
  expect(collectedOn('receivable2term10')).toBe(430_000);
  expect(refusal(() => verify(store, FLOW, [item as never], at))).toContain('不能重复核销');
});

test('nobody books an amount twice, hides one behind a negative, or moves late charges by another day', () => {
  const { store } = backend;
  const refused = (work: () => unknown) => expect(() => store.together(work)).toThrow('422');
  const { transDate } = flowOf(store, FLOW);
  const early = dayjs(transDate).subtract(1, 'day').format('YYYY-MM-DD');
  // Late charges end with the trade date, so a day before the money came would waive some of them.
  refused(() => claim(store, FLOW, [{ ...due(10, 1000), tradeDate: early }], at));
  // The sum of 500 would fit the receipt, but each amount has to be payable by itself.
  refused(() => claim(store, FLOW, [due(10, 1000), { remark: '其他', thisCollectAmount: -500 }], at));
  claim(store, FLOW, [due(10, 1000)], at);
  const [item] = claimsOf() as [{ itemId: string }];
  // One day before the receipt came, and one after today: both are refused when booking, too, as
  // `verify` may change the day.
  for (const tradeDate of [early, '2099-01-01']) {
    refused(() => verify(store, FLOW, [{ ...item, tradeDate }], at));
  }
  // The same item twice in one call: both would be read as open claims before either is booked.
  refused(() => verify(store, FLOW, [item, { ...item, thisCollectAmount: 1 }], at));
  expect(standing()).toEqual(['3', 0, 0, 0, 429_500]);
});

test('what a colleague has said since it was read is neither taken back nor booked as it was', () => {
  const { store } = backend;
  // Having seen 0 fits an amount that nobody has claimed yet.
  claim(store, FLOW, [{ ...due(10, 6000), seenAmount: 0 }], at);
  const [{ itemId, thisCollectAmount, seenAmount }] = detailRows(store, FLOW, { type: 'ALL' }) as [DetailRow];
  // Replaces the 6,000 and keeps the item's id, so the values read before still point to an item,
  // but to an outdated amount.
  claim(store, FLOW, [{ ...due(10, 600), seenAmount }], at);
  const refused = (work: () => unknown) => expect(() => store.together(work)).toThrow('422');
  // The 0 would take back a claim of 600 that this person hasn't seen. The claim on term 11 goes
  // down with it.
  refused(() => claim(store, FLOW, [{ ...due(10, 0), seenAmount: 0 }, due(11, 500)], at));
  refused(() => verify(store, FLOW, [{ itemId, thisCollectAmount, seenAmount }], at));
  verify(store, FLOW, [{ itemId, seenAmount: 600 }], at);
  // 429,500 less 600. The state stays '3' while something is left, even with no claim open.
  expect(standing()).toEqual(['3', 600, 0, 0, 428_900]);
});

test('what is reversed goes back to its receipt, and the books agree at every step', () => {
  const { store } = backend;
  const known = entriesIn(store).map(({ id }) => id);
  const balances = () => ['100202', '224101', '220301', '112201'].map((account) => onAccount(account, known));
  claim(store, FLOW, [due(10, 400_000)], at);
  verify(store, FLOW, claimsOf(), at);
  expect(standing()).toEqual(['3', 400_000, 0, 0, 29_500]);

  // The rest can be claimed for something else, or go back to the customer.
  relieve(store, FLOW, at);
  // No claim is open any more, yet a receipt in state '3' can still be given up, so that its rest
  // is free for others.
  expect(standing()[0]).toBe('2');
  const { itemId } = refundRest(store, FLOW, at);
  expect(standing()).toEqual(['6', 400_000, 0, 29_500, 0]);
  // The first is the whole receipt, 400,000 and 29,500, and the third is the rest that is owed to
  // the customer. Only 370,500 of the payment is on the last account; the other 29,500 is on
  // accounts that aren't listed.
  expect(balances()).toEqual([429_500, 0, -29_500, -370_500]);
  // From here on the rest belongs to a refund: neither a second refund nor `relieve` gets it until
  // `freeRest` lets it go.
  takeRest(store, itemId, at);
  expect(() => takeRest(store, itemId, at)).toThrow('422');
  expect(() => relieve(store, FLOW, at)).toThrow('422');
  freeRest(store, itemId, at);
  relieve(store, FLOW, at);
  expect(standing()).toEqual(['2', 400_000, 0, 0, 29_500]);
  expect(balances().slice(0, 3)).toEqual([400_000, 0, 0]);

  const [paid] = itemsOf(store, FLOW);
  reverse(store, String(paid?.itemId), '2027-01-01', at);
  // A reversed item no longer counts, so the receipt has all of its 429,500 again.
  expect(standing()).toEqual(['2', 0, 0, 0, 429_500]);
  // 400,500 less 400,000: what other receipts have paid stays.
  expect(collectedOn('receivable2term10')).toBe(500);
  // Booked anew, it is another item.
  claim(store, FLOW, [due(10, 400_000)], at);
  verify(store, FLOW, claimsOf(), at);
  expect(collectedOn('receivable2term10')).toBe(400_500);
});

test('a rent whose first payment is taken back and made anew has its interest in the books once', () => {
  const { store } = backend;
  const known = entriesIn(store).map(({ id }) => id);
  const pay = (amount: number) => {
    claim(store, FLOW, [due(12, amount)], at);
    verify(store, FLOW, claimsOf(), at);
  };
  pay(26_000);
  pay(400_000);
  // The first new entry is that of the 26,000, as entries come in the order in which they were
  // made.
  const first = entriesIn(store).find(({ id }) => !known.includes(id));
  reverseEntries(store, [String(first?.id)], dayjs(at.now).format('YYYY-MM-DD'), at);
  pay(26_000);
  // Of the 426,000 that count in the end, 26,000 are interest. If the second payment of these
  // booked it again, 605101 would be at -52,000.
  expect([onAccount('112201', known), onAccount('605101', known)]).toEqual([-400_000, -26_000]);
});

test('what a deposit has paid goes back to it, and a deposit that was drawn on keeps its receipt', () => {
  const { store } = backend;
  const left = () => depositLeft(receivableOf(store, 'loan2') as never, undefined);
  const move = { id: 'deduction', kind: 'deduction', date: '2027-01-01', amount: 1000 } as const;
  drawOnDeposit(store, 'loan2', undefined, move);
  // There is no `flowid`, as no receipt brought this money: the checks against a receipt are
  // skipped, and `deductionId` tells `reverse` to give the amount back to the deposit.
  const item = { itemId: 'deducted', deductionId: 'deduction', tradeDate: '2027-01-01', ...due(11, 1000) };
  bookDeduction(store, [item], at);
  expect([left(), collectedOn('receivable2term11')]).toEqual([479_000, 1000]);
  const deposit = itemsOf(store, 'inflow2deposit')[0]?.itemId ?? '';
  // 1,000 of the deposit is spent at this point, so the receipt that brought it can't be taken
  // back.
  expect(() => reverse(store, deposit, '2027-01-01', at)).toThrow('422');
  reverse(store, 'deducted', '2027-01-01', at);
  expect([left(), collectedOn('receivable2term11')]).toEqual([480_000, 0]);
  // A second reversal would fill the deposit to 481,000.
  expect(() => reverse(store, 'deducted', '2027-01-01', at)).toThrow('422');
});

test('money that the books have as unclaimed is used first, and the bank is booked once', () => {
  const { store } = backend;
  const known = entriesIn(store).map(({ id }) => id);
  expect(bookUnclaimed(store, flowOf(store, FLOW), at)).toBe(true);
  // The books have the full amount already, so nothing is entered and the answer is false.
  expect(bookUnclaimed(store, flowOf(store, FLOW), at)).toBe(false);
  expect([onAccount('100202', known), onAccount('224101', known)]).toEqual([429_500, -429_500]);

  claim(store, FLOW, [due(10, 400_000)], at);
  verify(store, FLOW, claimsOf(), at);
  // Only 29,500 of the entry is still unclaimed, not the 429,500 that was entered.
  expect(() => reverseUnclaimed(store, FLOW, at)).toThrow('422');
  // Has to use up the rest to the cent, and is booked at once without a claim before it.
  carryRest(store, FLOW, [due(11, 29_500)], at);
  expect(standing()).toEqual(['4', 400_000, 29_500, 0, 0]);
  // The bank stays at 429,500, while 400,000 and 29,500 have used up what was unclaimed.
  expect([onAccount('100202', known), onAccount('224101', known)]).toEqual([429_500, 0]);
  const row = detailRows(store, 'inflow0', { custName: '云岭', planEndPayDate: '2999-01-01' }).find(
    ({ debtId }) => debtId === 'receivable2term11',
  );
  // Seen from another receipt, what was carried to the term stands apart from what was collected
  // for it.
  expect(row).toMatchObject({ onAccountAmount: 29_500, actualCollectAmount: 0, planCollectAmount: 428_000 });
});

test('a receipt of last month is in its books, unclaimed or not, as long as these are open', () => {
  const { store } = backend;
  // `known` is read as the call begins, so the second call doesn't count the entries of the first.
  const daysOf = (now: Date, known = entriesIn(store).map(({ id }) => id)) => {
    const line = { transCode: now.toISOString(), transDate: '2027-01-29', transAmount: 9_000 };
    const later = { ...at, now };
    const flow = addFlow(store, line, later);
    bookUnclaimed(store, flow, later);
    claim(store, flow.flowid, [due(11, 4_000)], later);
    verify(store, flow.flowid, claimsOf(flow.flowid), later);
    // The third entry: after 9,000 unclaimed and 4,000 paid on term 11, the other 5,000 are owed
    // back.
    refundRest(store, flow.flowid, later);
    const booked = entriesIn(store).filter(({ id }) => !known.includes(id));
    return booked.map(({ content }) => content.formData.postingDate);
  };
  // On 2 February, January is still open and takes all three entries on the day of the receipt. By
  // 26 February it is closed, and they are posted on the current day.
  expect(daysOf(new Date('2027-02-02T10:00:00'))).toEqual(['2027-01-29', '2027-01-29', '2027-01-29']);
  expect(daysOf(new Date('2027-02-26T10:00:00'))).toEqual(['2027-02-26', '2027-02-26', '2027-02-26']);
});

test('late charges stand beside the rent that was late', async () => {
  const rows = detailRows(backend.store, 'inflow3term1', { type: 'ALL' });
  expect(
    rows.map(({ amountType, planCollectAmount, proCollect }) => [amountType, planCollectAmount, proCollect]),
  ).toEqual([
    ['1', 21_600, 0],
    ['3', 64.8, 0],
  ]);
  verify(backend.store, 'inflow3term1', claimsOf('inflow3term1'), at);
  // 21,600 and 64.8 use up the receipt, hence '1'.
  expect(standing('inflow3term1')).toEqual(['1', 21_664.8, 0, 0, 0]);
  const open = detailRows(backend.store, 'inflow0', { custName: '澄明', planEndPayDate: '2999-01-01' });
  expect(open.filter(({ debtId }) => debtId === 'receivable3term1')).toEqual([]);
  // The customer's statement says so, too, though receipts aren't shown to customers.
  const path = 'POST /api/contract/data/config?collectionName=contract_bookkeeping&configCode=statementsOnQuery';
  const { content } = (await (await backend.ask('partner', path, { kvMap: {} })).json()) as { content: object[] };
  expect(content).toContainEqual(expect.objectContaining({ id: 'receivable3term1', collectedOverdueInterest: 64.8 }));
});

test('a rent that was paid earlier than its late charge says isn’t booked before the customer can get that back', () => {
  const { store } = backend;
  const [debtId, loanId] = ['receivable5bterm7', 'loan5b'];
  const receipt = (daysAgo: number, transAmount: number) => {
    const transDate = dayjs(at.now).subtract(daysAgo, 'day').format('YYYY-MM-DD');
    return addFlow(store, { transCode: `late${daysAgo}`, transDate, transAmount }, at).flowid;
  };
  const pay = (flowid: string, amountType: string, thisCollectAmount: number) => {
    // Without a trade date, the claim takes the day of its receipt, which is what decides how late
    // the payment was.
    claim(store, flowid, [{ loanId, debtId, amountType, thisCollectAmount }], at);
    return verify(store, flowid, claimsOf(flowid), at);
  };
  // 95 days late, or 45.
  const [later, earlier] = [receipt(0, 2_460.5), receipt(50, 51_800)];
  // Paid first, while the rent is still open: 95 days at 25.9 a day make 2,460.5.
  const charge = itemsOf(store, pay(later, AMOUNT_TYPE.lateCharge, 2_460.5).flowid)[0];
  const rent = () => pay(earlier, AMOUNT_TYPE.rent, 51_800);
  // With the rent paid 50 days ago, only 45 days are late. They cost 1,165.5, so 1,295 would be
  // overpaid, and `verify` refuses.
  expect(rent).toThrow('422');
  reverse(store, String(charge?.itemId), dayjs(at.now).format('YYYY-MM-DD'), at);
  // The claim of the refused attempt still stands, as only `verify` failed. Claiming the same
  // again leaves it as it is, and now it can be booked.
  rent();
  expect(() => pay(later, AMOUNT_TYPE.lateCharge, 2_460.5)).toThrow('422');
  pay(later, AMOUNT_TYPE.lateCharge, 1_165.5);
  // 2,460.5 less 1,165.5 is what the customer gets back.
  expect(refundRest(store, later, at).thisCollectAmount).toBe(1_295);
});

test('a payer who pays for others finds what they owe', () => {
  const payer = { custName: '南京安和医疗集团有限公司', planEndPayDate: '2999-01-01' };
  const found = detailRows(backend.store, 'inflow10pre2', payer).map(({ custName }) => custName);
  expect([...new Set(found)].sort()).toEqual(['江宁安和医院有限公司', '苏州安和妇儿医院有限公司']);
  // The same search from another receipt finds nothing: it is the receipt that leads to the
  // others, not the payer's name.
  expect(detailRows(backend.store, 'inflow0', payer)).toEqual([]);
});
