/** The cells that formulas name, as rows come and go. */
import type { SheetGrid } from './sheet';
import { getKey } from './sheetCalc';

/** A row that came or went. */
export interface RowMove {
  /** The row that was inserted, or the one that was deleted. */
  rowIndex: number;
  flag?: 'remove';
}

/** Which references follow the move, by what stands before the cell: "", "_", "'2'!" or "_'2'_!". */
type Follows = (before: string) => boolean;

const PLACEHOLDER = /\$\{[^}]*\}/;
const REFERENCE = /(?<![\w'!])(_?'[1-9]+'_?!|_|)([A-Z])(\d+)(?![\w(])/;
const EITHER = new RegExp(`${PLACEHOLDER.source}|${REFERENCE.source}`, 'g');

const isOfThisSheet: Follows = (before) => before === '' || before === '_';
/** The formulas of other sheets name this one by its number. */
export const isOfSheet =
  (number: number): Follows =>
  (before) =>
    before === `'${number}'!` || before === `_'${number}'_!`;

/** A reference to a deleted row names the row above it from then on. */
export function renumberExprRows({
  expr,
  rowIndex,
  flag,
  follows = isOfThisSheet,
}: RowMove & { expr: string; follows?: Follows }): string {
  return expr.replace(EITHER, (reference: string, before?: string, column?: string, row?: string, at = 0) => {
    if (before === undefined || Number(row) < rowIndex || !follows(before)) return reference;
    if (!flag) return `${before}${column}${Number(row) + 1}`;
    // A sum that begins with the deleted row begins with the next one: the row above never was part of it.
    const isStartOfSum = expr[at + reference.length] === ':';
    return isStartOfSum && Number(row) === rowIndex ? reference : `${before}${column}${Number(row) - 1}`;
  });
}

export function freshExprsWhenInsertRow({ grid, ...move }: RowMove & { grid: SheetGrid; follows?: Follows }): void {
  for (const cell of grid.flat()) if (cell.expr) cell.expr = renumberExprRows({ ...move, expr: cell.expr });
}

/**
 * The formulas that count a value of these rows by its name. Sums over a column aren't among them while something of the
 * column is left: they only get shorter.
 */
export function readersOfRows(
  grid: SheetGrid,
  first: number,
  last: number,
  follows = isOfThisSheet,
): { key: string; expr: string }[] {
  const isGone = (row: unknown) => Number(row) >= first && Number(row) <= last;
  const names = (expr: string) =>
    [...expr.matchAll(EITHER)].some(({ 0: reference, 1: before, 3: row, index }, at, all) => {
      if (before === undefined || !follows(before) || !isGone(row) || expr[index - 1] === ':') return false;
      return expr[index + reference.length] !== ':' || isGone(all[at + 1]?.[3]);
    });
  return grid.flatMap((cells, i) =>
    cells.flatMap(({ expr }, j) => {
      const isReader = expr && !(follows === isOfThisSheet && isGone(i)) && names(expr);
      return isReader ? { key: getKey(i, j), expr } : [];
    }),
  );
}

/** The rows, by name, that sum up a column as far as this one: what is added below it isn't counted there. */
export const sumsUntil = (grid: SheetGrid, row: number): string[] =>
  grid.flatMap((cells, i) => {
    const ends = cells.flatMap(({ expr }) => [...(expr ?? '').matchAll(OWN_RANGE)].map(([, last]) => Number(last)));
    return ends.includes(row) ? [String(cells[1]?.value || getKey(i, 1))] : [];
  });

const OWN_RANGE = /(?<![!\w])[A-Z]+\d+:[A-Z]+(\d+)/g;

/** A copied formula names the cells that lie from its new place as the old ones did from the old place. */
export const movedBy = (expr: string, down: number, across: number): string =>
  expr.replace(EITHER, (reference: string, before?: string, column = '', row?: string) => {
    if (before === undefined) return reference;
    const [letter, number] = [column.charCodeAt(0) + across, Number(row) + down];
    const isInside = letter >= FIRST_LETTER && letter < FIRST_LETTER + 26 && number > 0;
    return isInside ? `${before}${String.fromCharCode(letter)}${number}` : NOWHERE;
  });

/** References when the sheet with this number goes: those to the sheets behind it name the same ones as before. */
export const withoutSheet = (expr: string, number: number): string =>
  expr.replace(EITHER, (reference: string, before = '') => {
    const named = Number(before.match(/\d+/)?.[0] ?? 0);
    if (named < number) return reference;
    return named === number ? NOWHERE : reference.replace(String(named), String(named - 1));
  });

const FIRST_LETTER = 'A'.charCodeAt(0);
/** Stands for a cell beyond the edge of the sheet; no formula with it can be computed. */
const NOWHERE = 'REF';
