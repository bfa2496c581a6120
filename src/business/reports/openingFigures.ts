/**
 * Opening figures that come from earlier reports. The template marks with each sheet into which column they go, from which
 * one they come, and of which report.
 */
import { multiply } from '@/core/money';
import { isEmptyValue } from '@/core/values';
import type { SheetCell, SheetGrid } from '@/forms/grid/sheet';
import { recomputed } from './analysis';
import { inTemplateRows, type SheetPane } from './panes';
import { earlierSuites } from './periods';
import type { Suite, SuiteHeader } from './suites';
import { yuanIn } from './units';

/**
 * The sheets with the closing figures of earlier reports as their opening ones, which can't be typed over. Where there is
 * no such report, what was carried over goes, and what was typed stays.
 */
export function withOpeningFigures(
  panes: readonly SheetPane[],
  header: SuiteHeader,
  suites: readonly Suite[],
): SheetPane[] {
  const carries = header.isBeginPeriod === '1' && Boolean(header.reportIssueYear && header.reportPeriod);
  const earlier = carries ? earlierSuites(header, suites) : {};
  return panes.map((pane) => {
    const from = (earlier as Record<string, Suite | undefined>)[String(pane.content.formData?.openingFrom)];
    const source = from?.content.panes?.find(({ content }) => content.formData?.name === pane.content.formData?.name);
    const closing = source && inTemplateRows(source.content.sheetData ?? []);
    const factor = yuanIn(from?.content.formData.unit) / yuanIn(header.unit);
    return changeOpenings(pane, panes, (cell, row, column) => {
      if (!closing) return cell.readOnly ? { ...cell, readOnly: false, value: null } : cell;
      const value = closing[row]?.[column]?.value;
      // Imported reports may hold an amount as a text.
      const amount = isEmptyValue(value) ? Number.NaN : multiply(value, factor);
      return { ...cell, readOnly: true, value: Number.isNaN(amount) ? (value ?? null) : amount };
    });
  });
}

/** As they are stored: what counts as an amount can be typed. */
export const withOpenCells = (panes: readonly SheetPane[]): SheetPane[] =>
  panes.map((pane) => changeOpenings(pane, panes, (cell) => (cell.readOnly ? { ...cell, readOnly: false } : cell)));

/** Gives each number in the opening column that is no sum, with its row in the template and the column it comes from. */
function changeOpenings(
  pane: SheetPane,
  panes: readonly SheetPane[],
  change: (cell: SheetCell, row: number, closingColumn: number) => SheetCell,
): SheetPane {
  const { formData = {}, sheetData = [] } = pane.content;
  const [opening, closing] = [columnOf(formData.openingColumn || 'C'), columnOf(formData.closingColumn || 'B')];
  if (!['yearEnd', 'samePeriod'].includes(String(formData.openingFrom)) || opening < 1 || closing < 1) return pane;
  const places = new Map(inTemplateRows(sheetData).map((row, at) => [row, at]));
  let isChanged = false;
  const grid: SheetGrid = sheetData.map((row) => {
    const cell = row[opening];
    const place = places.get(row);
    if (!place || cell?.type !== 'number' || cell.expr) return row;
    const next = change(cell, place, closing);
    if (next === cell) return row;
    isChanged = true;
    return row.with(opening, next);
  });
  if (!isChanged) return pane;
  return { ...pane, content: { ...pane.content, sheetData: recomputed(grid, panes) } };
}

const columnOf = (letter: unknown) =>
  String(letter ?? '')
    .trim()
    .toUpperCase()
    .charCodeAt(0) - 64;
