/** Formulas of analysis sheets, which also read other sheets of their report and the report before. */
import { parseFormula } from '@/forms/grid/formula';
import type { SheetCell, SheetGrid } from '@/forms/grid/sheet';
import { type CellValues, calculateExprCells, cellNamed, formulaCells } from '@/forms/grid/sheetCalc';
import { inTemplateRows, type SheetPane } from './panes';

interface Analysis {
  panes: readonly SheetPane[];
  /** The sheet to compute, one of `panes`. */
  grid: SheetGrid;
  /** The same sheet in the report before, and all sheets of that; both or neither. */
  _grid?: SheetGrid;
  _panes?: readonly SheetPane[];
}

/** Computes the values of a grid in place. Fails when a formula reads beyond the end of another sheet. */
export function analysis_main({ panes, grid, _grid, _panes }: Analysis): SheetGrid {
  const before = _grid && inTemplateRows(_grid);
  return computeWith(grid, {
    settle(_, names) {
      // The first period has no growth: 0 would say that nothing has changed.
      const isFirst = (!before && names.some(isSameSheetBefore)) || (!_panes && names.some(isOtherSheetBefore));
      return isFirst ? { value: null } : undefined;
    },
    read(name) {
      if (!isSameSheetBefore(name)) {
        return getValueFromOtherSheet({ expr: name, panes: isOtherSheetBefore(name) ? (_panes ?? []) : panes });
      }
      const cell = before && cellNamed(name.slice(1), before);
      return cell && (cell.value || 0);
    },
  });
}

/**
 * The same while somebody works on the sheet: a wrong reference leaves only its own formula without a value, and what
 * reads the report before, or its record, keeps the value that the last analysis gave it.
 */
export const computeSheet = (grid: SheetGrid, panes: readonly SheetPane[]): SheetGrid =>
  computeWith(grid, {
    settle({ expr, value }, names) {
      const isLater = names.some((name) => isSameSheetBefore(name) || isOtherSheetBefore(name));
      return isLater || expr?.includes('${') ? { value: value ?? null } : undefined;
    },
    read: (name) => {
      const cell = referredTo(name, panes).cell;
      return cell && (cell.value || 0);
    },
  });

/** The same on a copy, which shares all cells without a formula. */
export const recomputed = (grid: SheetGrid, panes: readonly SheetPane[]): SheetGrid =>
  computeSheet(
    grid.map((row) => row.map((cell) => (cell.expr ? { ...cell } : cell))),
    panes,
  );

type Value = SheetCell['value'];

interface Sources {
  /** Gives a formula its value without computing it. */
  settle: (cell: SheetCell, names: readonly string[]) => { value: Value } | undefined;
  /** The value of a cell outside of the grid; nothing when there is no such cell. */
  read: (name: string) => Value;
}

function computeWith(grid: SheetGrid, { settle, read }: Sources): SheetGrid {
  const outside: CellValues = {};
  const known = new Map<SheetCell, Value>();
  for (const cell of formulaCells(grid).values()) {
    const names = [...(parseFormula(cell.expr)?.names ?? [])];
    const settled = settle(cell, names);
    if (settled) known.set(cell, settled.value);
    // Alone, a reference also takes a text over.
    else if (OTHER_SHEET.test(cell.expr.trim())) known.set(cell, read(cell.expr.trim()));
    else for (const name of names) if (/^_|!/.test(name)) outside[name] = read(name);
  }
  calculateExprCells({ grid, outside, known });
  return grid;
}

const OTHER_SHEET = /^'[1-9]+'![A-Z]\d+$/;
const isSameSheetBefore = (name: string) => /^_[A-Z]\d+$/.test(name);
const isOtherSheetBefore = (name: string) => name.startsWith("_'");

/** The value of the cell that the first reference to another sheet names; 0 when it is empty. */
export function getValueFromOtherSheet({ expr, panes }: { expr: string; panes: readonly SheetPane[] }) {
  const { cell, sheet, row } = referredTo(expr, panes);
  if (cell) return cell.value || 0;
  const text = `sheetIndex:${Number(sheet) - 1}，rowIndex:${row}，越界`;
  console.error(`财报：${text}`);
  throw new RangeError(text);
}

const REFERENCES = [/(?<!_)'([1-9]+)'!([A-Z])(\d+)/, /_'([1-9]+)'_!([A-Z])(\d+)/];

function referredTo(expr: string, panes: readonly SheetPane[]) {
  const [, sheet, column = '', row] = REFERENCES.map((reference) => expr.match(reference)).find(Boolean) ?? [];
  const grid = inTemplateRows(panes[Number(sheet) - 1]?.content.sheetData ?? []);
  return { sheet, row, cell: cellNamed(`${column}${row}`, grid) };
}
