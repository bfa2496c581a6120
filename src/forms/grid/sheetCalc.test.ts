/*
 * Checks formulas from single values up to whole grids: how one is computed, in which order many
 * are, what becomes of circles, and how placeholders and labelled values get into a grid. `gridOf`
 * builds the sheets and `valuesOf` reads the results back without headers. Calculation writes into
 * the grid, so each test builds its own.
 */
import { expect, test } from 'vitest';
import type { SheetCell, SheetGrid } from './sheet';
import { calcExprValue, calculateExprCells, circlesIn, exprSort, parseSpecificFormula } from './sheetCalc';
import { fromValuesToGridCellValue } from './webSheetUtil';

/** Rows of cells behind their headers; a text with "=" is a formula. */
function gridOf(...rows: (string | number | null)[][]): SheetGrid {
  const cellOf = (one: string | number | null): SheetCell =>
    typeof one === 'string' && one.startsWith('=') ? { expr: one.slice(1) } : { value: one };
  return [[{}, { value: 'A' }, { value: 'B' }], ...rows.map((row, at) => [{ value: at + 1 }, ...row.map(cellOf)])];
}

const valuesOf = (grid: SheetGrid) => grid.slice(1).map((row) => row.slice(1).map(({ value }) => value));

// Powers group from the right and bind tighter than the sign: -(2^2) + 2^(3^2) is -4 + 512.
// SUM(A1:C3) is 5 + 0 + 3, from column A alone. 0 / 0 gives 0 because `compute` turns NaN into it,
// while what can't be computed gives undefined. The last two names exist on every plain object and
// must not be found there.
test.each([
  ['1 + 2 * 3 - 4 / 2', 5],
  ['-2^2 + 2^3^2', 508],
  ['2 * -(3 - 5)', 4],
  ['5--3', 8],
  ['1.5e3 + .5', 1500.5],
  ['0.1 + 0.2 - 0.3', 0],
  ['1234567.89 - 1234567', 0.89],
  ['mean(0.1, 0.2, 0.3) + 1.1^2', 1.41],
  ['max(A1, B1, 2) + round(1.005, 2)', 8.01],
  ['MAX(A1, B1, 2) + ROUND(1.005, 2)', 8.01],
  ['A1 + A10', 15],
  ['2 * SUM(A1:A3)', 16],
  ['SUM(A1:C3)', 8],
  ['sum(A1:A3)', 8],
  ['C1 + C2', 1234.5 + 12],
  ['0 / 0', 0],
  ['1 / 0', Number.POSITIVE_INFINITY],
  ['Sum(A1:A3)', undefined],
  ['SUM(A3:A1)', undefined],
  ['SUM(A1:A999999999)', undefined],
  ['D1 + 1', undefined],
  ['A1 +', undefined],
  ['A99', undefined],
  ['toString', undefined],
  ['constructor(1)', undefined],
])('%s is %s', (newExpr, value) => {
  // Six empty rows after the first three put the 10 into A10, so that A1 + A10 fails if A10 is
  // read as A1.
  const filler = Array.from({ length: 6 }, () => [null]);
  const grid = gridOf([5, 7, '1,234.5', 'text'], [null, 1, '12'], [3], ...filler, [10]);
  expect(calcExprValue({ grid, newExpr })).toBe(value);
});

test('each formula comes after those that it reads, wherever they stand', () => {
  // The keys go in with the readers first, so keeping that order would fail. D1 holds no formula
  // here and isn't waited for.
  expect(exprSort({ cellsExpr2: { A1: 'B1 + 1', B1: 'C1 + 1', C1: 'D1 * 2' } }).arr).toEqual(['C1', 'B1', 'A1']);

  // Formulas read a cell also before a comma or a blank, and A1 is no part of A12.
  const grid = gridOf(['=B1 + 1', '=max(B2,1) + 1'], ['=SUM(B1:B2)', '=5 * 2'], ['text', '=A12']);
  // B2 is 10, so B1 is 11, A1 is 12 and A2 is 11 + 10. B3 names a row that the grid lacks and gets
  // nothing; read as A1 it would be 12.
  calculateExprCells({ grid });
  expect(valuesOf(grid)).toEqual([
    [12, 11],
    [21, 10],
    ['text', undefined],
  ]);
  expect(grid[1]?.[1]?.expr).toBe('B1 + 1');
});

test('formulas in a circle are told apart from those around them', () => {
  // A2 is read by a circle and B3 reads one, yet neither belongs to it. B3 is 0 + 4, as A1 without
  // a value counts as 0.
  const grid = gridOf(['=B1 + A2', '=A1'], ['=B2 * 2', 4], ['=A3', '=A1 + B2']);
  calculateExprCells({ grid });
  expect(valuesOf(grid)).toEqual([
    [undefined, undefined],
    [8, 4],
    [undefined, 4],
  ]);
  expect(circlesIn(grid)).toEqual([['A1', 'B1'], ['A3']]);
});

test('long columns are computed at once, and endless formulas end', () => {
  // Each formula adds 1 to the row above, a chain of 3000 that no step may follow by deep
  // recursion.
  const grid = gridOf([1], ...Array.from({ length: 3000 }, (_, at) => [`=A${at + 1} + 1`]));
  calculateExprCells({ grid });
  expect(grid.at(-1)?.[1]?.value).toBe(3001);
  expect(calcExprValue({ grid, newExpr: 'SUM(A1:A3001)' })).toBe((3001 * 3002) / 2);
  expect(calcExprValue({ grid, newExpr: '('.repeat(100_000) })).toBeUndefined();
});

test('placeholders take their values from the record of the report', () => {
  const grid = gridOf(['=A2 * ${context.rate} + ${context.base}'], [10]);
  parseSpecificFormula({ grid, context: { rate: 0.5, base: 3 } });
  expect(grid[1]?.[1]?.expr).toBe('A2 * 0.5 + 3');
});

test('labels address a grid without headers', () => {
  const grid: SheetGrid = [[{}], [{}, { value: 7 }]];
  // `toEqual` takes an undefined property for a missing one, so B2 may keep the key `value` but
  // not a null in it. Labels outside the grid must not make it grow.
  fromValuesToGridCellValue({ values: { A1: 5, $B$2: null, AA1: 1, nowhere: 1 }, grid });
  expect(grid).toEqual([[{ value: 5 }], [{}, {}]]);
});
