/** Ways through a sheet by the keyboard. */
import { columnAt, columnsOf, type Layout, rowsOf } from './layout';
import type { Place, SheetGrid } from './sheet';
import { cellAt } from './structure';

export interface Way {
  down?: number;
  across?: number;
  /** On to the last filled cell of a block, or to the first one after a gap. */
  isFar?: boolean;
}

export const WAYS = new Map<string, Way>([
  ['ArrowUp', { down: -1 }],
  ['ArrowDown', { down: 1 }],
  ['ArrowLeft', { across: -1 }],
  ['ArrowRight', { across: 1 }],
  ['PageUp', { down: -15 }],
  ['PageDown', { down: 15 }],
  ['Home', { across: -Number.MAX_SAFE_INTEGER }],
  ['End', { across: Number.MAX_SAFE_INTEGER }],
  ['Ctrl+ArrowUp', { down: -1, isFar: true }],
  ['Ctrl+ArrowDown', { down: 1, isFar: true }],
  ['Ctrl+ArrowLeft', { across: -1, isFar: true }],
  ['Ctrl+ArrowRight', { across: 1, isFar: true }],
  ['Ctrl+Home', { down: -Number.MAX_SAFE_INTEGER, across: -Number.MAX_SAFE_INTEGER }],
  ['Ctrl+End', { down: Number.MAX_SAFE_INTEGER, across: Number.MAX_SAFE_INTEGER }],
]);

/** The cell at the end of a way; at the edge of the sheet it is the same cell. */
export function placeAfter(grid: SheetGrid, layout: Layout, from: Place, { isFar, ...way }: Way): Place {
  let place = step(grid, layout, from, way);
  if (!isFar) return place;
  const isFilled = (one: Place) => ![null, undefined, ''].includes(cellAt(grid, one)?.value as null);
  const isInBlock = isFilled(from) && isFilled(place);
  for (let next = place; ; place = next) {
    if (!isInBlock && isFilled(place)) return place;
    next = step(grid, layout, place, way);
    if (next === place || (isInBlock && !isFilled(next))) return place;
  }
}

function step(grid: SheetGrid, layout: Layout, from: Place, { down = 0, across = 0 }: Way): Place {
  const cell = cellAt(grid, from) ?? {};
  // Out of a merged cell leads one step from its far side.
  const row = from.i + down + (down > 0 ? rowsOf(cell) - 1 : 0);
  const column = columnAt(layout, from) + across + (across > 0 ? columnsOf(cell) - 1 : 0);
  const i = between(1, row, layout.length - 1);
  const place = layout[i]?.[between(1, column, (layout[i]?.length ?? 0) - 1)];
  return !place || (place.i === from.i && place.j === from.j) ? from : place;
}

const between = (least: number, value: number, most: number) => Math.max(least, Math.min(value, most));

/** The next cell that can be filled in, row by row; none behind the last one. */
export function nextToFill(grid: SheetGrid, from: Place, direction: 1 | -1): Place | undefined {
  const cells = grid.flatMap((row, i) => (i ? row.flatMap((_, j) => (j ? { i, j } : [])) : []));
  const at = cells.findIndex(({ i, j }) => i === from.i && j === from.j);
  const ahead = direction > 0 ? cells.slice(at + 1) : cells.slice(0, Math.max(at, 0)).reverse();
  return ahead.find((place) => !cellAt(grid, place)?.readOnly);
}
