/*
 * Takes the configured template of the schedule through its three uses: columns laid out by year,
 * the check for lists that lack rows, and the round trip through a workbook. `scheduleOf` gives
 * the tests a template wrapped for a chosen year. The last test depends on its order: it downloads
 * a workbook, fills in the very same sheets, imports them, and then spoils one row to see the
 * import refused.
 */
import { expect, test, vi } from 'vitest';
import { getTemplateByCode } from '@/admin/templates';
import type { TemplateRecord } from '@/admin/templates/types';
import type { FormValues } from '@/core/documents';
import { saveAs } from '@/core/request';
import { keepLanguage } from '@/core/utilsI18n';
import { readWorkbook } from '@/files/workbook';
import { startServer } from '@/testing';
import { missingList } from './listCheck';
import { doImportExcel, onTemplateDownload } from './workbook';
import { wrapProjectsInOperationSchema, yearOf } from './years';

// The rest of the module stays real. Only saving is replaced, so that the blob meant for the user
// can be picked up from the recorded call.
vi.mock('@/core/request', async (original) => ({ ...(await original<object>()), saveAs: vi.fn() }));
startServer({ user: 'zhangwei' });

/**
 * The wrapping is done on a clone, so the years of one test can't show up in the template that
 * another one gets.
 */
const scheduleOf = async (year: number): Promise<TemplateRecord> =>
  wrapProjectsInOperationSchema(
    structuredClone((await getTemplateByCode('documentAttached')) as TemplateRecord),
    true,
    year,
  );

test('lists have a column for each year, under which it is stored', async () => {
  const { properties = {} } = (await scheduleOf(2024)).content.schema;
  // Columns by year are known by their leading digit. A total over a field that has no column is
  // ruled out on the way.
  const columns = (list: string) => {
    const { displayColumns = {}, totalUpFields = [] } = properties[list]?.items?.listSchema ?? {};
    expect(totalUpFields.every((name) => name in displayColumns)).toBe(true);
    return Object.keys(displayColumns).filter((name) => /^\d/.test(name));
  };
  // Projects run from the year before to two years after: 2024 gives 2023 to 2026. Subsidies look
  // back three years, with two columns for each, and have a single one for the year itself.
  expect(columns('projectsInOperation_list')).toEqual(['2023', '2024', '2025', '2026']);
  expect(columns('FinancialSubsidies_list')).toEqual([
    '2021entry',
    '2021receipt',
    '2022entry',
    '2022receipt',
    '2023entry',
    '2023receipt',
    '2024received',
  ]);
  expect(properties.FinancialSubsidies_list?.items?.properties?.['2021entry']?.description).toBe('2021入账数额(万元)');
});

// The year moves back just far enough to show the oldest figure. Projects of 2025 still fit under
// 2026, whose columns begin a year earlier, while those of 2023 need 2024. A subsidy received in
// 2023 has its column only under 2023 itself, which wins over the later project.
test.each<[FormValues, number]>([
  [{}, 2026],
  [{ projectsInOperation_list: [{ 2025: 1, 2026: 2 }] }, 2026],
  [{ projectsInOperation_list: [{ 2023: 1, 2026: 2 }] }, 2024],
  [{ FinancialSubsidies_list: [{ '2023received': 5 }], projectsInOperation_list: [{ 2024: 1 }] }, 2023],
])('the figures of %o show in the columns of %i', (schedule, year) => expect(yearOf(schedule, 2026)).toBe(year));

/**
 * Shareholders are asked of everybody before the configured checks, so without this row those
 * checks would never be reached.
 */
const shareholders = { ownershipStructure_list: [{}] };
test.each<[FormValues, string, string | undefined]>([
  [{}, '0', 'ownershipStructure_list'],
  [{ ...shareholders, showSalesDetails: 1 }, '0', 'salesDetails_list'],
  [{ ...shareholders, showSalesDetails: '0' }, '0', undefined],
  // A hospital isn't asked for it.
  [{ ...shareholders, showSalesDetails: '1' }, '2', undefined],
])('of %o, a customer of the field %s still lacks %s', async (formData, businessUnit, list) => {
  const { schema } = (await scheduleOf(2026)).content;
  expect(missingList(schema, formData, { businessUnit })?.list).toBe(list);
});

test('the workbook offers the labels of codes in the language of the page, and brings back codes', async () => {
  keepLanguage('en-US');
  const { schema } = (await scheduleOf(2026)).content;
  // A list whose flag is "0" gets its sheet too, so that it can still be filled in; the import
  // below then turns `showSupplier` to "1".
  await onTemplateDownload(schema, { showSupplier: '0', showConstructionInProgress: '1' });
  const workbook = await readWorkbook(vi.mocked(saveAs).mock.lastCall?.[0] as Blob);
  expect(workbook.worksheets.map(({ name }) => name)).toEqual(['上年五大供应商', '在建工程明细']);
  const [suppliers, constructions] = workbook.worksheets;
  // Row 101 stands for the rows far below the heading, which have to offer the same choices as the
  // first.
  expect(suppliers?.getCell('E101').dataValidation.formulae).toEqual(['"At once,30 days,60 days,90 days,180 days"']);

  // Row 1 holds the headings, and `splice` puts five values in place of the cells from column 1
  // on.
  suppliers?.getRow(2).splice(1, 5, '粤华客车制造厂', 3200, 45, '3 to 5 years', '60 days');
  constructions?.getRow(2).splice(1, 5, '新车场', 900, 'Structure', 'Installation', 300);
  // The first three cells stay blank, which makes this row a second piece of work of the project
  // above and not a project of its own.
  constructions?.getRow(3).splice(4, 2, 'Interior', 100);
  // Writes the workbook anew at each call, so that changes made to the sheets in between are part
  // of the next import.
  const filled = async () => new Blob([await workbook.xlsx.writeBuffer()]);
  // A column of another year, and a sheet that no list has.
  suppliers?.getRow(1).splice(9, 1, '2019');
  suppliers?.getRow(2).splice(9, 1, 7);
  workbook.addWorksheet('其他');
  const { lists, leftOut } = await doImportExcel(await filled(), schema);
  // What was left out may be named with its sheet in front, so only the part after the last colon
  // is compared.
  expect(leftOut.map((name) => name.split(': ').at(-1))).toEqual(['其他', '2019']);
  expect(JSON.stringify(lists)).not.toContain('2019');
  expect(lists).toMatchObject({
    showSupplier: '1',
    supplier_list: [
      { supplierName: '粤华客车制造厂', purchaseAmount: 3200, cooperationYears: '3', settlementPeriod: '3' },
    ],
    ConstructionInProgress_list: [
      { progress: '1', progressWorksList: [{ progressItem: '3', investedAmount: 300 }, { progressItem: '2' }] },
    ],
  });

  // A label that no code has stops the whole import, the good row above it included, and the error
  // names the label so that the user can find it.
  suppliers?.getRow(3).splice(1, 5, '另一家', 1, 1, 'forever', '60 days');
  await expect(doImportExcel(await filled(), schema)).rejects.toThrow('forever');
});
