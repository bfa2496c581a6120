/*
 * Plays through what the bank can answer to a payment, '0' for paid, '1' for failed and '2' for
 * cancelled, and checks what becomes of the loan, its rents, its contract and the books. Most
 * tests work on `loan4` and its one payment, split it with `inParts` where several accounts are
 * paid, and send answers through `answer` at a chosen day and hour. The later ones follow the
 * booking of payments, which may only begin once an answer can't be changed any more.
 */
import { entriesIn } from '@backend/business/accounting/entries';
import { leftOn, lend } from '@backend/business/loans/activations';
import { extended } from '@backend/business/schedules/prepaidOrExtended';
import {
  isAsPlanned,
  LOANS,
  releaseSchedule,
  scheduleDocumentOf,
  storeSchedule,
} from '@backend/business/schedules/storedSchedules';
import type { Stored } from '@backend/server/contract';
import { changeInPlace, need, releasedOf, save, withFields } from '@backend/store/versions';
import { startBackend, type TestBackend } from '@backend/testing';
import { start } from '@backend/workflow/engine';
import { actingAs, agree } from '@backend/workflow/testing';
import dayjs from 'dayjs';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { isChangeable, type PaymentDocument, type Result, TO_COME } from '@/business/receipts/payments';
import type { Collected } from '@/business/receipts/receivables';
import { isRent } from '@/business/schedules/records';
import { subtractAmounts, sumOf } from '@/core/money';
import { addFlow, claim, verify } from './flows';
import { itemsOf } from './items';
import {
  bookInstruction,
  instructionsOf,
  PAYMENTS,
  recordPayment,
  recordResult,
  unbookedInstructions,
} from './payments';
import { book, receivableOf, renewReceivable } from './receivables';

let backend: TestBackend;
// Each test gets a backend of its own, because they cancel, split and reschedule the same loan.
beforeEach(async () => {
  backend = await startBackend();
});
afterEach(() => backend.stop());

/** 1,500,000 were paid to the seller today. */
const PAYOUT = 'payout4';
const today = dayjs().startOf('day');
/**
 * Days and hours count from midnight today: `at(2, 16)` is four in the afternoon, two days from
 * now. The rules depend on the hour, so the tests pass the time in rather than use the clock.
 */
const at = (days: number, hours: number) => ({ now: today.add(days, 'day').add(hours, 'hour').toDate(), by: 'x' });
/**
 * Answers the first instruction at ten today unless told otherwise. The payment is read anew each
 * time, since `inParts` replaces its instructions and their ids.
 */
const answer = (result: Result, when = at(0, 10), which = 0) => {
  const payment = need(backend.store.find(PAYMENTS, PAYOUT));
  const instructionId = String(instructionsOf(payment)[which]?.uniqueId);
  return recordResult(backend.store, { paymentId: PAYOUT, instructionId, result }, when);
};
/**
 * The cast hides that nothing is found once the whole loan is cancelled. Tests that get that far
 * ask the store directly.
 */
const loan = () => backend.store.find(LOANS, 'loan4') as Stored;
const rents = () => receivableOf(backend.store, 'loan4')?.content.debt.filter(isRent) ?? [];

/** The customer has paid the fee apart from that. */
const feeOf = () => receivableOf(backend.store, 'loan4')?.content.debt.find((debt) => !isRent(debt));
const takeBackFee = () => {
  // Books the same item again, marked as reversed. While the fee counts as paid the loan can't be
  // cancelled as a whole, so tests that do this call it first.
  const { id = '', collectItemInfo = [] } = feeOf() ?? {};
  book(backend.store, 'loan4', { [id]: { ...(collectItemInfo[0] as Collected), reverseState: '1' } });
};

/** Two accounts got it. */
const inParts = (...amounts: number[]) => {
  const [first] = instructionsOf(need(backend.store.find(PAYMENTS, PAYOUT)));
  // The parts are copies of the first instruction and get their ids from their amounts, such as
  // `part500000`. Two equal amounts in one test would therefore share an id.
  const bankInstructionsList = amounts.map((payeeAmount) => ({
    ...first,
    uniqueId: `part${payeeAmount}`,
    payeeAmount,
  }));
  changeInPlace(backend.store, PAYMENTS, PAYOUT, { bankInstructionsList });
};

test.each([
  [0, 23.9, '0', '0', true],
  [1, 15.5, '0', '0', true],
  [1, 15.52, '0', '0', false],
  [2, 0, '0', '0', false],
  [0, 9, '0', '1', false],
  [90, 9, '1', '1', true],
  [0, 9, '2', '0', false],
])('%d days later at %d a result of %s, failed %s, can be changed: %s', (days, hours, workFlowResult, isFail, can) => {
  const clock = { today: today.add(days, 'day').format('YYYY-MM-DD'), hours };
  expect(isChangeable({ workFlowResult, isFail, paymentDate: today.format('YYYY-MM-DD') }, clock)).toBe(can);
});

test('a loan that the bank pays two days late begins two days later, as the same loan', () => {
  const before = { loan: loan(), rents: rents() };
  // Somebody proposes other terms for its contract.
  const contract = need(backend.store.find('contract_main_info', 'contract4'));
  // These terms are only proposed. They mustn't reach the loan when it is calculated anew, so its
  // first rent is still expected after three months.
  save(backend.store, 'contract_main_info', withFields(contract, { leasePeriod: 24, rentalFrequency: '6' }));
  answer('1');
  expect(receivableOf(backend.store, 'loan4')?.content.awaitsPayout).toBe(true);
  // Nothing comes back when the pay days could move along with the payment. Where they have to
  // stay, other tests get a text here that says so.
  expect(answer('0', at(2, 16))).toBeUndefined();
  const { content } = loan();
  expect(content.formData).toMatchObject({
    actualLoanDate: today.add(2, 'day').format('YYYY-MM-DD'),
    loanNum: before.loan.content.formData.loanNum,
    activationNo: before.loan.content.formData.activationNo ?? '1',
    loanAmount: 1_500_000,
  });
  // The rents keep their ids although their days move, because receipts refer to them by id.
  expect(rents().map(({ id }) => id)).toEqual(before.rents.map(({ id }) => id));
  // Its first rent is due after a quarter, which isn't always two days later: months differ in length.
  expect(rents()[0]?.planCollectDate).toBe(today.add(2, 'day').add(3, 'month').format('YYYY-MM-DD'));
  expect(receivableOf(backend.store, 'loan4')?.content.awaitsPayout).toBe(false);
  const { loanNumsCommitId } = need(backend.store.find('contract_main_info', 'contract4')).content.formData;
  // The contract names its loans by commit id, so it has to follow when the loan is saved with its
  // new day.
  expect(loanNumsCommitId).toEqual([loan().commitId]);
  // An hour later it is already final, because this success came after a failure.
  expect(() => answer('2', at(2, 17))).toThrow();
});

test('of two people who record what the bank said, the second reads that it has changed', async () => {
  // With the fee taken back, a cancellation would go through, so only the outdated `before` can
  // stop the second request.
  takeBackFee();
  const [planned] = instructionsOf(need(backend.store.find(PAYMENTS, PAYOUT)));
  const paymentDate = today.add(20, 'day').format('YYYY-MM-DD');
  // A payment day that lies ahead makes the instruction one that is still to come, which is the
  // state both requests claim to have seen.
  changeInPlace(backend.store, PAYMENTS, PAYOUT, { bankInstructionsList: [{ ...planned, paymentDate }] });
  // Both lists say that it is still to come.
  const record = (result: Result) =>
    backend.ask('wangqiang', `POST /api/contract/paymentResult/${PAYOUT}/${planned?.uniqueId}`, {
      result,
      before: TO_COME,
    });
  expect((await record('0')).ok).toBe(true);
  // The request is sent with the same `before` as the first, which no longer holds. The loan is
  // still there afterwards, so the cancellation had no effect.
  expect(await (await record('2')).text()).toContain('结果已更新');
  expect(loan()).toBeDefined();
});

test('a loan begins when the last of its money has left, also where a part of that was early', () => {
  const planned = today.add(20, 'day').format('YYYY-MM-DD');
  inParts(1_000_000, 500_000);
  const parts = instructionsOf(need(backend.store.find(PAYMENTS, PAYOUT)));
  changeInPlace(backend.store, PAYMENTS, PAYOUT, {
    bankInstructionsList: parts.map((one) => ({ ...one, paymentDate: planned })),
  });
  // The smaller part leaves today and the other is planned in twenty days. The later of the two
  // days counts.
  answer('0', at(0, 10), 1);
  expect(loan().content.formData.actualLoanDate).toBe(planned);
  // The larger part leaves on day 5 rather than day 20, so the loan now begins on day 5.
  answer('0', at(5, 10), 0);
  expect(loan().content.formData.actualLoanDate).toBe(today.add(5, 'day').format('YYYY-MM-DD'));
  // Without the larger part only the 500,000 of today are left, and the beginning goes back to
  // today.
  answer('2', at(5, 11), 0);
  expect(loan().content.formData).toMatchObject({ actualLoanDate: today.format('YYYY-MM-DD'), loanAmount: 500_000 });
});

test('what was cancelled was never lent: first a part of it, then all', async () => {
  const { store } = backend;
  inParts(1_000_000, 500_000);
  answer('2', at(0, 10), 1);
  expect(loan().content.formData).toMatchObject({ loanAmount: 1_000_000, actualAmount: 1_000_000 });
  expect(sumOf(rents(), 'principal')).toBe(1_000_000);
  expect(isAsPlanned(store, LOANS, loan())).toBe(true);
  const released = need(store.find(releasedOf(PAYMENTS), PAYOUT)).content.formData;
  // The mark for a cancellation is set although only a part was cancelled; the amount tells how
  // much is still paid.
  expect(released).toMatchObject({ isCancell: '1', deductActualAmountPaid: 1_000_000 });

  // The schedule is calculated anew for the smaller loan, and the fee that the customer has paid
  // must still be marked as paid in it.
  const cells = scheduleDocumentOf(store, 'loan4')?.content.rentSchedule.rentCells;
  expect(cells?.find(({ id }) => id === feeOf()?.id)?.payStatus).toBe('1');
  // The rest can't be cancelled while that fee is booked. Once it is taken back, the same answer
  // goes through.
  expect(() => answer('2')).toThrow();
  takeBackFee();

  answer('2');
  for (const collection of [LOANS, 'contract_invoice_info']) {
    // Looks at the working and the released documents alike, and matches the loan by its own id as
    // well as the invoices that name it.
    for (const name of [collection, releasedOf(collection)]) {
      expect(store.all(name).filter(({ id, content }) => [id, content.formData.loanId].includes('loan4'))).toEqual([]);
    }
  }
  expect([receivableOf(store, 'loan4'), scheduleDocumentOf(store, 'loan4')]).toEqual([undefined, undefined]);
  const contract = need(store.find('contract_main_info_res', 'contract4'));
  // The contract no longer names the loan, and its full 1,500,000 can be lent again.
  expect([leftOn(store, contract), contract.content.formData.loanNumsCommitId]).toEqual([1_500_000, []]);
  // All of the planned payment can be requested anew.
  const { leftOf, plannedPayment } = await import('@backend/business/factoring/paymentRequests');
  expect(leftOf(store, need(plannedPayment(store, 'contract4', '1')))).toBe(1_500_000);
});

test('the bank’s answer waits for no process: who decides on a loan hears that it is gone', () => {
  const { store } = backend;
  const [term, loanUniqueId] = ['1', 'loan4'];
  const { processId } = need(start(actingAs(store, 'huangbo'), 'earlyRepaymentProcess', { loanUniqueId, term })[0]);
  agree(actingAs(store, 'huangbo'), processId);
  // The process is still open at this point. It doesn't hold up the bank's answer; whoever decides
  // next gets the error instead.
  takeBackFee();
  answer('2');
  expect(() => agree(actingAs(store, 'zhoumin'), processId)).toThrow('放款已撤销，请退回申请人取消流程');
});

test('what others got stays lent, by the schedule that was agreed on since', () => {
  const { store } = backend;
  inParts(1_000_000, 500_000);
  const end = today.add(3, 'year').format('YYYY-MM-DD');
  const { rentCells } = need(scheduleDocumentOf(store, 'loan4')).content.rentSchedule;
  // The new schedule has to be stored, released and then carried over into the receivable before
  // `rents` shows its days.
  storeSchedule(store, loan(), { rentCells: extended(rentCells, end) });
  releaseSchedule(store, loan());
  renewReceivable(store, loan());
  const before = rents();
  answer('2', at(0, 10), 1);
  // Only the instruction that was answered changes; the other one keeps its success.
  expect(instructionsOf(need(store.find(PAYMENTS, PAYOUT))).map(({ workFlowResult }) => workFlowResult)).toEqual([
    '0',
    '2',
  ]);
  expect(loan().content.formData).toMatchObject({ loanAmount: 1_000_000, actualAmount: 1_000_000 });
  expect(sumOf(rents(), 'principal')).toBe(1_000_000);
  // Two thirds of 390,595.32 a term.
  expect(rents()[0]).toMatchObject({ principal: 243_896.88, interest: 16_500, planCollectAmount: 260_396.88 });
  // The amounts shrink with the loan, but the days stay those of the extended schedule, down to
  // its new end.
  expect(rents().map(({ planCollectDate }) => planCollectDate)).toEqual(
    before.map(({ planCollectDate }) => planCollectDate),
  );
  expect(rents().at(-1)?.planCollectDate).toBe(end);
});

test('once a rent was paid, the pay days stay, and the payment is cancelled as a whole after that was taken back', () => {
  const { store } = backend;
  inParts(1_000_000, 500_000);
  const [rent] = rents();
  const item = { itemId: 'paid', amountType: '1', thisCollectAmount: 100 };
  // A payment of only 100 on the first rent is enough to keep the pay days where they are.
  book(store, 'loan4', { [String(rent?.id)]: item });
  answer('1');
  expect(answer('0', at(1, 9))).toContain('还款日不变');
  expect(rents()[0]?.planCollectDate).toBe(rent?.planCollectDate);
  // The booked rent is what stands in the way: the same answer at the same hour succeeds once the
  // item is booked as reversed.
  expect(() => answer('2', at(1, 9), 1)).toThrow();
  book(store, 'loan4', { [String(rent?.id)]: { ...item, reverseState: '1' } });
  answer('2', at(1, 9), 1);
  expect(loan().content.formData.loanAmount).toBe(1_000_000);
});

test('a contract that has ended is open again once its loan is paid out after all', () => {
  const { store } = backend;
  changeInPlace(store, 'contract_main_info', 'contract4', { isClosed: '1' });
  answer('1');
  answer('0', at(1, 9));
  expect(store.find('contract_main_info', 'contract4')?.content.formData.isClosed).toBe('0');
});

test('days and amounts that its contract has agreed on don’t keep anybody from recording what the bank says', () => {
  const { store } = backend;
  inParts(1_000_000, 300_000, 200_000);
  // Two halves of 750,000, due in 2 and in 60 days. The first day will have passed when the bank
  // answers on day 5.
  const agreedRepayMent = [2, 60].map((days) => {
    return { payDate: today.add(days, 'day').format('YYYY-MM-DD'), agreedPrincipal: 750_000 };
  });
  changeInPlace(store, 'contract_main_info', 'contract4', { financeRepayMethod: '02', agreedRepayMent });
  // Lent anew without a template and a frequency, so that its rents follow the days agreed in the
  // contract, which the next lines make sure of.
  lend(store, LOANS, save(store, LOANS, withFields(loan(), { algTemplate: '', rentalFrequency: '' })));
  const before = rents().map(({ planCollectDate }) => planCollectDate);
  expect(before).toEqual(agreedRepayMent.map(({ payDate }) => payDate));
  for (const which of [1, 2]) answer('1', at(0, 10), which);
  // The success is recorded although an agreed day is over. The text that comes back says so, and
  // the rents keep their days.
  expect(answer('0', at(5, 10), 1)).toContain('约定的支付日已过');
  expect(rents().map(({ planCollectDate }) => planCollectDate)).toEqual(before);
  answer('2', at(5, 10), 2);
  // Of 1,500,000 the 200,000 are cancelled, which leaves 1,300,000. The two rents were equal and
  // stay so, at 650,000 each.
  expect(rents().map(({ principal }) => principal)).toEqual([650_000, 650_000]);
});

test('business and books agree that a loan is as much as the bank has paid', async () => {
  const { businessSide } = await import('@backend/business/accounting/comparison');
  inParts(1_000_000, 500_000);
  const lent = () =>
    businessSide(backend.store, 'factoring', today.format('YYYY-MM-DD')).find(({ id }) => id === 'receivable4')?.amount;
  const amounts = [lent()];
  // First the part of 500,000 fails, which leaves 1,000,000. When the other one fails too, the
  // business side has no row for the loan any more, hence `undefined`.
  for (const which of [1, 0]) {
    answer('1', at(0, 10), which);
    amounts.push(lent());
  }
  expect(amounts).toEqual([1_500_000, 1_000_000, undefined]);
});

test('business and books agree while customers pay before the bank does', async () => {
  const { businessSide, financeSide } = await import('@backend/business/accounting/comparison');
  const { store } = backend;
  // Six differences, for three kinds of amounts today and tomorrow. They are compared with what
  // they were at the start and not with zero, so the test doesn't depend on the sample data being
  // balanced.
  const differences = () =>
    [0, 1].flatMap((days) =>
      (['leases', 'deposits', 'payouts'] as const).map((item) => {
        const date = today.add(days, 'day').format('YYYY-MM-DD');
        const [business, books] = [businessSide, financeSide].map((side) => sumOf(side(store, item, date), 'amount'));
        return subtractAmounts(books, business);
      }),
    );
  const before = differences();
  // 50,000 more than the first loan on it has paid in: they are held back from the next one.
  const marginList = [{ marginType: '1', marginCollectAmount: 450_000, ifDeduct: '1' }];
  changeInPlace(store, 'contract_main_info', 'contract1', { principal: 9_000_000, marginList });
  const as = (username: string) => actingAs(store, username);
  const { processId } = need(start(as('zhangwei'), 'loanApprovalProcess', { contractUniqueId: 'contract1' })[0]);
  const { lendId } = need(store.find('flow_business_record', processId)).content.formData;
  const estimateLoanDate = today.add(20, 'day').format('YYYY-MM-DD');
  // Planned twenty days ahead, so that the customer's money can arrive before the bank pays.
  save(store, LOANS, withFields(need(store.find(LOANS, String(lendId))), { estimateLoanDate }));
  for (const username of ['zhangwei', 'zhoumin', 'gaofei']) agree(as(username), processId);

  const rent = receivableOf(store, lendId)?.content.debt.find(isRent);
  const transDate = today.format('YYYY-MM-DD');
  const { flowid } = addFlow(store, { transCode: 'ahead', transDate, transAmount: 50_000 }, at(0, 10));
  const claimed = { loanId: String(lendId), debtId: rent?.id, amountType: '1', thisCollectAmount: 50_000 };
  claim(store, flowid, [claimed], at(0, 10));
  // Booking needs the claim first: `itemsOf` returns the items that `claim` has just created for
  // this receipt.
  verify(store, flowid, itemsOf(store, flowid), at(0, 10));
  expect(differences()).toEqual(before);

  // A function and not a value, because recording a result changes the payment and the booking
  // below needs its latest state.
  const payment = () => need(store.all(PAYMENTS).find(({ content }) => content.formData.loanId === lendId));
  const instructionId = String(instructionsOf(payment())[0]?.uniqueId);
  recordResult(store, { paymentId: payment().id, instructionId, result: '0' }, at(0, 10));
  const [instruction] = instructionsOf(payment());
  // Five in the afternoon of the next day is past 15:30, so the success can't be changed any more
  // and may be booked.
  bookInstruction(store, payment() as unknown as PaymentDocument, need(instruction), at(1, 17));
  expect(differences()).toEqual(before);
});

test('several loans of one payment fail, begin and are cancelled together', () => {
  const { store } = backend;
  const collection = 'manufacturer:contract_loan_info';
  const ids = ['moreloan1', 'moreloan2'];
  const payees = [{ accountName: '厂商', amount: 240_000 }];
  const date = today.format('YYYY-MM-DD');
  // One payee and one instruction for two loans, so a single answer has to reach both of them.
  const payment = recordPayment(store, { kind: 0, flowId: 'x', date, payees, more: { loanIds: ids } });
  const instructionId = String(instructionsOf(payment)[0]?.uniqueId);
  const say = (result: Result, days = 0) =>
    recordResult(store, { paymentId: payment.id, instructionId, result }, at(days, 9));
  say('1');
  expect(ids.map((id) => receivableOf(store, id)?.content.awaitsPayout)).toEqual([true, true]);
  // The cancellation removes both loans and both receivables, not just the first one named.
  say('2', 1);
  expect(ids.map((id) => [store.find(collection, id), receivableOf(store, id)])).toEqual([
    [undefined, undefined],
    [undefined, undefined],
  ]);
});

test('what can still be cancelled isn’t booked, what is booked isn’t cancelled, and what was held back is booked once', () => {
  const { store } = backend;
  // The charge of 1,000 is held back from the payout as a whole, not from each of its parts.
  changeInPlace(store, LOANS, 'loan4', { chargeList: [{ chargeAmount: 1_000, ifDeduct: '1' }] });
  inParts(1_000_000, 500_000);
  // Reads the payment on each call, so that `bookInstruction` gets the instruction with the latest
  // answer.
  const part = (which: number) => {
    const payment = need(store.find(PAYMENTS, PAYOUT)) as PaymentDocument;
    return [payment, need(instructionsOf(payment)[which])] as const;
  };
  // At four on the day of the payment it can still be cancelled, so booking it is refused.
  expect(() => bookInstruction(store, ...part(0), at(0, 16))).toThrow('422');
  answer('1', at(0, 10), 0);
  bookInstruction(store, ...part(1), at(5, 9));
  answer('0', at(5, 16), 0);
  // Booked in the same hour as its success: after an earlier failure that is final at once, and
  // there is no next day to wait for.
  bookInstruction(store, ...part(0), at(5, 16));
  // The payment has another day now, and the books have this part.
  expect(() => answer('2', at(5, 17), 1)).toThrow('422');
  // What is booked for a payment carries the id of its instruction, and the ids from `inParts`
  // begin with `part`.
  const entries = entriesIn(store).filter(({ content }) => content.formData.bookedFor?.startsWith('part'));
  // 1,000,000 and 500,000 for the parts and 1,000 for the charge. Were the charge booked with each
  // part, this would be 1,502,000.
  expect(sumOf(entries, ({ content }) => content.formData.amount)).toBe(1_501_000);
});

test('a part that succeeds days later leaves the day of the others, who stay paid', () => {
  const { store } = backend;
  inParts(1_000_000, 500_000);
  answer('1');
  answer('0', at(3, 10));
  // The other part was paid on day 0 and could be changed until 15:30 on day 1. The late success
  // of the first part doesn't give it more time.
  expect(() => answer('2', at(3, 11), 1)).toThrow('422');
  const days = unbookedInstructions(store, at(4, 16).now).map(({ instruction }) => instruction.paymentDate);
  // Each instruction keeps its own day, in the order of the instructions: day 3 for the late part,
  // day 0 for the other.
  expect(days).toEqual([3, 0].map((later) => today.add(later, 'day').format('YYYY-MM-DD')));
});

test('what the bank has paid for good is booked by night, once', () => {
  const { store } = backend;
  const open = (days: number) => unbookedInstructions(store, at(days, 16).now).map(({ payment }) => payment.id);
  // At four today the payment can still be changed and isn't listed; at four tomorrow the limit of
  // 15:30 has passed.
  expect([open(0), open(1)]).toEqual([[], [PAYOUT]]);
  for (const { payment, instruction } of unbookedInstructions(store, at(1, 16).now)) {
    bookInstruction(store, payment, instruction, at(1, 16));
  }
  // Once booked, it no longer appears in the list at the same hour, so a second run finds nothing
  // to book.
  expect(open(1)).toEqual([]);
});
