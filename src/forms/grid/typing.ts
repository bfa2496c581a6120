/** How cells read, and what typed and pasted texts make of them. */
import { multiply, numFormat } from '@/core/money';
import { isEmptyValue } from '@/core/values';
import type { Place, Selection, SheetCell, SheetGrid } from './sheet';
import { getColumnCharacter } from './sheetCalc';

/** The value as a cell shows it; a dash stands for what can't be computed. */
export function shownText({ value, type, percent, numFixed, expr }: SheetCell): string {
  if (value === undefined && expr) return '-';
  if (isEmptyValue(value)) return '';
  if (typeof value === 'number' && !Number.isFinite(value)) return '-';
  if (type !== 'number') return String(value);
  if (!percent) return numFormat(value, Number(numFixed) || 2);
  return typeof value === 'number' || isNumber(value) ? `${numFormat(multiply(value, 100), 2)}%` : value;
}

/** What there is to edit in a cell: its formula, or its value as one would type it. */
export const editedText = (cell: SheetCell): string => (cell.expr ? `=${cell.expr}` : typedText(cell));

/** A value that gives itself again when it is typed: a ratio as its percentage. */
function typedText({ value, percent }: SheetCell): string {
  const text = String(value ?? '');
  return percent && isNumber(text) ? `${multiply(text, 100)}%` : text;
}

/** Puts a typed text into a cell: a formula behind "=", otherwise a value. */
export function typeInto(cell: SheetCell, text: string): void {
  const [, formula] = text.match(/^\s*=\s*(\S.*)$/s) ?? [];
  if (formula) {
    cell.expr = formula.trim().replace(/(?<![\w'])[a-z]\d+(?![\w(])/g, (key) => key.toUpperCase());
    cell.value = null;
  } else {
    delete cell.expr;
    cell.value = valueOfText(text, cell);
  }
}

function valueOfText(text: string, { type, percent }: SheetCell): string | number | null {
  const plain = text.trim();
  if (!plain) return null;
  const digits = plain.replace(/[,，]|%$/g, '');
  if (!isNumber(digits)) return text;
  if (percent || (type === 'number' && plain.endsWith('%'))) return multiply(digits, 0.01);
  if (type === 'number') return Number(digits);
  // "007" and "1,000" in a cell for texts are texts.
  return String(Number(plain)) === plain ? Number(plain) : text;
}

const isNumber = (text: string) => text !== '' && Number.isFinite(Number(text));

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
function copiedCells(text: string): string[][] {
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

/** Puts the rows of a clipboard text into the cells from a place on; the sheet grows where they reach beyond it. */
export function pasteInto(grid: SheetGrid, at: Place, text: string): void {
  const rows = copiedCells(text.replaceAll('\r\n', '\n').replace(/\n$/, ''));
  for (const [down, row] of rows.entries()) {
    const i = Math.max(at.i, 1) + down;
    while (grid.length <= i) appendRow(grid);
    for (const [across, one] of row.entries()) {
      const j = Math.max(at.j, 1) + across;
      while ((grid[0]?.length ?? 0) <= j && canAppendColumn(grid)) appendColumn(grid);
      const cell = grid[i]?.[j];
      if (cell && !cell.readOnly) typeInto(cell, one);
    }
  }
}

const NEW_CELL: SheetCell = { value: null, readOnly: false };

/** Adds a row whose cells are formatted like those above. */
export function appendRow(grid: SheetGrid): void {
  const [header = []] = grid;
  const above = grid.length > 1 ? grid.at(-1) : undefined;
  // Where cells are merged, those above stand over other columns.
  const isAlike = above?.length === header.length && above.every((cell) => !cell.rowSpan && !cell.colSpan);
  const cells = header.slice(1).map((_, at) => {
    const { type, percent, numFixed, textAlign, paddingLeft } = (isAlike && above?.[at + 1]) || {};
    return { ...withoutAbsent({ type, percent, numFixed, textAlign, paddingLeft }), ...NEW_CELL };
  });
  grid.push([{ value: grid.length, readOnly: true, textAlign: 'center' }, ...cells]);
}

const withoutAbsent = (cell: SheetCell): SheetCell =>
  Object.fromEntries(Object.entries(cell).filter(([, value]) => value !== undefined));

/** Formulas can't name the cells behind column Z. */
export const canAppendColumn = ([header = []]: SheetGrid): boolean => header.length <= 26;

export function appendColumn(grid: SheetGrid): void {
  for (const [i, row] of grid.entries()) {
    const column = grid[0]?.length ?? 0;
    row.push(i ? { ...NEW_CELL } : { value: getColumnCharacter(column), readOnly: true, textAlign: 'center' });
  }
}
