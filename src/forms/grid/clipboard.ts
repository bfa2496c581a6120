/** Blocks of cells on their way to and from workbooks and other sheets. */
import { layoutOf, placesIn, rectangleOf } from './layout';
import { movedBy } from './references';
import type { Place, Selection, SheetCell, SheetGrid } from './sheet';
import { addColumn, addRows, cellAt } from './structure';
import { editedText, typedText, typeInto } from './typing';

/** Cells as spreadsheets put them on the clipboard. */
export const copiedText = (grid: SheetGrid, { start, end }: Selection): string =>
  grid
    .slice(start.i, end.i + 1)
    .map((row) =>
      row
        .slice(start.j, end.j + 1)
        .map((cell) => quoted(typedText(cell)))
        .join('\t'),
    )
    .join('\n');

const HAS_BREAK = /[\t\n]/;

/** A text that would otherwise run over into the cells beside and below. */
const quoted = (text: string): string => (HAS_BREAK.test(text) ? `"${text.replaceAll('"', '""')}"` : text);

const COPIED_CELL = /(?:"([^"]*(?:""[^"]*)*)"|([^\t\n]*))(\t|\n|$)/y;

/** The texts of the cells on a clipboard, by rows. */
export function copiedCells(clipboard: string): string[][] {
  const text = clipboard.replaceAll('\r\n', '\n').replace(/\n$/, '');
  const rows: string[][] = [[]];
  COPIED_CELL.lastIndex = 0;
  for (let found = COPIED_CELL.exec(text); found; found = COPIED_CELL.exec(text)) {
    const [, inQuotes = '', plain = `"${inQuotes}"`, end] = found;
    rows.at(-1)?.push(HAS_BREAK.test(inQuotes) ? inQuotes.replaceAll('""', '"') : plain);
    if (!end) break;
    if (end === '\n') rows.push([]);
  }
  return rows;
}

/** Between our own sheets formulas travel as well. This type stands beside the text on the clipboard. */
export const OWN_TYPE = 'application/x-sheet-formulas';

export const copiedFormulas = (grid: SheetGrid, { start, end }: Selection, isCut: boolean): string =>
  JSON.stringify({
    from: isCut ? undefined : start,
    rows: grid.slice(start.i, end.i + 1).map((row) => row.slice(start.j, end.j + 1).map(editedText)),
  });

/** The texts of our own cells. Copied formulas name other cells from the new place than from the old one. */
export function movedCells(copied: string, to: Place): string[][] {
  const { from = to, rows } = JSON.parse(copied) as { from?: Place; rows: string[][] };
  const [down, across] = [to.i - from.i, to.j - from.j];
  return rows.map((row) => row.map((text) => (text.startsWith('=') ? movedBy(text, down, across) : text)));
}

interface Pasted {
  grid: SheetGrid;
  selected: Selection;
  rows: readonly (readonly string[])[];
  /** The sheet grows where they reach beyond it. */
  mayGrow?: boolean;
}

/** Puts texts into the selected cells, or from the first of them on. Tells how many found no place. */
export function pasteInto({ grid, selected, rows, mayGrow }: Pasted): { locked: number; beyond: number } {
  const left = { locked: 0, beyond: 0 };
  const put = (cell: SheetCell | undefined, text: string) => {
    if (!cell) left.beyond += text ? 1 : 0;
    else if (!cell.readOnly) typeInto(cell, text);
    else if (text !== editedText(cell) && text !== typedText(cell)) left.locked += 1;
  };
  const { start, end } = selected;
  const [[only = ''] = []] = rows;
  if (rows.length === 1 && rows[0]?.length === 1) {
    // One value fills the whole selection.
    const layout = layoutOf(grid);
    for (const place of placesIn(layout, rectangleOf(grid, layout, start, end))) {
      put(cellAt(grid, place), only.startsWith('=') ? movedBy(only, place.i - start.i, place.j - start.j) : only);
    }
    return left;
  }
  const first = { i: Math.max(start.i, 1), j: Math.max(start.j, 1) };
  const width = Math.max(...rows.map((row) => row.length));
  if (mayGrow) {
    while ((grid[0]?.length ?? 0) < first.j + width && canAppendColumn(grid)) addColumn(grid);
    addRows(grid, Math.max(0, first.i + rows.length - grid.length));
  }
  for (const [down, row] of rows.entries()) {
    for (const [across, text] of row.entries()) put(grid[first.i + down]?.[first.j + across], text);
  }
  return left;
}

/** Formulas can't name the cells behind column Z. */
export const canAppendColumn = ([header = []]: SheetGrid): boolean => header.length <= 26;
