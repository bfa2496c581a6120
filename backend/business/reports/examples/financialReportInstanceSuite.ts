import { companyOf } from '@backend/story/customers';
import { released, year } from '@backend/story/records';
import { reasonPanes, reportedPanes } from '@backend/story/statements';

interface Period {
  yearsAgo: number;
  /** "year" when absent. */
  reportPeriod?: 'year' | 'halfYear' | 'month';
  reportIssue?: string;
  /** The share of the year that it covers. */
  share?: number;
  /** What is left of the year behind it. */
  left?: number;
  lastDay: string;
}

const PERIODS: readonly Period[] = [
  ...[4, 3, 2, 1].map((yearsAgo) => ({ yearsAgo, lastDay: '12月31日' })),
  { yearsAgo: 1, reportPeriod: 'halfYear', reportIssue: 'A', share: 0.47, left: 0.5, lastDay: '6月30日' },
  { yearsAgo: 1, reportPeriod: 'halfYear', reportIssue: 'B', share: 0.53, lastDay: '12月31日' },
  { yearsAgo: 1, reportPeriod: 'month', reportIssue: 'K', share: 0.09, left: 0.08, lastDay: '11月30日' },
];

const headerOf = (name: string, { yearsAgo, reportPeriod = 'year', reportIssue, lastDay }: Period) => ({
  name,
  displayName: name,
  reportIssueYear: year(-yearsAgo),
  reportPeriod,
  ...(reportIssue && { reportIssue }),
  reportProperties: '0',
  year: `${year(-yearsAgo)}年${lastDay}`,
  unit: '1',
  isBeginPeriod: '0',
  dataSource: '1',
  primaryMG: 'user-lina',
});

/** Statements come in the year after their period. */
const originOf = ({ yearsAgo }: Period) => ({
  by: 'lina',
  on: -(yearsAgo - 1) * 365,
  schemaUniqueCode: 'FinancialReportInstanceSuite',
});

/** How many years ago the last one was whose statements had come by that day. */
export const yearKnownOn = (on: number): number => Math.ceil(-on / 365) + 1;

/** What a customer with this turnover, in hundred millions, reported. */
const suitesOf = (custId: string, turnover: number, inOtherUnit?: Period) =>
  PERIODS.map((period, at) => {
    const unit = period === inOtherUnit ? '2' : '1';
    const capital = companyOf(custId).capital * 10;
    const header = headerOf('非医院财务报表', period);
    const panes = reportedPanes({ turnover, capital, unit, until: header.year, ...period });
    return released(
      `report${custId.slice(4)}${String.fromCharCode(97 + at)}`,
      { ...header, custId, unit, isBeginPeriod: '1', connectModel: 'reportSuite1', auditOpinion: '1' },
      { ...originOf(period), content: { templateId: 'reportSuite1', panes } },
    );
  });

const LAST_YEAR: Period = { yearsAgo: 1, lastDay: '12月31日' };

export const examples = [
  ...suitesOf('cust1001', 4.2, PERIODS[1]),
  ...suitesOf('cust1003', 1.2),
  released(
    'report1009a',
    { ...headerOf('无财报', LAST_YEAR), custId: 'cust1009' },
    {
      ...originOf(LAST_YEAR),
      content: { templateId: 'reportSuite0', panes: reasonPanes('审计尚未完成') },
    },
  ),
];
