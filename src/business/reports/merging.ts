/** Several reports of one kind side by side, with their analysis. All of it works on copies. */
import { message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import type { SheetGrid } from '@/forms/grid/sheet';
import { formulaCells, parseSpecificFormula } from '@/forms/grid/sheetCalc';
import { analysis_main } from './analysis';
import { inTemplateRows, isAnalysis, type SheetPane } from './panes';
import { recordsSort } from './periods';
import type { Suite } from './suites';
import { toYuan } from './units';

/** Rows with this subject hold figures that the template has no subject for. */
const UNKNOWN_SUBJECT = '未识别科目:';

/** What stands in the same row in every report of the kind. */
const comparable = ({ content }: SheetPane): SheetGrid =>
  inTemplateRows(content.sheetData ?? []).filter((row) => row[1]?.value !== UNKNOWN_SUBJECT);

/** Whether all of them have the same sheets, each with as many rows. */
export function isSamePanes([first, ...others]: readonly Suite[]): boolean {
  const panes = first?.content.panes ?? [];
  return others.every(({ content: { panes: own = [] } }) => {
    return (
      own.length === panes.length &&
      own.every((pane, at) => {
        const other = panes[at];
        return (
          other &&
          pane.content.formData?.name === other.content.formData?.name &&
          comparable(pane).length === comparable(other).length
        );
      })
    );
  });
}

/**
 * The reports with the analysis that their template has now, ready to be merged: in yuan, and with what formulas read of
 * the header in its place.
 */
export const prepared = (suites: readonly Suite[], templates: readonly Suite[]): Suite[] =>
  suites.map((stored) => {
    const suite = structuredClone(stored);
    const { content } = suite;
    const template = templates.find(({ uniqueId }) => uniqueId === content.templateId);
    const analysis = template?.content.panes?.find(isAnalysis);
    content.panes = content.panes?.map((pane) => (analysis && isAnalysis(pane) ? withPeriodOf(pane, analysis) : pane));
    toYuan(suite);
    for (const pane of content.panes?.filter(isAnalysis) ?? []) {
      parseSpecificFormula({ grid: pane.content.sheetData ?? [], context: content.formData });
    }
    return suite;
  });

function withPeriodOf(pane: SheetPane, analysis: SheetPane): SheetPane {
  const copy = structuredClone(analysis);
  const period = copy.content.sheetData?.[1]?.[2];
  if (period) period.value = pane.content.sheetData?.[1]?.[2]?.value;
  return copy;
}

/**
 * One suite in which the value columns of every period follow each other, the oldest first. Each analysis also reads the
 * report that stands before its own.
 */
export function merge(suites: readonly Suite[]): Suite | undefined {
  const records = structuredClone(recordsSort(suites));
  analyse(records);
  const [first, ...later] = records;
  if (!first) return undefined;
  if (!later.length) return first;
  const panes = first.content.panes?.map((pane, at): SheetPane => {
    const grids = later.map(({ content }) => (content.panes?.[at] ? comparable(content.panes[at]) : []));
    const sheetData = comparable(pane).map((row, place) => [
      ...row,
      ...grids.flatMap((grid) => valueCells(grid, place)),
    ]);
    return { ...pane, content: { ...pane.content, sheetData } };
  });
  return { ...first, content: { ...first.content, panes } };
}

/** The cells behind the subject; a merged one counts for the columns that it covers. */
function valueCells(grid: SheetGrid, place: number) {
  const width = (grid[0]?.length ?? 0) - 2;
  const row = grid[place] ?? [];
  let covered = 0;
  let from = row.length;
  while (from > 0 && covered < width) {
    from -= 1;
    covered += Number(row[from]?.colSpan ?? 1);
  }
  return row.slice(from);
}

function analyse(records: readonly Suite[]): void {
  let failure: unknown;
  for (const [at, { content }] of records.entries()) {
    const { panes = [] } = content;
    const before = records[at - 1]?.content.panes;
    for (const [place, pane] of panes.entries()) {
      const { sheetData: grid = [] } = pane.content;
      if (!isAnalysis(pane)) continue;
      try {
        if (failure) throw failure;
        analysis_main({
          panes,
          grid,
          ...(before && { _panes: before, _grid: before[place]?.content.sheetData ?? [] }),
        });
      } catch (error) {
        failure = error;
        // What would stand there is the figure of another time.
        for (const cell of formulaCells(grid).values()) cell.value = undefined;
      }
    }
  }
  if (!failure) return;
  console.error('error', failure);
  const why = failure instanceof Error ? failure.message : String(failure);
  message.error(trStr(`分析表计算失败：${why}`, `The analysis could not be computed: ${why}`));
}
