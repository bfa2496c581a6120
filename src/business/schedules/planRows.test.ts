/*
 * Checks the pure functions that edit and judge the rows of a plan. The first tests cover ranges
 * of terms and rows that must stay fixed, the next ones the faults that stop a save, and the last
 * ones segments. Small builders turn pairs of numbers into rows and back, so that expectations
 * read as plain ranges.
 */
import { expect, test } from 'vitest';
import {
  addRow,
  addSegment,
  changeRow,
  changeSegment,
  faultOfAdjustment,
  faultOfRows,
  keyed,
  removeRow,
} from './planRows';
import type { AgreedRow } from './terms';
import { rowsOf, SEGMENTS } from './view/planKinds';

/**
 * Keys count from 0 and terms from 1, so key 1 below means the row with term 2.
 */
const rows = (...ranges: [number, number][]): AgreedRow[] =>
  keyed(ranges.map(([startTerm, endTerm], at) => ({ term: at + 1, startTerm, endTerm })));
const rangesOf = (some: readonly AgreedRow[]) => some.map(({ term, startTerm, endTerm }) => [term, startTerm, endTerm]);

test('ranges of terms stay together', () => {
  const three = rows([1, 12], [13, 24], [25, 36]);
  // Ending the first row at 10 moves the start of the second to 11; the third is no neighbour and
  // stays.
  expect(rangesOf(changeRow(three, 0, { endTerm: 10 }))).toEqual([
    [1, 1, 10],
    [2, 11, 24],
    [3, 25, 36],
  ]);
  // A start of 8 makes the row before end at 7.
  expect(rangesOf(changeRow(three, 1, { startTerm: 8 }))[0]).toEqual([1, 1, 7]);
  // Text that is no number leaves the neighbour's end at 12.
  expect(rangesOf(changeRow(three, 1, { startTerm: 'abc' as never }))[0]).toEqual([1, 1, 12]);
  // Removal renumbers the rows but doesn't close the gap: terms 13 to 24 stay uncovered.
  expect(rangesOf(removeRow(three, 1))).toEqual([
    [1, 1, 12],
    [2, 25, 36],
  ]);
  // With no rows the count of 0 gives a start of 1, and the second row follows the end of the
  // first.
  expect(rangesOf(addRow(addRow([])))).toEqual([
    [1, 1, 1],
    [2, 2, 2],
  ]);
  // The last row ends at 36, hence 37; the highest key is 2, hence 3.
  expect(addRow(three).at(-1)).toMatchObject({ key: 3, startTerm: 37, payDate: '' });
});

test('what lies before an adjustment stays', () => {
  const [first, second] = rows([1, 1], [2, 2]);
  const fixed = [{ ...first, payStatus: '1' }, { ...second }];
  // A start of 5 would make the row before end at 4, but its payStatus '1' fixes it.
  expect(changeRow(fixed, 1, { startTerm: 5 })[0]).toEqual(fixed[0]);
  expect([removeRow(fixed, 0).length, removeRow(fixed, 1).length]).toEqual([2, 1]);
});

const monthly = { rentalFrequency: '1' };
/**
 * This frequency makes faultOfRows look at pay days and leave ranges of terms aside.
 */
const onDays = { rentalFrequency: '100' };
const days = (...all: string[]) => all.map((payDate) => ({ payDate }));
// A gap between ranges is allowed (12, then 14), an overlap is not (12, then 12). Two payments may
// share a day, but a day may not lie before the previous one.
test.each([
  [rows([1, 12], [14, 24]), monthly, undefined],
  [rows([1, 12], [12, 24]), monthly, '本期开始期数应该大于上一期结束期数'],
  [rows([2, 12]), monthly, '第一条明细开始期数应为1'],
  [rows([1, 5], [6, 3]), monthly, '开始期数不能大于结束期数'],
  [days('2026-01-10', '2026-01-10', '2026-02-10'), onDays, undefined],
  [days('2026-03-10', '2026-02-10'), onDays, '请按顺序维护支付日！'],
  [days('2026-03-10', ''), onDays, '请输入每期还款日'],
])('agreed repayments %#', (some, quotation, fault) => expect(faultOfRows(some, quotation)?.[0]).toBe(fault));

test('an adjustment has a row for each term, and repays the loan where principal is agreed', () => {
  // Six months at three per term make 6 / 3 = 2 terms.
  const contract = { algTemplate: '0', rentalFrequency: '3', leasePeriod: 6 };
  // Two rows of 50 repay exactly 100, so a loan of 100.01 is already refused below.
  const plan = rows([1, 1], [2, 2]).map((row) => ({ ...row, agreedPrincipal: 50 }));
  expect(faultOfAdjustment(plan, contract, { loanAmount: 100 })).toBeUndefined();
  expect(faultOfAdjustment(plan, contract, { loanAmount: 100.01 })?.[0]).toContain('融资金额');
  // The remaining row begins with term 2; the fault of the ranges is found before rows are
  // counted.
  expect(faultOfAdjustment(plan.slice(1), contract, {})?.[0]).toContain('应为1');
  expect(faultOfAdjustment(plan.slice(0, 1), contract, {})?.[0]).toBe('指定本金总期数不等于总期数2');
  // One was deleted and another added at the end.
  expect(faultOfAdjustment(rows([1, 1], [3, 3]), contract, {})?.[0]).toBe('指定本金总期数不等于总期数2');
  // Principal isn't added up under another algorithm, so a loan of 1 raises no fault.
  expect(faultOfAdjustment(plan, { ...contract, algTemplate: '11' }, { loanAmount: 1 })).toBeUndefined();
  // This frequency means a single term whatever the lease period is, so one row is complete.
  const atEnd = { ...contract, rentalFrequency: '101' };
  expect(faultOfAdjustment(plan.slice(0, 1), atEnd, { loanAmount: 50 })).toBeUndefined();
});

test('a segment keeps what its way of reckoning uses, and the next one goes on with its rate', () => {
  const quotation = { algTemplate: '4', annualInterestRate: 6, rentalFrequency: '3' };
  // Algorithm '4' uses tolerance, so 10 stays while the ratio of 2 is reset to 0.
  const [first] = changeSegment(addSegment([], quotation), 1, { tolerance: 10, commonRatio: 2, leasePeriod: 12 });
  expect(first).toMatchObject({ index: 1, tolerance: 10, commonRatio: 0, leasePeriod: 12 });
  // The second segment takes algorithm '6' and rate 5 from the one before, not '4' and 6 from the
  // quotation. Its lease period starts at 0.
  const [, second] = addSegment(
    changeSegment([first ?? {}], 1, { algTemplate: '6', annualInterestRate: 5 }),
    quotation,
  );
  expect(second).toMatchObject({ index: 2, algTemplate: '6', annualInterestRate: 5, leasePeriod: 0 });
  // Algorithm '8' divides the term into segments and can't apply within one, so it is replaced by
  // '1'.
  expect(addSegment([], { algTemplate: '8' })).toMatchObject([{ algTemplate: '1' }]);
});

test('segments that came without their keys are changed one by one', () => {
  // changeSegment finds its segment by index. If both lacked one, both would match and take the 6.
  const segments = rowsOf(SEGMENTS, { algorithmItemInfo: [{ leasePeriod: 12 }, { leasePeriod: 24 }] });
  const [first = {}] = segments;
  expect(SEGMENTS.change(segments, first, { leasePeriod: 6 })).toMatchObject([{ leasePeriod: 6 }, { leasePeriod: 24 }]);
});
