/*
 * Checks that a text typed, copied or pasted arrives in a cell as the value or formula it stands
 * for, and reads correctly afterwards. Single cells go through `typeInto` and are read back with
 * `shownText` and `editedText`. Whole blocks go through the clipboard functions, with `paste` as
 * the short way from a text to the grid. The grids are changed in place, so each test builds its
 * own.
 */
import { expect, test } from 'vitest';
import { copiedCells, copiedFormulas, copiedText, movedCells, pasteInto } from './clipboard';
import type { Place, SheetCell, SheetGrid } from './sheet';
import { editedText, shownText, typeInto } from './typing';

const at = (i: number, j: number) => ({ i, j });
/**
 * Selects just the start cell, so the size of the pasted text alone decides how far the block
 * reaches.
 */
const paste = (grid: SheetGrid, start: Place, text: string, mayGrow = true) =>
  pasteInto({ grid, selected: { start, end: start }, rows: copiedCells(text), mayGrow });

const NUMBER: SheetCell = { type: 'number' };
const PERCENT: SheetCell = { type: 'number', percent: true };

test.each<[typed: string, cell: SheetCell, value: unknown, shown: string]>([
  ['1,234.5', NUMBER, 1234.5, '1,234.50'],
  ['12.34', PERCENT, 0.1234, '12.34%'],
  ['12.34%', PERCENT, 0.1234, '12.34%'],
  ['(1,234.50)', NUMBER, -1234.5, '-1,234.50'],
  [' ¥ 12.00 ', NUMBER, 12, '12.00'],
  [' -   ', NUMBER, null, ''],
  ['about 5', NUMBER, 'about 5', 'about 5'],
  ['12', {}, 12, '12'],
  ['007', {}, '007', '007'],
  [' ', { value: 5, expr: 'A1' }, null, ''],
])('"%s" typed into %o', (typed, before, value, shown) => {
  // A copy, because `typeInto` changes the cell it is given and the starting cell is needed again
  // below.
  const cell = { ...before };
  typeInto(cell, typed);
  expect(cell.value).toBe(value);
  expect(cell.expr).toBeUndefined();
  expect(shownText(cell)).toBe(shown);
  // Opening a cell and leaving it unchanged must not alter it: 0.1234 is offered as "12.34%",
  // which gives 0.1234 again, not 12.34.
  const again = { ...before };
  typeInto(again, editedText(cell));
  expect(again.value).toBe(value);
});

test('a copied percentage is the same in another cell for percentages', () => {
  const grid: SheetGrid = [[], [{ value: 1 }, { ...PERCENT, value: '0.9351' }, { ...PERCENT }]];
  paste(grid, at(1, 2), copiedText(grid, { start: { i: 1, j: 1 }, end: { i: 1, j: 1 } }));
  expect(grid[1]?.[2]?.value).toBe(0.9351);
});

test('texts of several lines stay in their cells on the clipboard, and quotation marks where they are', () => {
  const cells = [
    ['本期\n"净额"', '"甲"'],
    ['"乙" 与丙', ''],
  ];
  const grid: SheetGrid = [[], ...cells.map((row) => [{}, ...row.map((value) => ({ value }))])];
  const text = copiedText(grid, { start: { i: 1, j: 1 }, end: { i: 2, j: 2 } });
  // Only the text with a line break is wrapped in quotation marks and has its own ones doubled.
  expect(text).toBe('"本期\n""净额"""\t"甲"\n"乙" 与丙\t');

  const copy: SheetGrid = [[{}]];
  // Windows line ends and a final one, neither of which may leave traces in the cells or add a
  // row.
  paste(copy, at(1, 1), `${text.replaceAll('\n', '\r\n')}\r\n`);
  expect(copy.slice(1).map((row) => row.slice(1).map(({ value }) => value ?? ''))).toEqual(cells);
});

test('formulas begin with "=", and take cells in small letters', () => {
  const cell: SheetCell = { value: 5 };
  typeInto(cell, '= a1 + log10(b2)');
  expect(cell).toEqual({ value: null, expr: 'A1 + log10(B2)' });
  expect(editedText(cell)).toBe('=A1 + log10(B2)');
});

test('a pasted block lets the sheet grow and leaves locked cells alone', () => {
  const grid: SheetGrid = [
    [{}, { value: 'A' }],
    [{ value: 1 }, { value: 'locked', readOnly: true }],
  ];
  paste(grid, at(1, 1), '1\t2\r\n3\t=B1*2\r\n');
  // The range reaches beyond the grid and is cut at its edge. The new column has got the heading
  // B, and the formula's cell is empty as it has no value yet.
  expect(copiedText(grid, { start: { i: 0, j: 0 }, end: { i: 9, j: 9 } })).toBe('\tA\tB\n1\tlocked\t2\n2\t3\t');
  expect(grid[2]?.[2]?.expr).toBe('B1*2');
});

test('a sheet that may not grow tells what found no place', () => {
  const grid: SheetGrid = [
    [{}, { value: 'A' }],
    [{ value: 1 }, { value: 1, readOnly: true }],
    [{ value: 2 }, {}],
  ];
  // The 5 meets the locked cell; 6 and 8 fall outside. The empty text beside 7 falls outside too,
  // but isn't counted.
  expect(paste(grid, at(1, 1), '5\t6\n7\t\n8', false)).toEqual({ locked: 1, beyond: 2 });
  expect(grid.length).toBe(3);
  expect(grid[2]?.[1]?.value).toBe(7);
});

test('copied formulas name the cells beside their new place, and one value fills a whole selection', () => {
  const grid: SheetGrid = [[], [{}, { expr: "A2+'2'!A1" }, {}, {}], [{}, {}, {}, {}]];
  const copied = copiedFormulas(grid, { start: at(1, 1), end: at(1, 1) }, false);
  const selected = { start: at(1, 2), end: at(2, 3) };
  pasteInto({ grid, selected, rows: movedCells(copied, selected.start) });
  // The formula moves from A1 to B1:C2. At C2, two columns and one row further, A2 becomes C3, and
  // the reference to the other sheet shifts likewise.
  expect(grid.slice(1).map((row) => row.slice(2).map(({ expr }) => expr))).toEqual([
    ["B2+'2'!B1", "C2+'2'!C1"],
    ["B3+'2'!B2", "C3+'2'!C2"],
  ]);
});
