/** The grid of a sheet: row 0 holds the column letters, the first cell of each further row its number. */
import type { GridCell } from '@/files/gridModel';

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

export const cellsIn = ({ grid, start, end }: Area): SheetCell[] =>
  grid.slice(start.i, end.i + 1).flatMap((row) => row.slice(start.j, end.j + 1));

export function setCellsKeyValue<K extends keyof SheetCell>({
  key,
  value,
  ...area
}: Area & { key: K; value: SheetCell[K] }): void {
  for (const cell of cellsIn(area)) cell[key] = value;
}

const BACKGROUND = '#fff1b8';

/** All cells follow the first one, so that a mixed selection doesn't stay mixed. */
export function setCellsBackgroundColor(area: Area): void {
  const [first] = cellsIn(area);
  const isColoured = Boolean(first?.backgroundColor) && first?.backgroundColor !== 'transparent';
  for (const cell of cellsIn(area)) {
    if (isColoured) delete cell.backgroundColor;
    else cell.backgroundColor = BACKGROUND;
  }
}
