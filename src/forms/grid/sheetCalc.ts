/**
 * Computes the formulas of a sheet. All operations change the grid that they are given and keep nothing between calls.
 * A cell's key is the letter of its column and its row: the first data cell is A1.
 */
import { countBy, pick, sortBy } from 'lodash-es';
import { evaluate } from '@/core/expressions';
import { parseFormula, sumParser } from './formula';
import type { SheetCell, SheetGrid } from './sheet';

/** Letters exist for 26 columns; formulas can't name the cells behind them. */
export const getColumnCharacter = (column: number): string | null =>
  column > 0 ? String.fromCharCode(64 + column) : null;

export const getKey = (row: number, column: number): string => `${getColumnCharacter(column) ?? ''}${row}`;

/** Formulas by the keys of their cells. */
export type Formulas = Record<string, string>;

/**
 * The formulas in an order in which each finds the results that it reads. Those that lead back to themselves have none:
 * `findCircles` tells them.
 */
export function exprSort({ cellsExpr2 }: { cellsExpr2: Formulas }): { arr: string[]; obj: Formulas } {
  const reads = readsAmong(cellsExpr2);
  for (const key of circlesAmong(reads).flat()) reads.delete(key);
  const depths = depthsOf(reads);
  const arr = sortBy([...reads.keys()], (key) => -(depths.get(key) ?? 0));
  return { arr, obj: pick(cellsExpr2, arr) };
}

/** The groups of cells whose formulas read each other in a circle. */
const findCircles = (formulas: Formulas): string[][] => circlesAmong(readsAmong(formulas));

/** Formula cells, and which other formula cells each of them reads. */
type Reads = Map<string, string[]>;

const readsAmong = (formulas: Formulas): Reads =>
  new Map(
    Object.entries(formulas).map(([key, formula]) => {
      const names = parseFormula(formula)?.names ?? [];
      return [key, [...names].filter((name) => Object.hasOwn(formulas, name))];
    }),
  );

/** The length of the longest chain of formulas that leads to each cell; none for cells that a circle leads to. */
function depthsOf(reads: Reads): Map<string, number> {
  const readers = new Map(Object.entries(countBy([...reads.values()].flat())));
  /** Only after all of its readers is a cell as deep as it gets. */
  const isLastReaderOf = (key: string) => {
    const left = (readers.get(key) ?? 0) - 1;
    readers.set(key, left);
    return left === 0 && reads.has(key);
  };
  const depths = new Map<string, number>();
  let layer = [...reads.keys()].filter((key) => !readers.has(key));
  for (let depth = 0; layer.length; depth++) {
    for (const key of layer) depths.set(key, depth);
    layer = layer.flatMap((key) => reads.get(key) ?? []).filter(isLastReaderOf);
  }
  return depths;
}

function circlesAmong(reads: Reads): string[][] {
  const depths = depthsOf(reads);
  const suspects = [...reads.keys()].filter((key) => !depths.has(key));
  const reached = new Map(suspects.map((key) => [key, reachedFrom(key, reads)]));
  const leads = (from: string, to: string) => reached.get(from)?.has(to) ?? false;
  const circles: string[][] = [];
  for (const key of suspects) {
    if (!leads(key, key) || circles.some((circle) => circle.includes(key))) continue;
    circles.push(suspects.filter((other) => leads(key, other) && leads(other, key)));
  }
  return circles;
}

function reachedFrom(start: string, reads: Reads): Set<string> {
  const reached = new Set<string>();
  const open = [start];
  for (let key = open.pop(); key !== undefined; key = open.pop()) {
    for (const read of reads.get(key) ?? []) {
      if (reached.has(read)) continue;
      reached.add(read);
      open.push(read);
    }
  }
  return reached;
}

export type CellValues = Record<string, unknown>;

/** The value of every cell by its key, behind an optional prefix; an empty cell counts as 0. */
export const getCellKeyValues = ({ grid, prefix = '' }: { grid: SheetGrid; prefix?: string }): CellValues =>
  Object.fromEntries(
    grid.flatMap((row, i) => row.map((cell, j): [string, unknown] => [`${prefix}${getKey(i, j)}`, cell.value || 0])),
  );

/** The value of a formula over the grid's values; nothing when it can't be computed. */
export const calcExprValue = ({ grid, newExpr }: { grid: SheetGrid; newExpr: string }): number | undefined =>
  compute(newExpr, grid);

/** Looks up only the cells that the formula names: sheets have thousands, and are computed at every entry. */
function compute(formula: string, grid: SheetGrid, outside: CellValues = {}): number | undefined {
  const valueAt = (name: string) => {
    if (Object.hasOwn(outside, name)) return outside[name];
    const cell = cellNamed(name, grid);
    return cell && (cell.value || 0);
  };
  try {
    const value = parseFormula(formula)?.evaluate(valueAt);
    return Number.isNaN(value) ? 0 : value;
  } catch {
    return undefined;
  }
}

/** A cell by its key: "B12". */
export const cellNamed = (key: string, grid: SheetGrid): SheetCell | undefined =>
  /^[A-Z]\d+$/.test(key) ? grid[Number(key.slice(1))]?.[key.charCodeAt(0) - 64] : undefined;

/** The cells that hold a formula, by their keys. */
export function formulaCells(grid: SheetGrid): Map<string, SheetCell & { expr: string }> {
  const cells = new Map<string, SheetCell & { expr: string }>();
  for (const [i, row] of grid.entries()) {
    for (const [j, cell] of row.entries()) if (hasFormula(cell)) cells.set(getKey(i, j), cell);
  }
  return cells;
}

const hasFormula = (cell: SheetCell): cell is SheetCell & { expr: string } => Boolean(cell.expr);

const formulasIn = (cells: ReadonlyMap<string, { expr: string }>): Formulas =>
  Object.fromEntries([...cells].map(([key, { expr }]) => [key, expr]));

interface Computed {
  grid: SheetGrid;
  /** What the names of cells stand for that are in no cell of this sheet. */
  outside?: CellValues;
  /** Formulas whose values are known already. */
  known?: ReadonlyMap<SheetCell, SheetCell['value']>;
}

/** Computes every formula cell in place. Cells in a circle get no value, and no other formula waits for them. */
export function calculateExprCells({ grid, outside, known }: Computed): void {
  const cells = formulaCells(grid);
  for (const [key, cell] of cells) {
    cell.value = known?.get(cell);
    if (known?.has(cell)) cells.delete(key);
  }
  const { arr, obj } = exprSort({ cellsExpr2: formulasIn(cells) });
  for (const key of arr) {
    const cell = cells.get(key);
    if (cell) cell.value = compute(obj[key] ?? '', grid, outside);
  }
}

export const circlesIn = (grid: SheetGrid): string[][] => findCircles(formulasIn(formulaCells(grid)));

/**
 * Puts the values of the placeholders "${…}" into the formulas of a grid; their expressions see the grid and `context`.
 * Fails with the first expression that does.
 */
export function parseSpecificFormula({ grid, context }: { grid: SheetGrid; context: object }): void {
  for (const cell of formulaCells(grid).values()) {
    cell.expr = cell.expr.replace(/\$\{([^}]*)\}/g, (_, expression: string) =>
      String(evaluate(expression, { context, grid })),
    );
  }
}

export const sheetCalc = {
  getColumnCharacter,
  getKey,
  sumParser,
  exprSort,
  getCellKeyValues,
  calcExprValue,
  calculateExprCells,
  parseSpecificFormula,
};
