/** The units in which reports state their amounts. */
import { multiply } from '@/core/money';
import { englishIfKnown, trStr } from '@/core/utilsI18n';
import type { SheetCell } from '@/forms/grid/sheet';
import { computeSheet } from './analysis';
import { isAnalysis } from './panes';
import type { Suite } from './suites';

const UNITS: Readonly<Record<string, readonly [yuan: number, name: string]>> = {
  2: [10_000, '万元'],
  3: [1000, '千元'],
};

/** One is a yuan, as every unit that isn't known. */
export const yuanIn = (unit: string | undefined): number => UNITS[unit ?? '']?.[0] ?? 1;
export const unitText = (unit: string | undefined): string => {
  const name = UNITS[unit ?? '']?.[1] ?? '元';
  return trStr(`金额单位：${name}`, `Unit: ${englishIfKnown(name)}`);
};

/** Brings the figures of a suite to yuan, in place, so that several stand side by side. */
export function toYuan({ content: { formData, panes = [] } }: Suite): void {
  const { unit } = formData;
  const factor = yuanIn(unit);
  if (factor === 1) return;
  const grids = panes.filter((pane) => !isAnalysis(pane)).map(({ content }) => content.sheetData ?? []);
  for (const cell of grids.flat(2)) if (isAmount(cell)) cell.value = multiply(cell.value, factor);
  // Amounts in thousands keep the sums that were stored with them.
  if (unit === '2') for (const grid of grids) computeSheet(grid, panes);
  formData.unit = '1';
}

const isAmount = ({ value, type, readOnly, expr, percent }: SheetCell): boolean =>
  ((readOnly === false && type === 'number') || Boolean(expr)) && !percent && !Number.isNaN(multiply(value));
