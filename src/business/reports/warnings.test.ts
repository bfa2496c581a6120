/*
 * Pins down when figures of a report are marked: a single change out of range, several in a row,
 * the period before, and conditions between rows. Small grids are built by hand and passed to the
 * rules directly; the last test goes through warningsIn, which must leave the cells as they were.
 */
import { expect, test } from 'vitest';
import type { SheetCell, SheetGrid } from '@/forms/grid/sheet';
import { isArticulationWarn, isContinuityChange, isLastChangeWarn, isWarn, warningsIn } from './warnings';

// A missing limit allows no change in its direction, so with only up given, -0.50% warns. A limit
// of 0 counts as given but switches the check off: 50.00% passes.
test.each([
  [{ up: 10, down: 5 }, '12.00%', true],
  [{ up: 10, down: 5 }, '8.00%', false],
  [{ up: 10, down: 5 }, '-6.00%', true],
  [{ up: 10 }, '-0.50%', true],
  [{ up: 10, down: 0 }, '50.00%', false],
  [{ down: 5 }, '0.10%', true],
  [{ up: 100 }, '1,250.00%', true],
])('with %o a change of %s warns: %s', (warnInfo, shown, warns) => expect(isWarn(warnInfo, shown)).toBe(warns));

/** A row of changes, in percent; a text is no change. */
const rowOf = (...changes: (number | string)[]): SheetGrid => [
  changes.map(
    (one): SheetCell =>
      typeof one === 'string' ? { value: one } : { type: 'number', percent: true, value: one / 100 },
  ),
];

// Any run that includes the cell counts, whether it lies before, after or around it. In the first
// case the 1 is marked because 1, 2 and 3 follow each other; in the third, -1 breaks the row into
// two pairs, each long enough for 2. A threshold of 0 turns the rule off.
test.each([
  [['x', 1, 2, 3], 3, undefined, [false, true, true, true]],
  [['x', 1, 2, 'x'], 3, undefined, [false, false, false, false]],
  [[5, 6, -1, 7, 8], 2, 4, [true, true, false, true, true]],
  [[5, 6], 2, 0, [false, false]],
] as const)('%j with %d rises in a row of more than %s', (changes, numberValue, continuityChangeValue, warns) => {
  const warnInfo = { warnStandard: { selectValue: 'up', numberValue }, continuityChangeValue } as const;
  const grid = rowOf(...changes);
  expect(changes.map((_, col) => isContinuityChange(warnInfo, '', grid, { row: 0, col }))).toEqual(warns);
});

test('the period before warns whatever the cell itself holds', () => {
  const warnInfo = { lastChangeWarn: { selectValue: 'down', numberValue: 20 } } as const;
  // Column 2 is marked for the -25 to its left, which is below -20. Column 1 has only a text
  // before it.
  const grid = rowOf('x', -25, 3, 3);
  expect([1, 2, 3].map((col) => isLastChangeWarn(warnInfo, grid, { row: 0, col }))).toEqual([false, true, false]);
});

test.each([
  ['A1>A2,A3>0', true],
  ['A1>A2,A3<0;A2<A1', true],
  ['A2>A1', false],
  ['A1>=A2', false],
  ['A1>A2,', false],
  ['A1>A9', false],
  ['A4<A1', false],
])('%s is met: %s', (condition, isMet) => {
  // Built anew for each case, since a met condition writes into it. The number in A1 is the index
  // in this array, hence the empty row 0; the column is that of the cell asked about, whatever the
  // letter. '1,003' is read as 1003, and a text makes every comparison false.
  const grid: SheetGrid = [
    [],
    [{}, { value: '1,003' }],
    [{}, { value: 5 }],
    [{}, { value: 1 }],
    [{}, { value: 'text' }],
    [{}, {}],
  ];
  expect(isArticulationWarn(condition, grid, { row: 5, col: 1 })).toBe(isMet);
  expect(grid[5]?.[1]?.value).toBe(isMet ? '√' : undefined);
});

test('looking at a sheet marks its cells and changes none', () => {
  const cell: SheetCell = { articulationWarn: 'A1>0' };
  const grid: SheetGrid = [[], [{}, { value: 3 }], [{}, cell]];
  expect(warningsIn(grid).get(cell)?.text).toBe('√');
  expect(cell.value).toBeUndefined();
});
