/*
 * Checks that the business side and the books move together while a rent is paid, taken back,
 * waived, written off or rescheduled. STEPS gives these events names, and a table of scenarios
 * written as text runs them in turn on one loan. After each step, `difference` has to be what it
 * was before the first. Every test gets a backend of its own, so entries do not carry over. Two
 * more tests look at a past day and at write-offs under a new schedule.
 */
import { linesIn } from '@backend/business/accounting/batches';
import { businessSide, financeSide } from '@backend/business/accounting/comparison';
import { entriesIn } from '@backend/business/accounting/entries';
import { reverseEntries } from '@backend/business/accounting/reversals';
import { postWaiver } from '@backend/business/collection/waivers';
import { prepaid, settled } from '@backend/business/schedules/prepaidOrExtended';
import { scheduleDocumentOf, storeSchedule } from '@backend/business/schedules/storedSchedules';
import { need, save } from '@backend/store/versions';
import { startBackend, type TestBackend } from '@backend/testing';
import dayjs from 'dayjs';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { APPLY_TYPE } from '@/business/collection/waivers/records';
import { openOf } from '@/business/receipts/receivables';
import { principalAfter } from '@/business/schedules/loanChanges';
import type { RentCell } from '@/business/schedules/records';
import { dayOf } from '@/core/dateUtil';
import { subtractAmounts, sumOf } from '@/core/money';
import { keepWrittenOff, paidPartsIn } from './bookedParts';
import { openRentsOf } from './contractDebts';
import { addFlow, claim, verify } from './flows';
import { itemsOf } from './items';
import { depositLeft, drawOnDeposit, receivableOf, renewReceivable } from './receivables';

const LOAN = 'loan5b';
/** 50,000 and 1,800 interest, due long ago. */
const TERM = 'receivable5bterm7';
const at = { now: new Date(), by: 'user-wangqiang' };
/**
 * Fixed once when the tests load, so that payments, reversals and comparisons share a day even if
 * midnight passes in between.
 */
const today = dayOf(at.now);

let backend: TestBackend;
beforeEach(async () => {
  backend = await startBackend();
  for (const loan of ['loan5', LOAN]) {
    // What is left of each deposit is drawn in full before a test begins, so none of it remains
    // beside the payments.
    const amount = depositLeft(need(receivableOf(backend.store, loan)), undefined);
    drawOnDeposit(backend.store, loan, undefined, { id: 'x', kind: 'deduction', date: today, amount });
  }
});
afterEach(() => backend.stop());

/**
 * Makes each `transCode` different. It is not reset between tests, which does no harm, as only the
 * prefix is looked at later.
 */
let count = 0;
/**
 * The order matters: the flow has to exist to be claimed, and only the claim gives it the items
 * that are verified. The whole amount goes to a single debt.
 */
function pay(amount: number, debtId = TERM, transDate = today): void {
  const { store } = backend;
  count += 1;
  const { flowid } = addFlow(store, { transCode: `again${count}`, transDate, transAmount: amount }, at);
  claim(store, flowid, [{ loanId: LOAN, debtId, amountType: '1', thisCollectAmount: amount }], at);
  verify(store, flowid, itemsOf(store, flowid), at);
}

/**
 * The keys are the words of the scenarios. A step written without a number is still called with
 * one, NaN, and ignores it.
 */
const STEPS = {
  pay: (amount: number) => pay(amount),
  /** The oldest of these payments. */
  takeBack() {
    const { store } = backend;
    // Only flows made by `pay` have a code that begins with `again`; payments from the example
    // data are passed over. A flow without items adds nothing, so the first item found belongs to
    // the first such flow that has any.
    const [first] = store.all('transflow_collection').flatMap(({ id, content: { formData } }) => {
      return String(formData.transCode).startsWith('again') ? itemsOf(store, id) : [];
    });
    const entry = entriesIn(store).find(({ content }) => content.formData.bookedFor === first?.itemId);
    reverseEntries(store, [need(entry).id], today, at);
  },
  waive: () => relieve(APPLY_TYPE.waiver),
  writeOff: () => relieve(APPLY_TYPE.writeOff),
  giveUp: () => relieve(APPLY_TYPE.afterWriteOff),
  /** A new schedule asks for other interest with the term. */
  charge: (interest: number) =>
    renew((cells) =>
      cells.map((cell) => (cell.id === TERM ? { ...cell, interest, currentRent: 50_000 + interest } : cell)),
    ),
  /** All that is left falls due with the term. */
  end: () => renew((cells) => settled(cells, { endDate: cells.find(({ id }) => id === TERM)?.payDate })),
  /** The term and all later ones are paid back at once, for as much as is left of their principal. */
  repay() {
    // A function rather than a value, because `renew` changes the receivable halfway through and
    // the last payment needs the debts as they are afterwards.
    const debts = () => need(receivableOf(backend.store, LOAN)).content.debt;
    const debtOf = (id?: string) => need(debts().find((debt) => debt.id === id));
    // One month before the term is due, so that the term itself is among those paid back early.
    const day = dayOf(dayjs(debtOf(TERM).planCollectDate).subtract(1, 'month'));
    const left = principalAfter(openRentsOf(receivableOf(backend.store, LOAN)), day);
    renew((cells) => prepaid(cells, day, left, (id) => paidPartsIn(debtOf(id))));
    // Looked up under the new schedule: the last debt with something still open is paid in full.
    const last = need(debts().findLast((debt) => openOf(debt) > 0));
    pay(openOf(last), last.id);
  },
} satisfies Record<string, (amount: number) => void>;

/**
 * The three kinds of relief differ only in their type. The amounts lie far above the 300,000 of
 * principal that the scenarios reach, so they do not cut the relief short.
 */
function relieve(applyType: string) {
  const { store } = backend;
  const formData = {
    ...{ custId: 'cust1005', applyType, applyStatus: '2', entryStatus: '1', appliedBy: 'user-xulin' },
    ...{ estimateWaiveAmt: 999_999, estimateWriteOffAmt: 999_999, actualWaiveAmt: 999_999 },
    activationInfo: [{ activationUniqueId: LOAN, select: true }],
  };
  postWaiver(store, save(store, 'waive_write_off_info', { content: { formData } }, 'user-xulin').id, at);
}

/**
 * The schedule has to be stored first: `renewReceivable` is handed the loan and not the new cells,
 * so it can learn of them only from the store.
 */
function renew(change: (cells: readonly RentCell[]) => RentCell[]) {
  const { store } = backend;
  const loan = need(store.find('contract_loan_info', LOAN));
  const { rentSchedule } = need(scheduleDocumentOf(store, LOAN)).content;
  storeSchedule(store, loan, { ...rentSchedule, rentCells: change(rentSchedule.rentCells) });
  renewReceivable(store, loan);
}

/** What the entries of the loan have brought to an account. */
const onAccount = (subjectNumber: string, known: readonly string[]) =>
  sumOf(linesIn(entriesIn(backend.store).filter(({ id }) => !known.includes(id))), (line) =>
    line.subjectNumber === subjectNumber ? subtractAmounts(line.credit, line.debit) : 0,
  );
/**
 * In the order of the three expected sums in the table below.
 */
const [PRINCIPAL, INTEREST, GAIN] = ['112202', '605102', '630101'];

/** Between business and books, on a day. */
function difference(date = today): number {
  // Positive when the books show more than the business. The tests compare it with an earlier
  // value and not with zero.
  const [business, books] = [businessSide, financeSide].map((side) =>
    sumOf(side(backend.store, 'factoring', date), 'amount'),
  );
  return subtractAmounts(books, business);
}

// After the steps come the net credits expected for principal, interest and gain. In the first row
// the payment of 1,800 is taken back, which leaves 20,000 + 31,800 = 51,800, exactly the 50,000
// and 1,800 of the term. In the fifth, 10,000 of the last 30,000 make up for the payment taken
// back, and the other 20,000 are a gain.
test.each([
  ['pay 1800, pay 20000, takeBack, pay 31800', 50_000, 1_800, 0],
  ['pay 10000, waive, takeBack, pay 10000', 300_000, 1_800, 0],
  ['pay 1800, pay 20000, takeBack, waive, takeBack, pay 20000', 300_000, 0, 0],
  ['pay 20000, charge 800, waive', 300_000, 1_800, 0],
  ['pay 10000, writeOff, takeBack, pay 30000', 300_000, 1_800, 20_000],
  ['pay 10000, writeOff, takeBack, giveUp', 300_000, 0, 0],
  ['writeOff, end, pay 90000, giveUp', 300_000, 0, 90_000],
  ['pay 20000, charge 2300, pay 32300', 50_000, 2_300, 0],
  ['pay 20000, charge 800, pay 30800', 50_000, 800, 0],
  ['pay 1800, pay 20000, takeBack, repay', 300_000, 1_800, 0],
  ['pay 20000, charge 800, repay', 300_000, 800, 0],
  ['writeOff, pay 20000, repay', 300_000, 1_800, 300_000],
])('business and books agree on a rent at every step: %s', (steps, principal, interest, gain) => {
  const { store } = backend;
  // Entries that the example data brings along are left out of the sums, so that only those made
  // by the steps count.
  const known = entriesIn(store).map(({ id }) => id);
  const before = difference();
  for (const step of steps.split(', ')) {
    const [name = '', amount] = step.split(' ');
    STEPS[name as keyof typeof STEPS](Number(amount));
    // The step serves as the message, so a failure tells where in the scenario the two sides
    // parted.
    expect(difference(), step).toBe(before);
  }
  expect([PRINCIPAL, INTEREST, GAIN].map((account) => onAccount(account, known))).toEqual([principal, interest, gain]);
});

test('yesterday stays as it was when a term goes on which money was booked then, and back since', () => {
  const yesterday = dayjs(today).subtract(1, 'day').format('YYYY-MM-DD');
  const before = difference(yesterday);
  // Only this payment is dated yesterday; the reversal is booked today. Figures for yesterday
  // drawn from the present state alone would change with the later steps.
  pay(10_000, 'receivable5bterm9', yesterday);
  STEPS.takeBack();
  STEPS.end();
  expect(difference(yesterday)).toBe(before);
});

test('a new schedule leaves what was written off on its terms, as far as they still hold it', () => {
  const rent = (id: string, principal: number, off = 0) => {
    // An item of type `9` stands for the part written off; a rent without one has an empty list.
    const item = { itemId: id, flowid: 'one', amountType: '9', thisCollectAmount: off };
    const collectItemInfo = off ? [{ ...item, booked: { principal: off, interest: 0 } }] : [];
    return {
      id,
      term: 1,
      planCollectDate: today,
      planCollectAmount: principal,
      principal,
      collectedAmount: 0,
      collectItemInfo,
    };
  };
  const before = [rent('a', 100), rent('b', 100, 100), rent('c', 100, 100)];
  // The third rent shrinks to 40 and can hold only that much of its 100. The remaining 60 move to
  // the first, which has room for them, and the sum stays at 200.
  const after = keepWrittenOff([rent('a', 160), rent('b', 100, 100), rent('c', 40, 100)], before);
  expect(after.map(({ collectItemInfo }) => collectItemInfo[0]?.booked?.principal)).toEqual([60, 100, 40]);
});
