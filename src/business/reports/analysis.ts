/** Formulas of analysis sheets, which also read other sheets of their report and the report before. */
import { parseFormula } from '@/forms/grid/formula';
import type { SheetCell, SheetGrid } from '@/forms/grid/sheet';
import { type CellValues, calculateExprCells, formulaCells } from '@/forms/grid/sheetCalc';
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
  const outside: CellValues = {};
  const known = new Map<SheetCell, SheetCell['value']>();
  const before = _grid && inTemplateRows(_grid);
  const valueBefore = (name: string) => {
    const cell = before && cellNamed(name, before);
    return cell && (cell.value || 0);
  };
  for (const cell of formulaCells(grid).values()) {
    const names = [...(parseFormula(cell.expr)?.names ?? [])];
    if (!before && names.some(isSameSheetBefore)) known.set(cell, null);
    else if (OTHER_SHEET.test(cell.expr.trim())) known.set(cell, getValueFromOtherSheet({ expr: cell.expr, panes }));
    else if (!_panes && names.some(isOtherSheetBefore)) known.set(cell, 0);
    else {
      for (const name of names) {
        if (isSameSheetBefore(name)) outside[name] = valueBefore(name.slice(1));
        else if (name.includes('!')) {
          outside[name] = getValueFromOtherSheet({
            expr: name,
            panes: isOtherSheetBefore(name) ? (_panes ?? []) : panes,
          });
        }
      }
    }
  }
  calculateExprCells({ grid, outside, known });
  return grid;
}

const OTHER_SHEET = /^'[1-9]+'![A-Z]\d+$/;
const isSameSheetBefore = (name: string) => /^_[A-Z]\d+$/.test(name);
const isOtherSheetBefore = (name: string) => name.startsWith("_'");

const REFERENCES = [/(?<!_)'([1-9]+)'!([A-Z])(\d+)/, /_'([1-9]+)'_!([A-Z])(\d+)/];

/** The value of the cell that the first reference to another sheet names; 0 when it is empty. */
export function getValueFromOtherSheet({ expr, panes }: { expr: string; panes: readonly SheetPane[] }) {
  const [, sheet, column = '', row] = REFERENCES.map((reference) => expr.match(reference)).find(Boolean) ?? [];
  const grid = inTemplateRows(panes[Number(sheet) - 1]?.content.sheetData ?? []);
  const cell = cellNamed(`${column}${row}`, grid);
  if (cell) return cell.value || 0;
  const text = `sheetIndex:${Number(sheet) - 1}，rowIndex:${row}，越界`;
  console.error(`财报：${text}`);
  throw new RangeError(text);
}

/** A cell by its letter and row: "B12". */
export const cellNamed = (name: string, grid: SheetGrid): SheetCell | undefined =>
  grid[Number(name.slice(1))]?.[name.charCodeAt(0) - 64];
