/**
 * Figures of a customer's report at which somebody should look: percentages that changed too much from one period to the
 * next, and amounts that don't fit together. The periods are the columns of a row.
 */
import { multiply, readAmount } from '@/core/money';
import { trStr } from '@/core/utilsI18n';
import { isEmptyValue } from '@/core/values';
import type { CellMark, Marks } from '@/forms/grid/SheetTable';
import type { SheetCell, SheetGrid, Standard, WarnInfo } from '@/forms/grid/sheet';
import { shownText } from '@/forms/grid/typing';

/** The row of a cell, and its place in it. */
interface Position {
  row: number;
  col: number;
}

/** The cells of a customer's sheet to look at, and why. */
export function warningsIn(grid: SheetGrid): Marks {
  const marks = new Map<SheetCell, CellMark>();
  for (const [row, cells] of grid.entries()) {
    for (const [col, cell] of cells.entries()) {
      const mark = warningOf(cell, grid, { row, col });
      if (mark) marks.set(cell, mark);
    }
  }
  return marks;
}

function warningOf(cell: SheetCell, grid: SheetGrid, position: Position): CellMark | undefined {
  const { warnInfo, articulationWarn = '' } = cell;
  if (qualifies(cell) && warnInfo) {
    const text = shownText(cell);
    const reasons = [
      isWarn(warnInfo, text) && trStr('变动超出允许范围', 'Changed beyond the allowed range'),
      isContinuityChange(warnInfo, text, grid, position) && trStr('连续多期变动异常', 'Unusual changes in a row'),
      isLastChangeWarn(warnInfo, grid, position) && trStr('上期变动异常', 'Unusual change in the period before'),
    ].filter(Boolean);
    return reasons.length ? { reason: reasons.join(trStr('；', '; ')) } : undefined;
  }
  if (!articulationWarn || !holds(articulationWarn, grid, position)) return undefined;
  return { text: TICK, reason: `${trStr('勾稽提醒：', 'Figures to check: ')}${articulationWarn}` };
}

const qualifies = (cell?: SheetCell): cell is SheetCell => Boolean(cell?.type && cell.percent);
const pointsOf = ({ value }: SheetCell): number => multiply(value, 100);

/** Whether a percentage, as it is shown, lies outside of the allowed change. */
export function isWarn({ up, down }: WarnInfo, shown: string): boolean {
  const change = Number(shown.replace(/[%,]/g, ''));
  if (up && down) return change > up || change < -down;
  if (up && isEmptyValue(down)) return change > up || change < 0;
  return Boolean(down) && isEmptyValue(up) && (change > 0 || change < -Number(down));
}

/** Whether as many periods in a row as the standard says, this one among them, all pass it. */
export function isContinuityChange(
  { warnStandard, continuityChangeValue: threshold }: WarnInfo,
  _shown: string,
  grid: SheetGrid,
  { row, col }: Position,
): boolean {
  const count = Number(warnStandard?.numberValue);
  if (!warnStandard || !(count > 0) || threshold === 0) return false;
  const passes = Array.from({ length: 2 * count - 1 }, (_, at) => {
    const cell = grid[row]?.[col - count + 1 + at];
    return qualifies(cell) && isExceedStandard(warnStandard.selectValue, pointsOf(cell), threshold);
  });
  return Array.from({ length: count }, (_, from) => passes.slice(from, from + count)).some((all) => all.every(Boolean));
}

/** Whether the period before has changed by more than the standard. */
export function isLastChangeWarn({ lastChangeWarn }: WarnInfo, grid: SheetGrid, { row, col }: Position): boolean {
  const cell = grid[row]?.[col - 1];
  if (!lastChangeWarn || !qualifies(cell)) return false;
  return isExceedStandard(lastChangeWarn.selectValue, pointsOf(cell), lastChangeWarn.numberValue);
}

/** Changes and thresholds are in percentage points. */
export function isExceedStandard(kind: Standard['selectValue'], change: number, threshold?: number | null): boolean {
  if (isEmptyValue(threshold)) return kind === 'up' ? change > 0 : change < 0;
  if (kind === 'up' || kind === 'high') return change > threshold;
  if (kind === 'down') return change < -threshold;
  return kind === 'low' && change < threshold;
}

const TICK = '√';

/** Whether the figures of the cell's column meet its condition; the cell then holds a tick, which stays. */
export function isArticulationWarn(condition: string, grid: SheetGrid, { row, col }: Position): boolean {
  const isMet = holds(condition, grid, { row, col });
  const cell = grid[row]?.[col];
  if (isMet && cell) cell.value = TICK;
  return isMet;
}

/** "A3>A7,A5>0;A8<A9": one of the alternatives, with all of its comparisons. The letters name no column. */
const COMPARISON = /^[A-Z](\d+)([<>])(?:[A-Z](\d+)|0)$/;

export const isCondition = (text: string): boolean => text.split(/[;,]/).every((part) => COMPARISON.test(part));

const holds = (condition: string, grid: SheetGrid, { col }: Position): boolean =>
  condition.split(';').some((comparisons) =>
    comparisons.split(',').every((comparison) => {
      const [matched, left, operator, right] = comparison.match(COMPARISON) ?? [];
      if (!matched) return false;
      const [one, other] = [amountAt(grid, Number(left), col), right ? amountAt(grid, Number(right), col) : 0];
      return operator === '>' ? one > other : one < other;
    }),
  );

/** Compares with nothing when the row is missing or holds a text. */
function amountAt(grid: SheetGrid, row: number, col: number): number {
  const cells = grid[row];
  if (!cells) return Number.NaN;
  const value = cells[col]?.value;
  return isEmptyValue(value) ? 0 : readAmount(value);
}
