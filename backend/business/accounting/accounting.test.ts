/*
 * Exercises the bookkeeping from the first entry to the month's comparison. The checks on dates
 * need no store; the rest share one back end, started once, and run in the order written. What one
 * test books therefore stays there for the next, so counts are taken relative to a `before` read
 * at the start of a test. Refusals are mostly checked twice over: the call throws, and the store
 * afterwards is as it was.
 */
import { claim, verify } from '@backend/business/receipts/flows';
import { flowOf, itemsOf } from '@backend/business/receipts/items';
import { receivableOf } from '@backend/business/receipts/receivables';
import { startBackend, type TestBackend } from '@backend/testing';
import dayjs from 'dayjs';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { periodOf } from '@/business/accounting/comparison';
import { isMonthOpen } from '@/business/accounting/months';
import { BOOKED, PK } from '@/business/accounting/records';
import { sumOf } from '@/core/money';
import { dropBatches, entriesOf, makeBatch, makeFile, textOf, waitingEntries } from './batches';
import { compare } from './comparison';
import { entriesIn, entryFor, postEntry } from './entries';
import { clearLines, importManual } from './manualEntries';
import { reverseEntries } from './reversals';
import { trialBalance } from './rows';

let backend: TestBackend;
beforeAll(async () => {
  backend = await startBackend();
});
afterAll(() => backend.stop());
const at = () => ({ now: new Date(), by: 'user-wangqiang' });
const today = dayjs().format('YYYY-MM-DD');

// The current month is open whatever `isOver` says here, and the month before only until its first
// days are over: 5 November can still be booked on 3 December, but not on 20 December. December is
// shut on 2 January even within those days, and a month yet to come is shut too.
test.each([
  ['2024-12-05', '2024-12-20', true, true],
  ['2024-11-05', '2024-12-03', false, true],
  ['2024-11-05', '2024-12-20', true, false],
  ['2024-10-31', '2024-12-02', false, false],
  ['2024-12-31', '2025-01-02', false, false],
  ['2025-02-01', '2025-01-31', true, false],
])('%s can be booked on %s, the first days being over: %s; %s', (date, now, isOver, isOpen) => {
  expect(isMonthOpen(date, { today: now, isOver })).toBe(isOpen);
});

test('the financial year begins with October', () => {
  expect(['2026-09-30', '2026-10-01', '2026-12-31'].map((date) => periodOf(date))).toEqual([
    '2026-12',
    '2027-01',
    '2027-03',
  ]);
});

test('an event is booked once, and only with debit and credit alike', () => {
  const { store } = backend;
  const booking = { event: BOOKED.paid, kind: '4', bookedFor: 'x', amounts: { amount: 12.5 } } as const;
  const entry = postEntry(store, booking, at());
  // `entryFor` finds the unreversed entry with the same event and `bookedFor`, so the second call
  // answers that one and writes nothing.
  expect(postEntry(store, booking, at()).id).toBe(entry.id);
  // The bank's 2 against interest of 1 leaves the sides unequal, which has to be refused before
  // anything is saved.
  const lopsided = {
    event: BOOKED.collected,
    kind: 'lease',
    bookedFor: 'y',
    amounts: { bank: 2, interest: 1 },
  } as const;
  expect(() => postEntry(store, lopsided, at())).toThrow();
  expect(entryFor(store, BOOKED.collected, 'y')).toBeUndefined();
});

test('a reversed entry gives its money back to the receipt, once; others with it stay when one can’t be reversed', () => {
  const { store } = backend;
  const flowid = 'inflow3term1';
  const items = itemsOf(store, flowid);
  verify(store, flowid, items, at());
  // Each item is booked by itself under its `itemId`, so rent and late fee can be reversed
  // separately.
  const [rent, late] = items.map(({ itemId }) => entryFor(store, BOOKED.collected, itemId)?.id ?? '') as [
    string,
    string,
  ];
  expect(flowOf(store, flowid).unVerifiedAmount).toBe(0);
  // The rent alone could be reversed; the unknown id must undo that as well, so the receipt still
  // has nothing left to verify.
  expect(() => reverseEntries(store, [rent, 'nothing'], today, at())).toThrow();
  expect(flowOf(store, flowid).unVerifiedAmount).toBe(0);

  reverseEntries(store, [rent, late], today, at());
  expect(flowOf(store, flowid)).toMatchObject({ unVerifiedAmount: 21_664.8, verifiedAmount: 0 });
  expect(receivableOf(store, 'loan3')?.content.debt.find(({ id }) => id === 'receivable3term1')?.collectedAmount).toBe(
    0,
  );
  expect(() => reverseEntries(store, [rent], today, at())).toThrow();
  const { loanId, debtId, amountType, thisCollectAmount } = items[0] ?? {};
  // Claiming the same amount again only works if the reversal has freed the debt as well as the
  // receipt.
  claim(store, flowid, [{ loanId, debtId, amountType, thisCollectAmount: thisCollectAmount ?? 0 }], at());
  expect(sumOf(trialBalance(store, '', '9999'), 'ends')).toBe(0);
});

test('entries are handed over in batches, which can be taken back until there is a file', () => {
  const { store } = backend;
  const unsent = () => entriesIn(store).filter(({ content }) => !content.formData.sendState).length;
  const before = unsent();
  expect(before).toBeGreaterThan(0);
  expect(makeBatch(store, at())).toBe(before);
  // The first call has set `sendState` on all entries, so nothing is left for a second batch.
  expect(makeBatch(store, at())).toBe(0);
  dropBatches(store, at());
  expect(unsent()).toBe(before);
  // A summary comes from whoever has claimed the receipt.
  const forged = { event: BOOKED.paid, kind: '4', bookedFor: 'forged', amounts: { amount: 1 } } as const;
  postEntry(store, { ...forged, more: { summary: 'rent\r\n0000000009\t2027\tSA' } }, at());
  makeBatch(store, at());
  // All waiting entries carry the id of this one batch, since `dropBatches` has cleared any
  // earlier one; the first entry is enough.
  const versionId = String(waitingEntries(store)[0]?.content.formData.versionId);
  makeFile(store, versionId, at());
  expect(waitingEntries(store)).toEqual([]);
  expect(() => makeFile(store, versionId, at())).toThrow();
  // With its file made, the batch no longer counts as waiting, so nothing is taken back and no
  // entry becomes unsent again.
  dropBatches(store, at());
  expect(unsent()).toBe(0);
  const lines = textOf(entriesOf(store, versionId)).split('\r\n');
  expect(lines.length).toBeGreaterThan(before);
  // Unless `textOf` turns breaks and tabs into spaces, the forged summary would add a line of
  // three fields instead of nine.
  expect(lines.filter((line) => line.split('\t').length !== 9)).toEqual([]);
});

test('a workbook is booked as a whole, and lines that come to nothing settle each other', () => {
  const { store } = backend;
  const line = (entryNo: number, side: 'debit' | 'credit', subjectNumber: string, amount: number) => {
    return { entryNo, postingDate: today, PK: PK[side], subjectNumber, amount };
  };
  const good = [line(1, 'debit', '660201', 80), line(1, 'credit', '224101', 80)];
  const back = [line(2, 'debit', '224101', 80), line(2, 'credit', '100201', 80)];
  const count = () => entriesIn(store).length;
  const before = count();
  // Entry 1 balances but entry 2 has only its debit, so neither may be booked; the message names
  // the entry at fault.
  expect(() => importManual(store, [...good, line(2, 'debit', '224101', 80)], at())).toThrow(
    expect.objectContaining({
      body: expect.objectContaining({ message: expect.stringMatching(/^凭证序号2：.* Entry 2:/) }),
    }),
  );
  expect(() => importManual(store, [line(1, 'debit', 'nowhere', 1), line(1, 'credit', '224101', 1)], at())).toThrow();
  expect(count()).toBe(before);
  importManual(store, [...good, ...back], at());
  // New entries stand at the end, so the slice holds just the two imported ones. Their lines on
  // 224101 are a credit of 80 and a debit of 80, which together come to nothing.
  const rows = entriesIn(store)
    .slice(before)
    .flatMap(({ id, content }) =>
      content.formData.entryList
        .filter(({ subjectNumber }) => subjectNumber === '224101')
        .map((one) => ({ entryId: id, lineId: one.id })),
    );
  expect(() => clearLines(store, rows.slice(1), today, at())).toThrow();
  importManual(store, [line(3, 'debit', '224101', 40), line(3, 'credit', '100201', 40)], at());
  const half = { entryId: String(entriesIn(store).at(-1)?.id), lineId: '1' };
  const [owed] = rows as [typeof half];
  // A credit of 80 against the same debit of 40 named twice would add up to zero, so a repeated
  // line must not count double.
  expect(() => clearLines(store, [owed, half, half], today, at())).toThrow();
  clearLines(store, rows, today, at());
  expect(() => clearLines(store, rows, today, at())).toThrow();
});

test('business and books differ by what only finance has booked', () => {
  const { store } = backend;
  // The manual entries above are posted today, after this month end, and so stay out of the
  // comparison.
  const monthEnd = dayjs().startOf('month').subtract(1, 'day').format('YYYY-MM-DD');
  const results = () =>
    store
      .all('business_finance_compare')
      .map(({ content: { formData } }) => [formData.item, formData.businessAmount, formData.difference]);
  const asLoaded = results();
  compare(store, monthEnd, at());
  // Results are replaced by date and item, so comparing again gives the same rows and no further
  // ones.
  expect(results()).toEqual(asLoaded);
  // The difference is finance less business: in the last item the books are 8000 higher.
  expect(asLoaded.map(([, , difference]) => difference)).toEqual([0, 0, 0, 8000]);
});
