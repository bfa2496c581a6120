/*
 * Checks that a text in a number cell marks that cell and the formulas that read it, directly or
 * through others: A1 to A4, but not A5.
 */
import { expect, test } from 'vitest';
import { wrongCells } from './SheetTable';
import type { SheetGrid } from './sheet';
import { calculateExprCells } from './sheetCalc';

test('a total that lacks something is marked like what it lacks', () => {
  const cells = [
    { type: 'number' as const, value: 'x' },
    { expr: 'SUM(A1:A1)' },
    { expr: 'A2+5' },
    { expr: 'A3*2' },
    { expr: '5' },
  ];
  // The rows hold the very objects of `cells`, by which the marks are looked up below.
  const grid: SheetGrid = [[], ...cells.map((cell) => [{}, cell])];
  calculateExprCells({ grid });
  const marks = wrongCells(grid);
  expect(cells.map((cell) => marks.has(cell))).toEqual([true, true, true, true, false]);
});
