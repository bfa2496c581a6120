import type { Subject } from '@/business/ratings';
import type { FormValues } from '@/core/documents';
import { roundTo } from '@/core/money';

/** What the analyst compares over the years, in thousand yuan; `reportFigure` names them. */
const SUBJECTS: readonly Subject[] = ['revenues', 'netProfit', 'totalAssets', 'totalLiabilities'];

/** In percent. */
const RATIOS = [
  ['margin', 'netProfit', 'revenues'],
  ['debtRatio', 'totalLiabilities', 'totalAssets'],
] as const;

/** What the statements of a year say of a subject. */
export type YearFigures = (subject: Subject) => number | undefined;

/**
 * A row for each figure, with a column for each year: `year0` is the oldest. A year without a report stays empty. Behind
 * them stands `latest`, a part of a year.
 */
export function figureRows(years: readonly (YearFigures | undefined)[], latest?: YearFigures): FormValues[] {
  const rowOf = (subject: string, figure: (amountOf: YearFigures) => number | undefined) => ({
    id: subject,
    uniqueId: subject,
    subject,
    ...Object.fromEntries(years.map((amountOf, at) => [`year${at}`, amountOf && figure(amountOf)])),
    latest: latest && figure(latest),
  });
  return [
    ...SUBJECTS.map((subject) => rowOf(subject, (amountOf) => amountOf(subject))),
    ...RATIOS.map(([ratio, part, whole]) =>
      rowOf(ratio, (amountOf) => {
        const [one, all] = [amountOf(part), amountOf(whole)];
        return all && one !== undefined ? roundTo((one / all) * 100) : undefined;
      }),
    ),
  ];
}
