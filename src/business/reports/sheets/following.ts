/** Formulas of other sheets follow the rows that come and go in this one, and the sheets themselves. */
import { englishIfKnown } from '@/core/utilsI18n';
import { isOfSheet, type RowMove, readersOfRows, renumberExprRows, withoutSheet } from '@/forms/grid/references';
import { computeSheet, recomputed } from '../analysis';
import { isAnalysis, type SheetPane } from '../panes';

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

/**
 * The sheets after a change, with the formulas computed that read a changed one, also by way of others. Analyses are
 * computed when they are asked for.
 */
export function withReaders(before: readonly SheetPane[], after: readonly SheetPane[]): SheetPane[] {
  const panes = [...after];
  const gridOf = (pane?: SheetPane) => pane?.content.sheetData;
  let changed = panes.flatMap((pane, at) => (gridOf(pane) === gridOf(before[at]) ? [] : [`'${at + 1}'!`]));
  for (let round = 1; round < panes.length && changed.length; round++) {
    const readers = panes.filter(
      (pane, at) =>
        !isAnalysis(pane) &&
        gridOf(pane)?.some((row) =>
          row.some(({ expr }) => expr && changed.some((name) => name !== `'${at + 1}'!` && expr.includes(name))),
        ),
    );
    changed = readers.map((pane) => {
      const at = panes.indexOf(pane);
      panes[at] = { ...pane, content: { ...pane.content, sheetData: recomputed(gridOf(pane) ?? [], panes) } };
      return `'${at + 1}'!`;
    });
  }
  return panes;
}

/** The formulas that count on rows of the sheet with this number, or on any of its cells. */
export const readersIn = (
  panes: readonly SheetPane[],
  number: number,
  first = 0,
  last = Number.POSITIVE_INFINITY,
): string[] =>
  panes.flatMap(({ content: { formData, sheetData = [] } }) =>
    readersOfRows(sheetData, first, last, isOfSheet(number)).map(
      ({ key, expr }) => `${englishIfKnown(formData?.name ?? '')} ${key} = ${expr}`,
    ),
  );

/** The formulas of other sheets that count on this one. */
export const readersOfPane = (panes: readonly SheetPane[], read: SheetPane): string[] =>
  readersIn(
    panes.filter((pane) => pane !== read),
    panes.indexOf(read) + 1,
  );

/** The sheets that are left without this one. What counted on it can't be computed any more. */
export function withoutPane(panes: readonly SheetPane[], removed: SheetPane): SheetPane[] {
  const number = panes.indexOf(removed) + 1;
  const left = panes
    .filter((pane) => pane !== removed)
    .map((pane) => {
      const sheetData = pane.content.sheetData?.map((row) =>
        row.map((cell) => (cell.expr ? { ...cell, expr: withoutSheet(cell.expr, number) } : cell)),
      );
      return { ...pane, content: { ...pane.content, sheetData } };
    });
  for (const { content } of left) computeSheet(content.sheetData ?? [], left);
  return left;
}
