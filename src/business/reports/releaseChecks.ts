/** What speaks against the release of a report: sums that don't fit, and equations that its template asks for. */
import { multiply, numFormat, roundTo } from '@/core/money';
import { trStr } from '@/core/utilsI18n';
import { parseFormula } from '@/forms/grid/formula';
import type { SheetGrid } from '@/forms/grid/sheet';
import { cellNamed, formulaCells } from '@/forms/grid/sheetCalc';
import { getValueFromOtherSheet, recomputed } from './analysis';
import { inTemplateRows, isAnalysis, type SheetPane } from './panes';
import type { ReleaseCheck } from './suites';

const isSame = (one: number, other: number) => roundTo(one - other) === 0;

/** Names the first sum that isn't what its formula gives. */
export function wrongSum(panes: readonly SheetPane[]): string | undefined {
  for (const { content } of panes.filter((pane) => !isAnalysis(pane))) {
    const stored = content.sheetData ?? [];
    const computed = recomputed(stored, panes);
    for (const [key] of formulaCells(stored)) {
      const [now, then] = [cellNamed(key, computed)?.value, cellNamed(key, stored)?.value];
      // A formula that can't be computed passes.
      if (typeof now !== 'number' || isSame(now, Number(then ?? 0))) continue;
      return trStr(
        `${labelOf(key, stored)}校验不通过，请重新计算！`,
        `${labelOf(key, stored)} doesn't match its formula, please compute it anew!`,
      );
    }
  }
  return undefined;
}

/** The sheet that a check reads and both sides of its equation; nothing when one of them is missing. */
function readCheck({ sheet, equation = '' }: ReleaseCheck, panes: readonly SheetPane[]) {
  const grid = inTemplateRows(panes[Number(sheet) - 1]?.content.sheetData ?? []);
  const [left, right, ...more] = equation.split('=').map((side) => parseFormula(side));
  return left && right && !more.length && grid.length ? { grid, left, right } : undefined;
}

const malformed = ({ sheet, equation }: ReleaseCheck) =>
  trStr(
    `校验规则有误，请修改财报模板：${sheet} ${equation}`,
    `A check of the report template is malformed: ${sheet} ${equation}`,
  );

/** Names the first check of a template that can't be read, or names cells that its sheet doesn't have. */
export function malformedCheck(checks: readonly ReleaseCheck[], panes: readonly SheetPane[]): string | undefined {
  const wrong = checks.find((check) => {
    const { grid, left, right } = readCheck(check, panes) ?? {};
    return !grid || [left, right].some((side) => [...(side?.names ?? [])].some((name) => !cellNamed(name, grid)));
  });
  return wrong && malformed(wrong);
}

/** Says what the first equation that fails has to say. */
export function brokenCheck(checks: readonly ReleaseCheck[], panes: readonly SheetPane[]): string | undefined {
  for (const check of checks) {
    const { equation = '', message = '' } = check;
    const read = readCheck(check, panes);
    if (!read) return malformed(check);
    const { grid, left, right } = read;
    const divisor = [...equation.matchAll(/\/\s*([A-Z]\d+)/g)].find(
      ([, key = '']) => !Number(cellNamed(key, grid)?.value),
    );
    if (divisor?.[1]) {
      const label = labelOf(divisor[1], grid);
      return trStr(`${label}不能为空和0！！！`, `${label} must be neither empty nor 0!`);
    }
    const valueAt = (name: string) => cellNamed(name, grid)?.value || 0;
    const text = [...left.names, ...right.names].find((name) => Number.isNaN(multiply(valueAt(name))));
    if (text) {
      const [label, value] = [labelOf(text, grid), valueAt(text)];
      return trStr(`${label}应为数字：${value}`, `${label} must be a number: ${value}`);
    }
    if (!isSame(left.evaluate(valueAt), right.evaluate(valueAt))) {
      return changeMessage(message, panes) || trStr(`校验不通过：${equation}`, `This doesn't hold: ${equation}`);
    }
  }
  return undefined;
}

/** Puts figures into a message: "相差${'1'!B53-'1'!B93}". */
export const changeMessage = (message: string, panes: readonly SheetPane[]): string =>
  message.replace(/\$\{([^}]*)\}/g, (placeholder, expression: string) => {
    const formula = parseFormula(expression);
    if (!formula) return placeholder;
    try {
      const figure = formula.evaluate((expr) => getValueFromOtherSheet({ expr, panes }));
      return numFormat(figure, 2);
    } catch {
      // What the message says is worth more than the figure that it lacks.
      return '-';
    }
  });

/** The nearest text to the left of a cell: what its row is about. */
function labelOf(key: string, grid: SheetGrid): string {
  const row = grid[Number(key.slice(1))] ?? [];
  const before = row.slice(1, key.charCodeAt(0) - 64).map(({ value }) => value);
  return String(before.findLast((value) => typeof value === 'string' && value) ?? key);
}
