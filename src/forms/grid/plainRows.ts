/** A sheet that is stored as plain rows of values, as a workbook has them. */

import type { SheetCell, SheetGrid } from './sheet';
import { getColumnCharacter } from './sheetCalc';

/** A cell with a formula is a record of it and its result. */
export type PlainRows = readonly (readonly unknown[])[];

const WIDTH = 160;

export function gridOf(rows: PlainRows): SheetGrid {
  const columns = Math.max(1, ...rows.map((row) => row.length));
  const places = Array.from({ length: columns }, (_, at) => at);
  const head = places.map(
    (at): SheetCell => ({
      value: getColumnCharacter(at + 1),
      readOnly: true,
      textAlign: 'center',
      columnWidth: WIDTH,
    }),
  );
  return [
    [{ value: null, readOnly: true, columnWidth: 30 }, ...head],
    ...rows.map((row, at) => [
      { value: at + 1, readOnly: true, textAlign: 'center' } satisfies SheetCell,
      ...places.map((place) => cellOf(row[place])),
    ]),
  ];
}

function cellOf(value: unknown): SheetCell {
  if (typeof value === 'number') return { value, textAlign: 'right' };
  if (typeof value !== 'object' || value === null) return { value: String(value ?? '') };
  const { formula, result } = value as { formula?: string; result?: SheetCell['value'] };
  return { value: result ?? null, expr: formula };
}

export const rowsIn = (grid: SheetGrid): PlainRows =>
  grid.slice(1).map((row) =>
    row.slice(1).map(({ value, expr }) => {
      if (expr) return { formula: expr, result: value };
      // A typed number is one, as in a workbook; a code such as "01" stays a text.
      return typeof value === 'string' && value && String(Number(value)) === value ? Number(value) : (value ?? '');
    }),
  );
