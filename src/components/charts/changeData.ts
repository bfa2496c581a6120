import { businessDate } from '@/core/clock';
import { isEnglish } from '@/core/utilsI18n';
import type { ChartRow } from './periods';

const QUARTERS = ['一季度', '二季度', '三季度', '四季度'] as const;
const LETTERS = 'ABCD';
/** Years that a template counts; a slip in one of them must not fill the memory. */
const MOST_YEARS = 100;

/** From when to when; what isn't said is this year, and its quarters until now. */
export interface Periods {
  dateUnit?: string;
  startYear?: number | string;
  endYear?: number | string;
  /** "A" to "D". */
  startQuarter?: string;
  endQuarter?: string;
}

/** Adds what groups lack in the periods as zeros, and writes into `periods` where these begin and end. */
export function changeData(
  rows: (ChartRow & { _id?: string })[],
  periods: Periods,
  groups: readonly { name: string }[],
): void {
  const [year, month] = businessDate().split('-').map(Number) as [number, number];
  periods.startYear ??= year;
  periods.endYear ??= year;
  if (periods.dateUnit === 'quarter') {
    periods.startQuarter ??= 'A';
    periods.endQuarter ??= LETTERS[Math.ceil(month / 3) - 1];
  }
  for (const name of namesOf(periods)) {
    for (const { name: groupName } of groups) {
      if (rows.some((row) => row.name === name && row.groupName === groupName)) continue;
      rows.push({ groupName, name, _id: name, value: 0 });
    }
  }
}

function namesOf({ dateUnit, startYear, endYear, startQuarter = 'A', endQuarter = 'D' }: Periods): string[] {
  const [first, last] = [Number(startYear), Number(endYear)];
  const years = Array.from({ length: Math.min(Math.max(0, last - first + 1), MOST_YEARS) }, (_, at) => first + at);
  if (dateUnit === 'year') return years.map(String);
  if (dateUnit !== 'quarter') return [];
  const [from, to] = [LETTERS.indexOf(startQuarter), LETTERS.indexOf(endQuarter)];
  return years.flatMap((year) =>
    QUARTERS.filter((_, at) => (year > first || at >= from) && (year < last || at <= to)).map(
      (quarter) => `${year}${quarter}`,
    ),
  );
}

/** "2026Q1" for a quarter, which has a Chinese name; these texts are in the order of time. */
export function periodKey(name: string): string {
  const at = QUARTERS.findIndex((quarter) => name.endsWith(quarter));
  return at < 0 ? name : `${name.slice(0, 4)}Q${at + 1}`;
}

export const periodText = (name: string): string => (isEnglish() ? periodKey(name) : name);
