/** Formulas of other sheets follow the rows that come and go in this one. */
import { isOfSheet, type RowMove, renumberExprRows } from '@/forms/grid/references';
import type { SheetPane } from '../panes';

export interface FormulaChange {
  /** The sheet, and the cell in it. */
  key: string;
  i: number;
  j: number;
  from: string;
  to: string;
}

/** What moves in sheet `number`, counted from 1, change in the others. */
export function followersOf(panes: readonly SheetPane[], number: number, moves: readonly RowMove[]): FormulaChange[] {
  const follows = isOfSheet(number);
  const others = panes.filter((_, at) => at !== number - 1);
  return others.flatMap(({ key, content: { sheetData = [] } }) =>
    sheetData.flatMap((row, i) =>
      row.flatMap(({ expr: from }, j) => {
        const to = from && moves.reduce((expr, move) => renumberExprRows({ ...move, expr, follows }), from);
        return from && to && from !== to ? { key, i, j, from, to } : [];
      }),
    ),
  );
}

export const takenBack = (changes: readonly FormulaChange[]): FormulaChange[] =>
  changes.map(({ from, to, ...cell }) => ({ ...cell, from: to, to: from }));

/** Changes formulas that still are what they were. */
export const withFormulas = (panes: readonly SheetPane[], changes: readonly FormulaChange[]): SheetPane[] =>
  panes.map((pane) => {
    const own = changes.filter(({ key }) => key === pane.key);
    if (!own.length) return pane;
    const sheetData = pane.content.sheetData?.map((row, i) =>
      row.map((cell, j) => {
        const change = own.find((one) => one.i === i && one.j === j && one.from === cell.expr);
        return change ? { ...cell, expr: change.to } : cell;
      }),
    );
    return { ...pane, content: { ...pane.content, sheetData } };
  });
