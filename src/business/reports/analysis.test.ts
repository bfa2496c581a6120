/*
 * Checks how formulas of an analysis sheet get their values from their own sheet, from other
 * sheets and from the report before. Small one-column grids stand in for reports, and each
 * computation writes into the grid that it is given, so the tests read the results from there.
 */
import { expect, test, vi } from 'vitest';
import type { SheetCell, SheetGrid } from '@/forms/grid/sheet';
import { analysis_main } from './analysis';
import { inTemplateRows, type SheetPane } from './panes';

/** Sheets of one column; a text with "=" is a formula. */
const gridOf = (...cells: (string | number | null)[]): SheetGrid => [
  [{}, { value: 'A' }],
  ...cells.map((one, at): SheetCell[] => [
    { value: at + 1 },
    typeof one === 'string' && one.startsWith('=') ? { expr: one.slice(1) } : { value: one },
  ]),
];
/**
 * Formulas count sheets from 1: '1' is the first grid here, although its key is 0.
 */
const panesOf = (...grids: SheetGrid[]): SheetPane[] =>
  grids.map((sheetData, at) => ({ key: `${at}`, content: { sheetData } }));
const valuesOf = (grid: SheetGrid) => grid.slice(1).map((row) => row[1]?.value);

const statement = gridOf(100, 'text', null);
/**
 * The expected values below stand in this order. A text is taken over alone but gives no value in
 * a sum, and an empty cell reads as 0.
 */
const FORMULAS = ["='1'!A1 * 2", "='1'!A2", "='1'!A2 + 1", "='1'!A3", '=_A1 + _A12', "=_'1'_!A1 + 1", '=A1 + 1'];

test('an analysis reads the other sheets and the report before', () => {
  const grid = gridOf(...FORMULAS);
  analysis_main({ grid, panes: panesOf(statement, grid) });
  expect(valuesOf(grid)).toEqual([200, 'text', undefined, 0, null, null, 201]);
  expect(grid.slice(1).map((row) => `=${row[1]?.expr}`)).toEqual(FORMULAS);

  // Ten empty rows put the 7 into row 12, so _A1 + _A12 is 5 + 7 = 12; the earlier first sheet
  // gives 40 + 1 = 41.
  const before = gridOf(5, ...Array(10).fill(null), 7);
  analysis_main({ grid, panes: panesOf(statement, grid), _grid: before, _panes: panesOf(gridOf(40), before) });
  expect(valuesOf(grid)).toEqual([200, 'text', undefined, 0, 12, 41, 201]);
});

// The statement has three rows and one column, and there are two sheets: each reference misses in
// another direction.
test.each([["'1'!A40"], ["'1'!C1"], ["'3'!A1"]])('%s lies beyond the sheets and stops the computation', (expr) => {
  // The reference is logged before the error is thrown, which would clutter the test output.
  vi.spyOn(console, 'error').mockImplementation(() => undefined);
  const grid = gridOf(`=${expr} + 1`);
  expect(() => analysis_main({ grid, panes: panesOf(statement, grid) })).toThrow(/越界/);
});

test('rows that were added to a customer’s sheet move nothing that is read by its place', () => {
  const [header = [], first = [], second = []] = gridOf(1, 2);
  const moved: SheetGrid = [
    header,
    [{ value: 1, templateRow: 1 }, ...first.slice(1)],
    [{ value: 2 }, { value: 'added' }],
    [{ value: 3, templateRow: 3 }, ...second.slice(1)],
  ];
  // The row without templateRow drops out and template row 2 stays as a gap, so the 2 keeps its
  // place in row 3.
  expect(valuesOf(inTemplateRows(moved))).toEqual([1, undefined, 2]);
});
