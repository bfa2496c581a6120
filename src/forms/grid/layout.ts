/** Which cell lies where: merged cells push those behind them aside, so that places and columns differ. */
import type { Place, SheetCell, SheetGrid } from './sheet';

/** For every row the cell over each column, the same record wherever one cell covers several. */
export type Layout = readonly (readonly Place[])[];

export function layoutOf(grid: SheetGrid): Layout {
  const layout: Place[][] = grid.map(() => []);
  for (const [i, row] of grid.entries()) {
    let column = 0;
    for (const [j, cell] of row.entries()) {
      while (layout[i]?.[column]) column++;
      const place = { i, j };
      for (const covered of layout.slice(i, i + rowsOf(cell))) {
        for (let across = 0; across < columnsOf(cell); across++) covered[column + across] = place;
      }
    }
  }
  return layout;
}

export const rowsOf = ({ rowSpan }: SheetCell): number => Math.max(1, Number(rowSpan) || 1);
export const columnsOf = ({ colSpan }: SheetCell): number => Math.max(1, Number(colSpan) || 1);

/** The first column that a cell covers. */
export const columnAt = (layout: Layout, { i, j }: Place): number =>
  layout[i]?.findIndex((place) => place?.i === i && place.j === j) ?? -1;

/** The place at which a cell of the row would stand if it began at the column. */
export const placeFor = (layout: Layout, row: number, column: number): number =>
  new Set(layout[row]?.slice(0, column).filter(({ i }) => i === row)).size;

/** Rows and columns from the first to the last, both included. */
interface Rectangle {
  top: number;
  left: number;
  bottom: number;
  right: number;
}

/** The rectangle between two cells, wide enough for all merged cells that reach into it. */
export function rectangleOf(grid: SheetGrid, layout: Layout, ...corners: readonly Place[]): Rectangle {
  const all = corners.map((place) => areaOf(grid, layout, place));
  const area = {
    top: Math.min(...all.map(({ top }) => top)),
    left: Math.min(...all.map(({ left }) => left)),
    bottom: Math.max(...all.map(({ bottom }) => bottom)),
    right: Math.max(...all.map(({ right }) => right)),
  };
  const reaching = placesIn(layout, area).find((place) => {
    const { top, left, bottom, right } = areaOf(grid, layout, place);
    return top < area.top || left < area.left || bottom > area.bottom || right > area.right;
  });
  return reaching ? rectangleOf(grid, layout, ...corners, reaching) : area;
}

function areaOf(grid: SheetGrid, layout: Layout, place: Place): Rectangle {
  const cell = grid[place.i]?.[place.j] ?? {};
  const left = columnAt(layout, place);
  return { top: place.i, left, bottom: place.i + rowsOf(cell) - 1, right: left + columnsOf(cell) - 1 };
}

/** The cells of a rectangle, each once, row by row. */
export const placesIn = (layout: Layout, { top, left, bottom, right }: Rectangle): Place[] => [
  ...new Set(layout.slice(top, bottom + 1).flatMap((row) => row.slice(left, right + 1))),
];
