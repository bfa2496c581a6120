/** Which periods reports cover, and their order. */
import { sortBy } from 'lodash-es';
import type { Suite, SuiteHeader } from './suites';

const KINDS = ['year', 'halfYear', 'quarter', 'month'] as const;

/** Years first, then half-years, quarters and months, each from the oldest. Other kinds are left out. */
export function recordsSort(records: readonly Suite[]): Suite[] {
  const orderMark = ({ content: { formData } }: Suite) =>
    [formData.reportIssueYear, formData.reportPeriod === 'year' ? '' : formData.reportIssue, formData.reportProperties]
      .map((part) => part ?? '')
      .join('');
  return KINDS.flatMap((kind) =>
    sortBy(
      records.filter(({ content }) => content.formData.reportPeriod === kind),
      orderMark,
    ),
  );
}

/** The mark and the length of the numbers that stand behind the year: "2025-H1", "2025-J3", "2025-11". */
const SUFFIXES: Readonly<Record<string, readonly [mark: string, digits: number, issues: string]>> = {
  halfYear: ['H', 1, 'AB'],
  quarter: ['J', 1, 'ABCD'],
  month: ['', 2, 'ABCDEFGHIJKL'],
};

/** Nothing for a period that isn't known. */
export function periodLabel({ reportIssueYear, reportPeriod = '', reportIssue = '' }: SuiteHeader): string | undefined {
  if (reportPeriod === 'year') return String(reportIssueYear);
  const suffix = SUFFIXES[reportPeriod];
  if (!suffix) return undefined;
  const [mark, digits, issues] = suffix;
  const at = reportIssue.length === 1 ? issues.indexOf(reportIssue) : -1;
  return `${reportIssueYear}${at < 0 ? reportIssue : `-${mark}${String(at + 1).padStart(digits, '0')}`}`;
}

/** The month in which a report's period ends; nothing for a part of the year that isn't known. */
export function monthOf({ reportPeriod = '', reportIssue = '' }: SuiteHeader): number {
  const issues = SUFFIXES[reportPeriod]?.[2] ?? '';
  return reportIssue ? ((issues.indexOf(reportIssue) + 1) * 12) / issues.length || 0 : 0;
}

const same = (one: unknown, other: unknown) => String(one ?? '') === String(other ?? '');

/** Another report of the same template that covers the same period. Imported ones have no template, but its name. */
export function samePeriodAmong<Entered extends Pick<Suite, 'id' | 'content'>>(
  suites: readonly Entered[],
  { id, header, templateId }: { id?: string; header: SuiteHeader; templateId?: string },
): Entered | undefined {
  return suites.find(({ id: other, content }) => {
    const { formData } = content;
    return (
      other !== id &&
      (content.templateId && templateId ? content.templateId === templateId : same(formData.name, header.name)) &&
      (header.dataSource !== '1' || same(formData.custId, header.custId)) &&
      same(formData.reportIssueYear, header.reportIssueYear) &&
      same(formData.reportPeriod, header.reportPeriod) &&
      same(formData.reportProperties, header.reportProperties) &&
      (!header.reportIssue || same(formData.reportIssue, header.reportIssue))
    );
  });
}

/** The report of the whole year before, and that of the same period a year ago, both of the same nature. */
export function earlierSuites(header: SuiteHeader, suites: readonly Suite[]) {
  const lastYear = suites.filter(
    ({ content: { templateId, formData } }) =>
      same(templateId, header.connectModel) &&
      same(formData.custId, header.custId) &&
      same(formData.reportIssueYear, Number(header.reportIssueYear) - 1) &&
      same(formData.reportProperties, header.reportProperties),
  );
  const of = (period: string | undefined, issue?: string) =>
    lastYear.find(
      ({ content: { formData } }) =>
        formData.reportPeriod === period && (period === 'year' || same(formData.reportIssue, issue)),
    );
  return { yearEnd: of('year'), samePeriod: of(header.reportPeriod, header.reportIssue) };
}
