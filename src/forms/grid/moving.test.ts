/*
 * Walks one small shared grid by key and by Tab, and compares the text of the cell reached or its
 * place. The tests only read the grid, so they don't depend on their order.
 */
import { expect, test } from 'vitest';
import { layoutOf } from './layout';
import { nextToFill, placeAfter, WAYS } from './moving';
import type { SheetCell, SheetGrid } from './sheet';

/** Two cells of the second row are merged; "-" can't be filled in, "" is empty. */
const texts = [
  ['a', 'b', 'c'],
  ['merged', '-'],
  ['', 'e', ''],
  ['', '', 'f'],
];
const grid: SheetGrid = [
  [{}, {}, {}, {}],
  ...texts.map((row): SheetCell[] => [{}, ...row.map((value) => ({ value, readOnly: value === '-' }))]),
];
// From here on place 2 of this row lies in column 3, so ArrowDown from place 3 of row 1 has to end
// at "-".
Object.assign(grid[2]?.[1] ?? {}, { colSpan: 2 });

const textAt = ({ i, j }: { i: number; j: number }) => grid[i]?.[j]?.value;

test.each([
  ['ArrowRight', 2, 1, '-'],
  ['ArrowDown', 1, 2, 'merged'],
  ['ArrowDown', 1, 3, '-'],
  ['ArrowUp', 3, 2, 'merged'],
  ['ArrowUp', 1, 1, 'a'],
  ['End', 2, 1, '-'],
  ['Ctrl+ArrowDown', 1, 1, 'merged'],
  ['Ctrl+ArrowDown', 2, 2, 'f'],
  ['Ctrl+End', 1, 1, 'f'],
  ['Ctrl+Home', 4, 2, 'a'],
])('%s from row %d, place %d leads to "%s"', (key, i, j, text) => {
  expect(textAt(placeAfter(grid, layoutOf(grid), { i, j }, WAYS.get(key) ?? {}))).toBe(text);
});

test('Tab leads through the cells to fill in, row by row, and out of the sheet', () => {
  // The read-only "-" at place 2 is passed over, here and on the way back.
  expect(nextToFill(grid, { i: 2, j: 1 }, 1)).toEqual({ i: 3, j: 1 });
  expect(nextToFill(grid, { i: 3, j: 1 }, -1)).toEqual({ i: 2, j: 1 });
  expect(nextToFill(grid, { i: 4, j: 3 }, 1)).toBeUndefined();
});
