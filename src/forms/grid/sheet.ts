/** The grid of a sheet: row 0 holds the column letters, the first cell of each further row its number. */
import type { GridCell } from '@/files/gridModel';
import { layoutOf, placesIn, rectangleOf } from './layout';

export interface SheetCell extends Omit<GridCell, 'expr' | 'type'> {
  /** The formula, without a leading "=". */
  expr?: string | null;
  type?: 'number' | null;
  /** The value is a ratio, shown as a percentage. */
  percent?: boolean;
  /** How many decimals a number shows. */
  numFixed?: '2' | '3';
  /** The indent of the text, in em. */
  paddingLeft?: number;
  /** Takes the year of the report. */
  year?: boolean;
  /** Its row may be deleted from a customer's sheet. */
  surplus?: 'true';
  /** In the number cell of a row: where the row stands in the template. Only sheets whose rows have moved have it. */
  templateRow?: number;
  warnInfo?: WarnInfo;
  /** When the figures of the cell's column meet it, somebody has to look: "A3>A7,A5>0;A8<A9". */
  articulationWarn?: string;
}

/** Which changes of a percentage from one period to the next are suspicious, in percentage points. */
export interface WarnInfo {
  /** The largest rise and the largest fall. */
  up?: number;
  down?: number;
  /** So many periods in a row must not all change by more than `continuityChangeValue`. */
  warnStandard?: Standard;
  continuityChangeValue?: number;
  lastChangeWarn?: Standard;
}

export interface Standard {
  selectValue?: 'up' | 'down' | 'high' | 'low';
  numberValue?: number;
}

export type SheetGrid = SheetCell[][];

/** A cell by its row and its place in it. Behind a merged cell the place is no longer the column. */
export interface Place {
  i: number;
  j: number;
}

/** A rectangle of cells by its first and its last one. */
export interface Selection {
  start: Place;
  end: Place;
}

type Area = Selection & { grid: SheetGrid };

/** The cells between two corners, merged ones included. */
export function cellsIn({ grid, start, end }: Area): SheetCell[] {
  const layout = layoutOf(grid);
  return placesIn(layout, rectangleOf(grid, layout, start, end)).flatMap(({ i, j }) => grid[i]?.[j] ?? []);
}

export function setCellsKeyValue<K extends keyof SheetCell>({
  key,
  value,
  ...area
}: Area & { key: K; value: SheetCell[K] }): void {
  for (const cell of cellsIn(area)) cell[key] = value;
}

export const setClearValue = (grid: SheetGrid, start: Place, end: Place): void =>
  setCellsKeyValue({ grid, start, end, key: 'value', value: null });

export const setCellsTextAlign = (grid: SheetGrid, start: Place, end: Place, value: SheetCell['textAlign']): void =>
  setCellsKeyValue({ grid, start, end, key: 'textAlign', value });

export function setCellsPaddingLeft(grid: SheetGrid, start: Place, end: Place, side: 'left' | 'right'): void {
  const step = side === 'left' ? -1 : 1;
  for (const cell of cellsIn({ grid, start, end })) {
    cell.paddingLeft = Math.max(0, (Number(cell.paddingLeft) || 0) + step);
  }
}

// When a look is switched, all cells follow the first one, so that a mixed selection doesn't stay mixed.

export const setCellsReadOnly = (grid: SheetGrid, start: Place, end: Place): void =>
  setCellsKeyValue({ grid, start, end, key: 'readOnly', value: !cellsIn({ grid, start, end })[0]?.readOnly });

export function setCellsFontWeight(area: Area): void {
  const isBold = cellsIn(area)[0]?.fontWeight === BOLD;
  setCellsKeyValue({ ...area, key: 'fontWeight', value: isBold ? undefined : BOLD });
}

const BOLD = 'bold';

export function setCellsBackgroundColor(area: Area): void {
  const isColoured = hasBackground(cellsIn(area)[0]);
  setCellsKeyValue({ ...area, key: 'backgroundColor', value: isColoured ? undefined : BACKGROUND });
}

const BACKGROUND = '#fff1b8';
const hasBackground = (cell?: SheetCell) => Boolean(cell?.backgroundColor) && cell?.backgroundColor !== 'transparent';
