/** Two people have worked on the same report, each on what was stored then. */
import { isEqual, omit } from 'lodash-es';
import { mergeChanges } from '@/core/documents/merging';
import type { SheetCell } from '@/forms/grid/sheet';
import { recomputed } from './analysis';
import { isAnalysis, type SheetPane } from './panes';
import { withReaders } from './sheets/following';
import type { Suite } from './suites';

type Content = Suite['content'];

/**
 * The report with the figures of both. Nothing where that can't be told: the other one has changed the header, the rows of
 * a sheet are no longer the same, or both have filled in one cell.
 */
export function figuresOfBoth(before: Content, mine: Content, theirs: Content): Content | undefined {
  if (!isEqual(headerOf(before), headerOf(theirs))) return undefined;
  const [were, own, others] = [before, mine, theirs].map(({ panes = [] }) => panes);
  if (!were || !own || !others) return undefined;
  const rows = rowsOf(were);
  if (![own, others].every((panes) => isEqual(rowsOf(panes), rows))) return undefined;
  const { data, disputed } = mergeChanges(figuresIn(were), figuresIn(own), figuresIn(others));
  if (disputed.length) return undefined;

  const joined = own.map((pane, at) => {
    const sheetData = pane.content.sheetData?.map((row, i) =>
      row.map((cell, j) => (isFigure(cell) ? { ...cell, value: data[`${at} ${i} ${j}`] as SheetCell['value'] } : cell)),
    );
    return { ...pane, content: { ...pane.content, sheetData } };
  });
  const sums = joined.map((pane) =>
    isAnalysis(pane)
      ? pane
      : { ...pane, content: { ...pane.content, sheetData: recomputed(pane.content.sheetData ?? [], joined) } },
  );
  return { ...mine, panes: withReaders(own, sums) };
}

/** Whoever saves writes the own name there. */
const headerOf = ({ formData }: Content) => JSON.parse(JSON.stringify(omit(formData, 'primaryMG'))) as unknown;

/** Formulas follow from the others. */
const isFigure = ({ expr }: SheetCell) => !expr;

/** What tells the rows of all sheets apart: their number in the template, their names and their formulas. */
const rowsOf = (panes: readonly SheetPane[]) =>
  panes.map(({ key, content }) => [
    key,
    content.sheetData?.map((row) => [row[0]?.templateRow ?? 0, row[1]?.value ?? '', row.map(({ expr }) => expr || '')]),
  ]);

const figuresIn = (panes: readonly SheetPane[]) =>
  Object.fromEntries(
    panes.flatMap(({ content: { sheetData = [] } }, at) =>
      sheetData.flatMap((row, i) =>
        row.flatMap((cell, j) => (isFigure(cell) ? [[`${at} ${i} ${j}`, cell.value] as const] : [])),
      ),
    ),
  );
