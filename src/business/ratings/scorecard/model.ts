/** The worksheet behind a scorecard: as it is stored, as it is drawn, and as a workbook. */
import type { CSSProperties } from 'react';
import { withoutNoise } from '@/core/money';
import {
  type Cell,
  type CellValue,
  newWorkbook,
  sheetName,
  sizeOf,
  textOf,
  type Workbook,
  type Worksheet,
} from '@/files/workbook';
import { placeOf } from '@/forms/grid/webSheetUtil';

type Plain = string | number | boolean | null;
type StoredValue = Plain | { formula: string; result?: Plain } | { richText: readonly { text: string }[] };

/** As workbooks know it: fonts, fill, borders, alignment. */
interface StoredStyle {
  font?: { bold?: boolean; italic?: boolean; size?: number; color?: { argb?: string } };
  alignment?: { horizontal?: string; vertical?: string };
  fill?: { type?: string; fgColor?: { argb?: string } };
  [more: string]: unknown;
}

export interface SheetModel {
  sheet: {
    name: string;
    rows: readonly {
      height?: number;
      cells?: readonly { address: string; value?: StoredValue; style?: StoredStyle }[];
    }[];
    /** "A1:C1" */
    merges?: readonly string[];
    /**
     * Columns count from 1, and both ends belong to the range. The width is in characters.
     */
    cols?: readonly { min: number; max: number; width?: number }[];
  };
}

export interface ScoreCell {
  address: string;
  value?: unknown;
  /** What computes the value, without the leading "=". */
  formula?: string;
  style?: CSSProperties;
  colspan?: number;
  rowspan?: number;
  /** Covered by a merged cell, so not drawn. */
  willRemove?: true;
}

/**
 * `grid[row][column]` counts from 0 and has a cell at each place, covered ones included, so that a
 * cell can be found by its address alone.
 */
export interface ScoreGrid {
  columns: { wpx: number }[];
  rows: { hpx?: number }[];
  grid: ScoreCell[][];
}

/** The first sheet of a workbook. */
export function modelOf(workbook: Workbook): SheetModel | undefined {
  const sheet = workbook.worksheets[0];
  if (!sheet) return undefined;
  const { rows, columns } = sizeOf(sheet);
  const merges = (sheet.model as { merges?: string[] }).merges ?? [];
  return {
    sheet: {
      name: sheet.name,
      rows: counted(rows).map((row) => ({
        height: sheet.getRow(row).height,
        cells: counted(columns).map((column) => storedCell(sheet, row, column)),
      })),
      merges,
      cols: counted(columns).map((column) => ({ min: column, max: column, width: sheet.getColumn(column).width })),
    },
  };
}

/**
 * Counts from 1, as workbooks do: 3 gives 1, 2, 3. Callers that need places from 0 use the index
 * instead.
 */
const counted = (count: number) => Array.from({ length: count }, (_, at) => at + 1);

function storedCell(sheet: Worksheet, row: number, column: number) {
  const cell = sheet.getCell(row, column);
  // What is neither a number nor a boolean is stored as the text of the cell, and an empty text as
  // null.
  const plain = (value: unknown): Plain =>
    typeof value === 'number' ? withoutNoise(value) : typeof value === 'boolean' ? value : textOf(cell) || null;
  // A cell covered by a merge is its own master no longer; it is stored as null so that the value
  // isn't repeated.
  const value: StoredValue =
    cell.master !== cell
      ? null
      : cell.formula
        ? { formula: cell.formula, result: plain(cell.result) }
        : plain(cell.value);
  // The style is cloned, so the stored model shares no object with the workbook.
  return { address: cell.address, value, style: structuredClone(cell.style) as StoredStyle };
}

/** The other way round than `placeOf`. */
export function addressOf(row: number, column: number): string {
  let letters = '';
  // Builds the letters from the last to the first. No letter stands for zero, hence the minus one.
  // Column 27 starts with 28, which gives "B" and leaves 1, which gives "A": "AB".
  for (let rest = column + 1; rest > 0; rest = Math.floor((rest - 1) / 26)) {
    letters = String.fromCharCode(65 + ((rest - 1) % 26)) + letters;
  }
  return `${letters}${row + 1}`;
}

/**
 * The default width of 12 characters becomes 96 pixels.
 */
const PIXELS_OF_A_CHARACTER = 8;
/**
 * A height of 15 points becomes 20 pixels.
 */
const PIXELS_OF_A_POINT = 4 / 3;

/**
 * Fills a complete rectangle, with empty cells where nothing is stored, and then lays the merges
 * over it.
 */
export function gridOf({ sheet: { rows, merges = [], cols = [] } }: SheetModel): ScoreGrid {
  // If an address is stored twice, the later cell counts.
  const cells = new Map(rows.flatMap((row) => row.cells ?? []).map((cell) => [cell.address, cell]));
  const places = [...cells.keys()].map(placeOf);
  // A cell's place is read from its address, so cells may lie beyond the listed rows.
  const height = Math.max(rows.length, ...places.map(({ row }) => row + 1));
  const width = Math.max(1, ...places.map(({ column }) => column + 1));
  // Takes a column counted from 1, like `min` and `max`; the first range that holds it decides.
  const widthOf = (column: number) => cols.find(({ min, max }) => min <= column && column <= max)?.width ?? 12;
  const grid = counted(height).map((_, row) =>
    counted(width).map((_, column): ScoreCell => {
      const address = addressOf(row, column);
      const { value, style } = cells.get(address) ?? {};
      // Only formulas are unpacked. Rich text stays an object in `value`, and its pieces are
      // joined when it is drawn.
      const shown = value && typeof value === 'object' && 'formula' in value ? value : undefined;
      return {
        address,
        value: shown ? shown.result : value,
        ...(shown && { formula: shown.formula }),
        ...(style && { style: lookOf(style) }),
      };
    }),
  );
  // For B2:C3, cell B2 gets a colspan and a rowspan of 2, while C2, B3 and C3 are marked as
  // covered.
  for (const range of merges) {
    // A range without a colon is a single cell, which then spans one row and one column.
    const [first = '', last = first] = range.split(':');
    const [from, to] = [placeOf(first), placeOf(last)];
    for (let row = from.row; row <= to.row; row++) {
      for (const cell of grid[row]?.slice(from.column, to.column + 1) ?? []) {
        if (cell.address !== first) cell.willRemove = true;
      }
    }
    const master = grid[from.row]?.[from.column];
    if (master) Object.assign(master, { colspan: to.column - from.column + 1, rowspan: to.row - from.row + 1 });
  }
  return {
    columns: counted(width).map((column) => ({ wpx: Math.round(widthOf(column) * PIXELS_OF_A_CHARACTER) })),
    rows: counted(height).map((row) => {
      const points = rows[row - 1]?.height;
      return points ? { hpx: Math.round(points * PIXELS_OF_A_POINT) } : {};
    }),
    grid,
  };
}

/**
 * The first two of the eight digits are opacity and are dropped: "FF1A2B3C" gives "#1A2B3C".
 */
const colour = (argb: string | undefined) => argb && `#${argb.slice(-6)}`;

/**
 * Font size and vertical alignment aren't drawn, but `workbookOf` still writes them, as it takes
 * the stored style whole.
 */
function lookOf({ font = {}, alignment = {}, fill = {} }: StoredStyle): CSSProperties {
  const { horizontal } = alignment;
  return {
    ...(font.bold && { fontWeight: 600 }),
    ...(font.italic && { fontStyle: 'italic' }),
    ...(font.color?.argb && { color: colour(font.color.argb) }),
    ...(fill.type === 'pattern' && fill.fgColor?.argb && { backgroundColor: colour(fill.fgColor.argb) }),
    ...((horizontal === 'left' || horizontal === 'center' || horizontal === 'right') && { textAlign: horizontal }),
  };
}

/**
 * Turns the stored model back into a workbook, formulas and full styles included, without going
 * through the grid.
 */
export async function workbookOf({ sheet: { name, rows, merges = [], cols = [] } }: SheetModel): Promise<Workbook> {
  const workbook = await newWorkbook();
  const sheet = workbook.addWorksheet(sheetName(name));
  for (const { min, max, width } of cols) {
    for (let column = min; column <= max; column++) if (width) sheet.getColumn(column).width = width;
  }
  for (const [at, { height, cells = [] }] of rows.entries()) {
    if (height) sheet.getRow(at + 1).height = height;
    for (const { address, value = null, style } of cells) {
      const cell = sheet.getCell(address);
      cell.value = value as CellValue;
      if (style) cell.style = style as Cell['style'];
    }
  }
  // Merged last, after the cells are written one by one: covered cells carry null, which must not
  // land in the first cell of the range.
  for (const range of merges) sheet.mergeCells(range);
  return workbook;
}
