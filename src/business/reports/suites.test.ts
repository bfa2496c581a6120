/*
 * Checks the life of financial reports on small made-up ones: ordering and labelling periods,
 * refusing duplicates, merging several periods, carrying opening figures over, checks before
 * release, import, and joining the work of two people. The builders below produce a report with an
 * income statement as sheet 1 and an analysis as sheet 2, and the expected numbers follow from the
 * figures passed to them. Columns count from the name column, so A is index 1 of a row and B index
 * 2.
 */
import { expect, test, vi } from 'vitest';
import type { SheetCell, SheetGrid } from '@/forms/grid/sheet';
import { suiteIn } from './importing';
import { isSamePanes, merge, prepared } from './merging';
import { withOpenCells, withOpeningFigures } from './openingFigures';
import { addFigures } from './operationFigures';
import type { SheetPane } from './panes';
import { periodLabel, recordsSort, samePeriodAmong } from './periods';
import { brokenCheck, wrongSum } from './releaseChecks';
import { figuresOfBoth } from './simultaneous';
import type { Suite, SuiteHeader } from './suites';

/** A statement with a revenue, costs and their difference; beside them the figures of the year before. */
const statement = (revenue: number | null, costs: number | null): SheetGrid => {
  // Figures are typed in, so these cells are open; the differences below are formulas and
  // read-only.
  const amount = (value: number | null): SheetCell => ({ value, type: 'number', readOnly: false });
  const difference = (column: string): SheetCell => ({ expr: `${column}1-${column}2`, type: 'number', readOnly: true });
  // Column B gets its difference as a ready value beside the formula, while C has the formula
  // alone until something computes it.
  return [
    [{}, { value: 'A' }, { value: 'B' }, { value: 'C' }],
    [{ value: 1 }, { value: '一、营业收入' }, amount(revenue), amount(null)],
    [{ value: 2 }, { value: '成本' }, amount(costs), amount(null)],
    [
      { value: 3 },
      { value: '营业利润' },
      { ...difference('B'), value: (revenue ?? 0) - (costs ?? 0) },
      difference('C'),
    ],
  ];
};
/**
 * Divides the revenue of a period by that of the period before, which the underscores around the
 * sheet name refer to.
 */
const growth = (): SheetGrid => [
  [{}, { value: 'A' }, { value: 'B' }],
  [{ value: 1 }, { value: '增长' }, { expr: "'1'!B1/_'1'_!B1", type: 'number' }],
];
/**
 * Column C takes its opening figures from column B of the report at the end of the year before.
 */
const OPENING = { openingFrom: 'yearEnd', openingColumn: 'C', closingColumn: 'B' };

/**
 * The header passed in comes last and overrides the defaults, so a test names only what matters to
 * it.
 */
function suiteOf(header: SuiteHeader, sheetData = statement(null, null), analysis = growth()): Suite {
  const panes: SheetPane[] = [
    { key: 'income', content: { formData: { name: '利润表', analysis: '0', ...OPENING }, sheetData } },
    { key: 'analysis', content: { formData: { name: '分析', analysis: '1' }, sheetData: analysis } },
  ];
  const formData = { custId: 'one', reportPeriod: 'year', reportProperties: '0', unit: '1', ...header };
  // Year and issue make the id, such as 2021A, so reports of different periods in one test can be
  // told apart.
  const id = `${formData.reportIssueYear}${formData.reportIssue ?? ''}`;
  return { id, uniqueId: id, content: { templateId: 'template', formData, panes } };
}
/**
 * Skips the row number and the name, so index 0 is column B and index 1 column C.
 */
const valuesOf = (pane: SheetPane | undefined, row: number) =>
  pane?.content.sheetData?.[row]?.slice(2).map(({ value }) => value);

test('periods have their order and their labels', () => {
  const periods: [SuiteHeader, string][] = [
    [{ reportIssueYear: 2021, reportPeriod: 'year' }, '2021'],
    [{ reportIssueYear: 2020, reportPeriod: 'year', reportIssue: 'A' }, '2020'],
    [{ reportIssueYear: 2020, reportPeriod: 'halfYear', reportIssue: 'B' }, '2020-H2'],
    [{ reportIssueYear: 2021, reportPeriod: 'quarter', reportIssue: 'C' }, '2021-J3'],
    [{ reportIssueYear: 2019, reportPeriod: 'month', reportIssue: 'K' }, '2019-11'],
    [{ reportIssueYear: 2019, reportPeriod: 'month', reportIssue: 'X' }, '2019X'],
  ];
  // Issues are letters: K, the eleventh, gives month 11. X is no month and is shown as it is.
  for (const [header, label] of periods) expect(periodLabel(header)).toBe(label);
  // Takes the two yearly reports out, the later one first, so that the input below is out of
  // order.
  const [last, first, ...others] = periods.map(([header]) => suiteOf(header));
  // Years are sorted upwards and come before the shorter periods. The report with the period
  // 'week' is missing from the result.
  expect(recordsSort([...others, last, first, suiteOf({ reportPeriod: 'week' })] as Suite[])).toEqual([
    first,
    last,
    ...others,
  ]);
});

test.each([
  ['the same year', { reportIssueYear: '2021' }, true],
  ['another year', { reportIssueYear: '2022' }, false],
  ['another nature', { reportIssueYear: '2021', reportProperties: '1' }, false],
  ['another customer', { reportIssueYear: '2021', custId: 'two' }, false],
  ['the first half', { reportIssueYear: '2021', reportPeriod: 'halfYear', reportIssue: 'A' }, true],
  ['the second half', { reportIssueYear: '2021', reportPeriod: 'halfYear', reportIssue: 'B' }, false],
])('%s is entered once', (_, header, isTaken) => {
  // Stored are the year and the first half of 2021. The years of the cases are text while these
  // are numbers, and still have to match.
  const suites = [
    suiteOf({ reportIssueYear: 2021 }),
    suiteOf({ reportIssueYear: 2021, reportPeriod: 'halfYear', reportIssue: 'A' }),
  ];
  const { formData } = suiteOf({ dataSource: '1', ...header }).content;
  const among = (id?: string) => samePeriodAmong(suites, { id, header: formData, templateId: 'template' });
  expect(Boolean(among())).toBe(isTaken);
  // An import is looked up without a template and must find the same reports.
  const imported = samePeriodAmong(suites, { header: formData });
  expect(Boolean(imported)).toBe(isTaken);
  // A report never stands in its own way.
  expect(among(among()?.id)).toBeUndefined();
});

// The expected figures show the units: 30 in unit '2' become 300,000 and 200 in unit '3' become
// 200,000.
test('reports in different units stand side by side in yuan, again and again', () => {
  const template = suiteOf({});
  template.uniqueId = 'template';
  const stored = [
    suiteOf({ reportIssueYear: 2022 }, statement(330_000, 130_000)),
    suiteOf({ reportIssueYear: 2021, unit: '2' }, statement(30, 10)),
    suiteOf({ reportIssueYear: 2020, unit: '3' }, statement(200, 50)),
  ];
  const before = structuredClone(stored);
  // The second pass would multiply the figures again if the first had converted the stored reports
  // in place.
  for (const _ of ['first', 'second']) {
    const suites = prepared(stored, [template]);
    expect(isSamePanes(suites)).toBe(true);
    const [income, analysis] = merge(suites)?.content.panes ?? [];
    // Each period contributes its columns B and C, the oldest first; C is empty in all three.
    expect(valuesOf(income, 1)).toEqual([200_000, null, 300_000, null, 330_000, null]);
    // The filter drops the empty differences of column C. For 2020 this leaves (200 - 50) * 1000 =
    // 150,000.
    expect(valuesOf(income, 3)?.filter(Boolean)).toEqual([150_000, 200_000, 200_000]);
    // The oldest period has none before it. Then 300,000 / 200,000 = 1.5 and 330,000 / 300,000 =
    // 1.1.
    expect(valuesOf(analysis, 1)).toEqual([null, 1.5, 1.1]);
  }
  expect(stored).toEqual(before);
  const [row = []] = statement(1, 1).slice(1, 2);
  // One more row than the others is enough for the sheets not to count as the same.
  const longer = suiteOf({ reportIssueYear: 2023 }, [...statement(1, 1), row]);
  expect(isSamePanes([...stored, longer])).toBe(false);
});

test('an analysis that fails shows no figure of another time', () => {
  vi.spyOn(console, 'error').mockImplementation(() => undefined);
  const broken = growth();
  // The statement has no row 40, so the formula can't be computed. The 7 is the earlier figure
  // that must not show up in its place.
  Object.assign(broken[1]?.[2] ?? {}, { expr: "'1'!B40+1", value: 7 });
  const merged = merge([suiteOf({ reportIssueYear: 2021 }, statement(1, 1), broken)]);
  expect(valuesOf(merged?.content.panes?.[1], 1)).toEqual([undefined]);
});

test('opening figures come from the year before, in the unit of the report, and stay typeable where there is none', () => {
  const header: SuiteHeader = { ...suiteOf({ reportIssueYear: 2022, unit: '2' }).content.formData };
  // These two settings ask for figures to be carried over; the model names the template that the
  // reports were made with.
  const carrying = { ...header, isBeginPeriod: '1', connectModel: 'template' };
  const typed = statement(5, 2);
  // A typed opening figure, which is replaced where a year before is found and kept where none is.
  Object.assign(typed[1]?.[3] ?? {}, { value: 3 });
  const { panes = [] } = suiteOf({}, typed).content;
  const suites = [suiteOf({ reportIssueYear: 2021 }, statement(30_000, 10_000))];
  // Figures may be stored as text with separators and must still be read as numbers.
  Object.assign(suites[0]?.content.panes?.[0]?.content.sheetData?.[1]?.[2] ?? {}, { value: '30,000' });

  const carried = withOpeningFigures(panes, carrying, suites);
  // 30,000 and 10,000 in yuan are 3 and 1 in the unit of the new report, and the difference is
  // computed as 2.
  expect([1, 2, 3].map((row) => valuesOf(carried[0], row)?.[1])).toEqual([3, 1, 2]);
  expect(carried[0]?.content.sheetData?.[1]?.[3]?.readOnly).toBe(true);
  expect(withOpenCells(carried)[0]?.content.sheetData?.[1]?.[3]).toMatchObject({ readOnly: false, value: 3 });
  // Of another year nothing is known: what was carried over goes, what was typed stays.
  const other = { ...carrying, reportIssueYear: 2030 };
  expect(valuesOf(withOpeningFigures(carried, other, suites)[0], 1)).toEqual([5, null]);
  expect(valuesOf(withOpeningFigures(panes, other, suites)[0], 1)).toEqual([5, 3]);
});

test('a release is refused for sums that were typed over and for equations that fail', () => {
  const { panes = [] } = suiteOf({}, statement(100, 40)).content;
  // The message stands in plain quotes, so ${...} reaches the check as text and is filled in
  // there: 100 - 40 gives 60.00.
  const check = (equation: string, message = "差${'1'!B1-'1'!B2}") =>
    brokenCheck([{ sheet: 1, equation, message }], panes);
  // 100 = 40 + 60 holds, and a check that holds yields no message.
  expect(check('B1=B2+B3')).toBeUndefined();
  expect(check('B1=B2')).toBe('差60.00');
  expect(check('B1=B2', "差${'1'!B40}")).toBe('差-');
  // C1 is empty and can't be divided by, so the message names the row instead of the difference.
  expect(check('B1/C1=B2')).toBe('一、营业收入不能为空和0！！！');
  expect(check('B1')).toMatch(/校验规则有误/);
  const [, , costs] = panes[0]?.content.sheetData ?? [];
  Object.assign(costs?.[2] ?? {}, { value: '待定' });
  expect(check('B1=B2+B3')).toBe('成本应为数字：待定');
  // Put back, because the panes are shared with the check of the sums below.
  Object.assign(costs?.[2] ?? {}, { value: 40 });

  expect(wrongSum(panes)).toBeUndefined();
  // One hundredth off the computed 60 is already refused.
  Object.assign(panes[0]?.content.sheetData?.[3]?.[2] ?? {}, { value: 60.01 });
  expect(wrongSum(panes)).toBe('营业利润校验不通过，请重新计算！');
});

test('key figures are read by their subjects', () => {
  const received = suiteOf({ reportIssueYear: 2021, unit: '3' }, statement(100, 40));
  const row = { received, content: { formData: {} } };
  // Writes into the rows it is given. The second row has no report received and must be passed
  // over without failing.
  addFigures([row, { content: { formData: {} } }]);
  // In unit '3' the 100 and 60 become 100,000 and 60,000, and the year turns into text.
  expect(row.content.formData).toEqual({ operatingReceipt: 100_000, operatingProfit: 60_000, reportIssueYear: '2021' });
});

// Texts come from files and may hold anything, so each case must give undefined instead of
// throwing. The last two are well-formed but have numbers far too large for a sheet.
test.each([
  ['no JSON', '{'],
  ['another record', '{"content":{"formData":{}}}'],
  [
    'a sheet without cells',
    '{"content":{"formData":{},"panes":[{"key":"1","content":{"formData":{},"sheetData":[1]}}]}}',
  ],
  ...['"colSpan":1e9', '"templateRow":1e9'].map((cell) => [
    `a sheet that nobody could open (${cell})`,
    `{"content":{"formData":{},"panes":[{"key":"1","content":{"formData":{},"sheetData":[[{${cell}}]]}}]}}`,
  ]),
])('%s is no report to import', (_, text) => expect(suiteIn(text)).toBeUndefined());

test('a report that was downloaded can be imported', () => {
  const { content, ...record } = suiteOf({ name: '年报' }, statement(1, 2));
  // The import returns the content of the record, not the record itself.
  expect(suiteIn(JSON.stringify({ ...record, content }))).toMatchObject({ formData: { name: '年报' } });
});

test('two people who fill in one report keep the figures of both, and its sums count them', () => {
  // Changes a copy, so that the stored report and both edited ones share no cells.
  const withCell = (content: Suite['content'], row: number, value: number): Suite['content'] => {
    const copy = structuredClone(content);
    Object.assign(copy.panes?.[0]?.content.sheetData?.[row]?.[2] ?? {}, { value });
    return copy;
  };
  const { content } = suiteOf({ reportIssueYear: '2021' }, statement(500, 100));
  // One person changes the revenue to 700, the other the costs to 300, so no cell was filled in by
  // both.
  const [mine, theirs] = [withCell(content, 1, 700), withCell(content, 2, 300)];
  const both = figuresOfBoth(content, mine, theirs);
  expect([1, 2, 3].map((row) => valuesOf(both?.panes?.[0], row)?.[0])).toEqual([700, 300, 400]);

  // Here both have changed the revenue, to 700 and to 800, and neither figure may win silently.
  expect(figuresOfBoth(content, mine, withCell(content, 1, 800))).toBeUndefined();
  const shorter = structuredClone(theirs);
  // Without the revenue row the rows no longer match by position, so nothing is joined.
  shorter.panes?.[0]?.content.sheetData?.splice(1, 1);
  expect(figuresOfBoth(content, mine, shorter)).toBeUndefined();
});
