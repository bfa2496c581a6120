/** Rows and columns that come and go, and cells that are merged. All operations change the grid that they are given. */
import { omit } from 'lodash-es';
import { columnAt, columnsOf, layoutOf, placeFor, placesIn, rectangleOf, rowsOf } from './layout';
import { freshExprsWhenInsertRow } from './references';
import type { Place, Selection, SheetCell, SheetGrid } from './sheet';
import { getColumnCharacter } from './sheetCalc';

/** Inserts rows that look like the one above them. */
export function addRows(grid: SheetGrid, count = 1, after = grid.length - 1): void {
  const above = Math.min(after, grid.length - 1);
  for (let added = 0; added < count; added++) {
    const row = new Set(layoutOf(grid)[above]);
    const cells: SheetCell[] = [];
    for (const { i, j } of row) {
      const cell = grid[i]?.[j] ?? {};
      // The first row doesn't look like the letters above it.
      const look = above ? omit(cell, 'rowSpan', 'templateRow') : {};
      // A cell that is merged beyond the new row covers it as well.
      if (i + rowsOf(cell) - 1 > above) cell.rowSpan = rowsOf(cell) + 1;
      else if (j) cells.push({ ...look, value: null, expr: null, readOnly: false, columnWidth: 200 });
      else cells.push({ ...look, value: grid.length, expr: null, readOnly: true, columnWidth: 30 });
    }
    grid.splice(above + 1, 0, cells);
    freshExprsWhenInsertRow({ grid, rowIndex: above + 1 });
  }
  generateSerialNumber(grid);
}

export function removeRows(grid: SheetGrid, first: number, last: number): void {
  for (let count = first; count <= last; count++) {
    const layout = layoutOf(grid);
    for (const place of new Set(layout[first])) {
      const cell = grid[place.i]?.[place.j];
      if (!cell || rowsOf(cell) === 1) continue;
      cell.rowSpan = rowsOf(cell) - 1;
      // A merged cell that begins here goes on below.
      if (place.i === first) grid[first + 1]?.splice(placeFor(layout, first + 1, columnAt(layout, place)), 0, cell);
    }
    grid.splice(first, 1);
    freshExprsWhenInsertRow({ grid, rowIndex: first, flag: 'remove' });
  }
  generateSerialNumber(grid);
}

/** Inserts a column to the right of a cell, or behind all others. Formulas stay as they are. */
export function addColumn(grid: SheetGrid, after?: Place): void {
  const layout = layoutOf(grid);
  const column = after ? columnAt(layout, after) + columnsOf(cellAt(grid, after) ?? {}) : (grid[0]?.length ?? 0);
  for (const [i, row] of grid.entries()) {
    const [before, behind] = [layout[i]?.[column - 1], layout[i]?.[column]];
    if (before && before === behind) {
      const cell = cellAt(grid, before);
      if (cell && before.i === i) cell.colSpan = columnsOf(cell) + 1;
    } else
      row.splice(placeFor(layout, i, column), 0, { value: null, readOnly: !i, columnWidth: 200, ...(!i && HEADER) });
  }
  generateSerialNumber(grid);
}

const HEADER: SheetCell = { textAlign: 'center' };

export function removeColumn(grid: SheetGrid, place: Place): void {
  const layout = layoutOf(grid);
  const column = columnAt(layout, place);
  for (const [i, row] of grid.entries()) {
    const covering = layout[i]?.[column];
    const cell = covering && cellAt(grid, covering);
    if (!cell || covering.i !== i) continue;
    if (columnsOf(cell) > 1) cell.colSpan = columnsOf(cell) - 1;
    else row.splice(covering.j, 1);
  }
  generateSerialNumber(grid);
}

/** The first cell takes the room of all; the others go, with what they hold. */
export function mergeCells(grid: SheetGrid, { start, end }: Selection): void {
  const layout = layoutOf(grid);
  const area = rectangleOf(grid, layout, start, end);
  const [first, ...others] = placesIn(layout, area);
  const cell = first && cellAt(grid, first);
  if (!cell) return;
  cell.colSpan = area.right - area.left + 1;
  cell.rowSpan = area.bottom - area.top + 1;
  for (const { i, j } of others.reverse()) grid[i]?.splice(j, 1);
}

export function unmergeCell(grid: SheetGrid, place: Place): void {
  const cell = cellAt(grid, place);
  if (!cell) return;
  const layout = layoutOf(grid);
  const [rows, columns] = [rowsOf(cell), columnsOf(cell)];
  delete cell.colSpan;
  delete cell.rowSpan;
  const copies = (count: number) => Array.from({ length: count }, () => ({ ...cell, value: null }));
  grid[place.i]?.splice(place.j + 1, 0, ...copies(columns - 1));
  for (let i = place.i + 1; i < place.i + rows; i++) {
    grid[i]?.splice(placeFor(layout, i, columnAt(layout, place)), 0, ...copies(columns));
  }
}

export const cellAt = (grid: SheetGrid, { i, j }: Place): SheetCell | undefined => grid[i]?.[j];

/** Letters above the columns, numbers before the rows. */
export function generateSerialNumber(grid: SheetGrid): void {
  for (const [j, cell] of (grid[0] ?? []).entries()) if (j) cell.value = getColumnCharacter(j);
  for (const [i, [cell]] of grid.entries()) if (i && cell) cell.value = i;
}

// ---------------------------------------------------------------- a customer's sheet

/** Each row remembers where it stands in the template, which others read it by, before rows come and go. */
function rememberTemplateRows(grid: SheetGrid): void {
  if (grid.some(([number]) => number?.templateRow)) return;
  for (const [i, [number]] of grid.entries()) if (i && number) number.templateRow = i;
}

/** A row of the customer's own, which can be deleted again. */
export function addOwnRow(grid: SheetGrid, after = grid.length - 1): void {
  rememberTemplateRows(grid);
  addRows(grid, 1, after);
  for (const cell of grid[after + 1] ?? []) cell.surplus = 'true';
}

export function removeOwnRows(grid: SheetGrid, first: number, last: number): void {
  rememberTemplateRows(grid);
  removeRows(grid, first, last);
}

export const isOwnRow = (row: readonly SheetCell[]): boolean => row.some(({ surplus }) => surplus === 'true');
