/** What ratings read in a customer's yearly statements. Amounts are brought to thousand yuan, whatever the unit of a report. */
import type { CustomerId } from '@/business/customers';
import { inTemplateRows, isAnalysis, NON_HOSPITAL, SUITES, type Suite, yuanIn } from '@/business/reports';
import { released, strict, whereForm } from '@/core/documents';
import { addAmounts, multiply, readAmount, roundTo, sumOf } from '@/core/money';
import { isEmptyValue } from '@/core/values';
import type { SheetCell } from '@/forms/grid/sheet';

/** The newest year first. */
export async function getFinancialReportList(custId: CustomerId): Promise<Suite[]> {
  const reports = await strict.getDocumentsByCondition<Suite>({
    payLoad: {
      ...released(SUITES),
      searchFactors: whereForm({ custId, reportPeriod: 'year', name: NON_HOSPITAL }),
    },
  });
  return reports.map(inThousands).sort((one, other) => yearOf(other) - yearOf(one));
}

const yearOf = ({ content }: Suite): number => Number(content.formData.reportIssueYear);

const THOUSAND = '3';

export function inThousands(report: Suite): Suite {
  const { formData, panes = [] } = report.content;
  const factor = yuanIn(formData.unit) / 1000;
  const scaled = (cell: SheetCell): SheetCell =>
    cell.type !== 'number' || cell.percent || isEmptyValue(cell.value)
      ? cell
      : { ...cell, value: multiply(cell.value, factor) };
  const inOneUnit = panes.map((pane) => {
    const grid = inTemplateRows(pane.content.sheetData ?? []);
    const sheetData = isAnalysis(pane) ? grid : grid.map((row) => row.map(scaled));
    return { ...pane, content: { ...pane.content, sheetData } };
  });
  return { ...report, content: { ...report.content, formData: { ...formData, unit: THOUSAND }, panes: inOneUnit } };
}

const SUBJECTS = {
  revenues: ['营业收入', 'Sales'],
  netProfit: ['四、净利润', 'Net Profit'],
  totalAssets: ['资产总计', 'Total Assets'],
  totalLiabilities: ['负债合计', 'Total Liabilities'],
  depreciation: ['折旧与摊销', 'Depreciation and Amortization'],
  inventory: ['存货合计', 'Inventory'],
  longTermBankDebt: ['长期借款', 'LT Debt - Bank'],
  otherLongTermDebt: ['其他长期借款', 'LT Debt - Other'],
  longTermLeases: ['资本租赁债务-长期', 'Capital Lease Obligations - LTP'],
  shortTermLoans: ['短期借款', 'Short-term Loan'],
  otherShortTermLoans: ['其他短期贷款', 'ST Loans - Other'],
  currentLongTermDebt: ['一年内到期的非流动负债', 'Current Portion of Long Term Debt'],
  currentLeases: ['资本租赁债务', 'Capital Lease Obligations - CP'],
  endorsements: ['或有负债', 'Contingents: Endorsements'],
  likelyGuarantees: ['担保', 'Guarantees - call likely'],
  otherGuarantees: ['担保-其他', 'Guarantees - others'],
  otherContingents: ['或有负债-其他', 'Contingents: Others'],
} as const;

export type Figure = SheetCell['value'];
export type Subject = keyof typeof SUBJECTS;

/** The first row with that subject, on whichever sheet; the empty text when there is none. */
export function figureOf({ content: { panes = [] } }: Suite, subject: Subject): Figure {
  const names: readonly string[] = SUBJECTS[subject];
  for (const [, name, cell] of panes.flatMap(({ content }) => content.sheetData ?? [])) {
    if (cell && names.includes(String(name?.value))) return cell.type === 'number' ? numberIn(cell) : cell.value;
  }
  return '';
}

const numberIn = (cell: SheetCell | undefined): number => (isEmptyValue(cell?.value) ? 0 : readAmount(cell?.value));

const sumOfSubjects = (report: Suite, subjects: readonly Subject[]): number =>
  addAmounts(...subjects.map((subject) => figureOf(report, subject)));

/** The first column with values; rows are counted from 1, sheets from 1. */
const valueAt = ({ content: { panes = [] } }: Suite, sheet: number, row: number): number =>
  numberIn(panes[sheet - 1]?.content.sheetData?.[row]?.[2]);

/** Funds from operations: what the year earned before depreciation. */
const fundsOf = (report: Suite): number => sumOfSubjects(report, ['netProfit', 'depreciation']);

const debtOf = (report: Suite): number =>
  roundTo(
    sumOfSubjects(report, [
      'longTermBankDebt',
      'otherLongTermDebt',
      'longTermLeases',
      'shortTermLoans',
      'otherShortTermLoans',
      'currentLongTermDebt',
      'currentLeases',
    ]),
  );

const daysOf = (balance: number, perYear: number): number => (365 * balance) / perYear;

/** What the last years are compared by. */
export const YEARLY = {
  revenues: (report) => figureOf(report, 'revenues'),
  FFO: fundsOf,
  totalDebt: debtOf,
  FFODTotalDebt: (report) => fundsOf(report) / debtOf(report),
  ARDays: (report) => {
    const [gross, allowance, notes, longTerm] = [15, 16, 18, 50].map((row) => valueAt(report, 1, row));
    return daysOf(addAmounts(gross, -(allowance ?? 0), notes, longTerm), valueAt(report, 2, 3));
  },
  inventoryDays: (report) => daysOf(Number(figureOf(report, 'inventory')), Number(figureOf(report, 'revenues'))),
  APDays: (report) => daysOf(addAmounts(valueAt(report, 1, 70), valueAt(report, 1, 73)), valueAt(report, 2, 6)),
} satisfies Record<string, (report: Suite) => Figure>;

export interface YearRow {
  id: string;
  month: string;
  year: number | string;
  /** The average can be corrected by hand. */
  cellEdit?: true;
  [figure: string]: unknown;
}

/** A row for each year, the figures of a year without a report empty, and their average over three years. */
export function yearRows(
  years: readonly number[],
  names: readonly string[],
  figuresOf: (year: number) => Readonly<Record<string, unknown>> | undefined,
): YearRow[] {
  const time = Date.now();
  const rows = years.map((year, at): YearRow => {
    const figures = figuresOf(year) ?? {};
    const shown = Object.fromEntries(names.map((name) => [name, figures[name] ?? '']));
    return { id: `${time}_${at}`, month: '12', year, ...shown };
  });
  // Where no year has a figure, there is nothing to take an average of.
  const isKnown = (name: string) => rows.some((row) => !isEmptyValue(row[name]));
  const averages = Object.fromEntries(names.map((name) => [name, isKnown(name) ? sumOf(rows, name) / 3 : '']));
  return [...rows, { id: `${time}_3`, month: '3 year', year: 'Average', ...averages, cellEdit: true }];
}

export const reportOf = (reports: readonly Suite[], year: number): Suite | undefined =>
  reports.find((report) => yearOf(report) === year);

export const figuresFrom = (report: Suite): Record<string, Figure> =>
  Object.fromEntries(Object.entries(YEARLY).map(([name, figure]) => [name, figure(report)]));

/** How large the customer is, and how its funds compare to its debts and those that it may get. The newest report is first. */
export function sizeAndDebt(reports: readonly Suite[], custTotalLimit: number): { size?: number; debt?: number } {
  const [newest] = reports;
  if (!newest) return {};
  const contingent = sumOfSubjects(newest, ['endorsements', 'likelyGuarantees', 'otherGuarantees', 'otherContingents']);
  const owed = debtOf(newest) + custTotalLimit / 1000 + contingent / 2;
  return {
    size: roundTo(sumOf(reports, (report) => figureOf(report, 'revenues')) / 3),
    // Whoever owes nothing has nothing to cover.
    debt: owed ? fundsOf(newest) / owed : undefined,
  };
}
