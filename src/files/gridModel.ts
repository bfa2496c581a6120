/** Turns workbooks into the grids of the system's sheet editor: rows of cells behind a row of column letters. */

import { withoutNoise } from '@/core/money';
import type { Cell, Workbook, Worksheet } from './workbook';
import { sizeOf, textOf } from './workbook';

export interface GridCell {
  /**
   * Null in an empty cell. Days and other texts come as strings, numbers stay numbers.
   */
  value?: string | number | null;
  /** The formula, without the leading "=". */
  expr?: string;
  type?: 'number';
  readOnly?: boolean;
  columnWidth?: number;
  textAlign?: 'left' | 'center' | 'right';
  fontWeight?: string;
  backgroundColor?: string;
  colSpan?: number;
  rowSpan?: number;
}

export interface GridSheet {
  title: string;
  sheetData: GridCell[][];
}

/**
 * Each sheet gives one header row and then at most `mostRows` rows; without that limit all rows up
 * to the size that `sizeOf` finds are turned.
 */
export const workbookToGridModel = (workbook: Workbook, mostRows = Number.POSITIVE_INFINITY): GridSheet[] =>
  workbook.worksheets.map((sheet) => {
    const { rows, columns } = sizeOf(sheet);
    return {
      title: sheet.name,
      sheetData: [headerOf(sheet, columns), ...rowsOf(sheet, Math.min(rows, mostRows), columns)],
    };
  });

const PIXELS_OF_A_CHARACTER = 8;

const headerOf = (sheet: Worksheet, columns: number): GridCell[] => [
  { value: null, readOnly: true, columnWidth: 30, textAlign: 'center' },
  ...range(columns).map((number): GridCell => {
    const column = sheet.getColumn(number);
    // A column without a width of its own counts as 12 characters wide, so it gets 12 × 8 = 96
    // pixels.
    const columnWidth = Math.round((column.width ?? 12) * PIXELS_OF_A_CHARACTER);
    return { value: column.letter, readOnly: true, columnWidth, textAlign: 'center' };
  }),
];

const rowsOf = (sheet: Worksheet, count: number, columns: number): GridCell[][] =>
  range(count).map((row) => [
    { value: row, readOnly: true, textAlign: 'center' },
    // Only the first cell of merged ones stands in the grid.
    ...range(columns)
      .map((column) => sheet.getCell(row, column))
      .filter((cell) => cell.master === cell)
      .map((cell) => gridCellOf(sheet, cell)),
  ]);

/**
 * Counts from 1, as the rows and columns of a worksheet do: `range(3)` is 1, 2, 3.
 */
const range = (count: number) => Array.from({ length: count }, (_, index) => index + 1);

function gridCellOf(sheet: Worksheet, cell: Cell): GridCell {
  // A formula's value is an object, so its result is taken: `{ formula: '1+1', result: 2 }`
  // becomes the number 2, with "1+1" in `expr`. Dates are objects too but have no result; they end
  // up as the text that `textOf` makes of them.
  const value = typeof cell.value === 'object' ? cell.result : cell.value;
  const { horizontal } = cell.alignment ?? {};
  // Only a pattern fill with an explicit ARGB colour counts. The alpha digits in front are dropped
  // below: "FFFFFF00" becomes "#FFFF00".
  const fill = cell.fill?.type === 'pattern' ? cell.fill.fgColor?.argb : undefined;
  return {
    value: typeof value === 'number' ? withoutNoise(value) : textOf(cell) || null,
    ...(typeof value === 'number' && { type: 'number' }),
    ...(cell.formula && { expr: cell.formula }),
    ...((horizontal === 'left' || horizontal === 'center' || horizontal === 'right') && { textAlign: horizontal }),
    ...(cell.font?.bold && { fontWeight: 'bold' }),
    ...(fill && { backgroundColor: `#${fill.slice(-6)}` }),
    ...(cell.isMerged && spanOf(sheet, cell)),
  };
}

/**
 * Walks right along the top row and down the first column for as long as the cells share this
 * master, which is enough because merged areas are rectangles. For A1:C1 `colSpan` grows from 1 to
 * 3 and `rowSpan` stays 1, so it is left out. The limits keep the walk within the sheet.
 */
function spanOf(sheet: Worksheet, master: Cell): Pick<GridCell, 'colSpan' | 'rowSpan'> {
  const [row, column] = [Number(master.row), Number(master.col)];
  const isCovered = (r: number, c: number) => sheet.getCell(r, c).master === master;
  let [rowSpan, colSpan] = [1, 1];
  while (column + colSpan <= sheet.columnCount && isCovered(row, column + colSpan)) colSpan++;
  while (row + rowSpan <= sheet.rowCount && isCovered(row + rowSpan, column)) rowSpan++;
  return { ...(colSpan > 1 && { colSpan }), ...(rowSpan > 1 && { rowSpan }) };
}
