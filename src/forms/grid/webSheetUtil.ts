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
    const { row, column } = placeOf(label);
    const cell = grid[row]?.[column];
    if (!cell) continue;
    if (value === null || value === undefined) delete cell.value;
    else cell.value = value as string | number;
  }
}

/** A1 is row 0 and column 0, AA1 is column 26. */
export function placeOf(label: string): { row: number; column: number } {
  const [, letters = '', row] = label.match(/^\$?([A-Z]+)\$?(\d+)$/) ?? [];
  const column = [...letters].reduce((number, letter) => number * 26 + letter.charCodeAt(0) - 64, 0) - 1;
  return { row: Number(row) - 1, column };
}

export const webSheetUtil = { fromValuesToGridCellValue };
