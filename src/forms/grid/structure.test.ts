/*
 * Changes small sheets row by row and column by column, and checks what moves along: references in
 * formulas, merged cells, template row numbers and the ends of sums. In most grids from `sheet` a
 * cell's value is its first name, so it shows where the cell came from after it has moved. The
 * operations change the grid in place, and steps within a test build on those before.
 */
import { expect, test } from 'vitest';
import { renumberExprRows, sumsUntil } from './references';
import type { SheetCell, SheetGrid } from './sheet';
import { addColumn, addOwnRow, addRows, mergeCells, removeColumn, removeRows, unmergeCell } from './structure';

/** A sheet of so many rows and columns, whose cells hold their own names. */
const sheet = (rows: number, columns: number): SheetGrid =>
  Array.from({ length: rows + 1 }, (_, i) =>
    Array.from({ length: columns + 1 }, (_, j): SheetCell => {
      const letter = j ? String.fromCharCode(64 + j) : '';
      return { value: i && j ? `${letter}${i}` : i ? i : letter || null };
    }),
  );

/** The cells as they lie: spans behind a colon. */
const drawn = (grid: SheetGrid) =>
  grid
    .slice(1)
    .map((row) =>
      row
        .slice(1)
        .map(
          ({ value, colSpan = 1, rowSpan = 1 }) =>
            `${value ?? ''}${colSpan * rowSpan > 1 ? `:${colSpan}x${rowSpan}` : ''}`,
        )
        .join(' '),
    )
    .join('|');

const at = (i: number, j: number) => ({ i, j });

// Without a flag a row is inserted at that number, so B5 becomes B6 and B4 stays. With row 4
// deleted, B4 alone falls back to B3, but as the start of a sum it stays B4, which now names the
// former row 5.
test.each([
  ['B4+B5', 5, undefined, 'B4+B6'],
  ['B6+B61', 5, undefined, 'B7+B62'],
  ['SUM(B3:B9)-_B5', 5, undefined, 'SUM(B3:B10)-_B6'],
  ["'2'!B12+_'3'_!C9+'10'!A9", 5, undefined, "'2'!B12+_'3'_!C9+'10'!A9"],
  ['B9*${context.B9}', 5, undefined, 'B10*${context.B9}'],
  ['B4+B5', 4, 'remove', 'B3+B4'],
  ['SUM(B4:B9)', 4, 'remove', 'SUM(B4:B8)'],
  ['SUM(B4:B9)', 9, 'remove', 'SUM(B4:B8)'],
] as const)('%s with a change at row %d', (expr, rowIndex, flag, result) => {
  expect(renumberExprRows({ expr, rowIndex, flag })).toBe(result);
});

test('a new row looks like the one above it and holds nothing', () => {
  const grid = sheet(2, 1);
  grid[2]?.splice(1, 1, { value: 5, expr: 'A1', type: 'number', warnInfo: { up: 3 } });
  addRows(grid);
  expect(grid[3]).toMatchObject([
    { value: 3, readOnly: true },
    { value: null, expr: null, type: 'number', warnInfo: { up: 3 } },
  ]);
});

test('merged cells keep their shape whatever comes and goes around them', () => {
  const grid = sheet(4, 4);
  mergeCells(grid, { start: at(2, 2), end: at(3, 3) });
  expect(drawn(grid)).toBe('A1 B1 C1 D1|A2 B2:2x2 D2|A3 D3|A4 B4 C4 D4');

  // The merged cell reaches from row 2 to row 3 and from column B to C, so a row and a column put
  // inside it widen it to 3x3. Elsewhere new cells are empty, which `drawn` shows as nothing
  // between two blanks.
  addRows(grid, 1, 2);
  addColumn(grid, at(1, 2));
  expect(drawn(grid)).toBe('A1 B1  C1 D1|A2 B2:3x3 D2| |A3 D3|A4 B4  C4 D4');

  removeColumn(grid, at(1, 3));
  // The merged cell begins in the deleted row, so it has to move into the next one, with one row
  // less. A2 and D2 go; the empty cells of the row added before take their place.
  removeRows(grid, 2, 2);
  expect(drawn(grid)).toBe('A1 B1 C1 D1| B2:2x2 |A3 D3|A4 B4 C4 D4');

  unmergeCell(grid, at(2, 2));
  expect(drawn(grid)).toBe('A1 B1 C1 D1| B2  |A3   D3|A4 B4 C4 D4');
});

test('rows of the customer’s own can be told from those of the template', () => {
  const grid = sheet(3, 1);
  addOwnRow(grid, 1);
  // The numbers are given before the first insertion, hence 2 and 3 stay with their rows as these
  // move down. The second call finds numbers and must not give them anew.
  expect(grid.map(([number]) => number?.templateRow)).toEqual([undefined, 1, undefined, 2, 3]);
  expect(grid[2]?.[1]).toMatchObject({ surplus: 'true' });
  addOwnRow(grid, 2);
  expect(grid.map(([number]) => number?.templateRow)).toEqual([undefined, 1, undefined, undefined, 2, 3]);
});

test('a row added below the last one of a sum is told, and none that a sum takes in', () => {
  // The formula is also the name of its row, so the result tells which one matched. A range on
  // another sheet and a plain B1+B2 don't count as sums that end at row 2.
  const sum = (expr: string): SheetGrid[number] => [{}, { value: expr }, { expr }];
  const grid: SheetGrid = [[], [], [], sum('SUM(B1:B2)'), sum("SUM('2'!B1:B2)"), sum('B1+B2')];
  expect([1, 2, 3].map((row) => sumsUntil(grid, row))).toEqual([[], ['SUM(B1:B2)'], []]);
});
