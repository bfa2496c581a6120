import type { SheetGrid } from './sheet';

/**
 * Writes values into the cells that spreadsheet labels address, in grids without a header row and column: A1 is the
 * first cell. No value empties its cell; a label outside the grid is passed over.
 */
export function fromValuesToGridCellValue({
  values,
  grid,
}: {
  values: Record<string, unknown>;
  grid: SheetGrid;
}): void {
  for (const [label, value] of Object.entries(values)) {
    const [, letters = '', row] = label.match(/^\$?([A-Z]+)\$?(\d+)$/) ?? [];
    const cell = grid[Number(row) - 1]?.[columnOf(letters)];
    if (!cell) continue;
    if (value === null || value === undefined) delete cell.value;
    else cell.value = value as string | number;
  }
}

/** A is column 0, Z is 25, AA is 26. */
const columnOf = (letters: string): number =>
  [...letters].reduce((number, letter) => number * 26 + letter.charCodeAt(0) - 64, 0) - 1;

export const webSheetUtil = { fromValuesToGridCellValue };
