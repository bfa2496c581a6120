/*
 * Writes workbooks and reads them back, and reads hand-built ones with headings, dates and amounts
 * as people type them. The same five-field form serves all cases, and its labels decide which
 * columns are known. The backend is there for its store, where the codes of select fields are
 * looked up.
 */
import { fields } from '@backend/exampleData/templates';
import { startBackend, type TestBackend } from '@backend/testing';
import exceljs from 'exceljs';
import { afterAll, beforeAll, expect, test } from 'vitest';
import type { DocumentSchema } from '@/admin/templates/types';
import { readSheet, writeSheets } from './sheets';

let backend: TestBackend;
beforeAll(async () => {
  backend = await startBackend();
});
afterAll(() => backend.stop());

const form: DocumentSchema = {
  type: 'object',
  ...fields([
    ['dueDate', '应付日期', 'Due', 'DateWidget', { must: true }],
    ['rent', '租金', 'Rent', 'InputNumberWidget', { precision: 2 }],
    ['rate', '年利率（%）', 'Rate (%)', 'InputNumberWidget', { precision: 4 }],
    ['visitMethod', '方式', 'Way', 'SelectParamWidget', { paramCode: 'visitMethod' }],
    ['note', '备注', 'Note', 'InputWidget'],
  ]),
};

const read = async (rows: unknown[][], change?: (sheet: exceljs.Worksheet) => void) => {
  const workbook = new exceljs.Workbook();
  const sheet = workbook.addWorksheet('1');
  sheet.addRows(rows);
  change?.(sheet);
  return readSheet(backend.store, new Blob([await workbook.xlsx.writeBuffer()]), form);
};

test.each(['zh-CN', 'en-US'])('a sheet that was written in %s is read again, without its totals', async (language) => {
  const rows = [
    { dueDate: '2026-01-31', rent: 0.1, rate: 6.5, visitMethod: '1', note: '首期' },
    { dueDate: '2026-02-28', rent: 1234567.2 },
  ];
  const asked = { store: backend.store, headers: { 'accept-language': language } };
  const content = await writeSheets(asked, [{ name: ['租金表', 'Rents'], form, rows, totals: ['rent'] }]);
  // The total in row 4 is not taken for a third rent, because its first cell says 合计 or Total.
  expect(
    (await readSheet(backend.store, new Blob([new Uint8Array(content)]), form)).map(({ values }) => values),
  ).toEqual(rows);

  const workbook = new exceljs.Workbook();
  await workbook.xlsx.load(new Uint8Array(content).buffer);
  const sheet = workbook.worksheets[0];
  expect(sheet?.name).toBe(language === 'en-US' ? 'Rents' : '租金表');
  // Row 1 is the head and rows 2 and 3 hold the data, so the sum stands in B4: 0.1 + 1234567.2.
  expect(sheet?.getCell('B4')).toMatchObject({ result: 1234567.3, numFmt: '#,##0.00' });
  expect(sheet?.getCell('A2').value).toEqual(new Date('2026-01-31'));
});

test('cells are read as people write them', async () => {
  const rows = [
    ['Due', '租金', '年利率（%）'],
    ['2026年3月1日', '1,234.50', 0.065],
    [new Date('2026-04-01'), { formula: 'B2*2', result: 2469 }, '6.5%'],
  ];
  const found = await read(rows, (sheet) => {
    // The format makes 0.065 a percentage, read as 0.065 × 100 = 6.5; the text 6.5% in the row
    // below just loses its sign.
    sheet.getCell('C2').numFmt = '0.00%';
  });
  expect(found).toMatchObject([
    { at: 2, values: { dueDate: '2026-03-01', rent: 1234.5, rate: 6.5 } },
    { at: 3, values: { dueDate: '2026-04-01', rent: 2469, rate: 6.5 } },
  ]);
});

// The 31st of February rolls over into March and month 15 into the next year, so neither matches
// what was typed; 20260301 lacks separators. The row without a date still holds a rent, or it
// would be skipped as blank.
test.each([
  ['a day that there is not', ['2026-02-31', 1], /第2行的“应付日期”有误/],
  ['a month that there is not', ['2026-15-03', 1], /第2行的“应付日期”有误/],
  ['a day without its parts', ['20260301', 1], /第2行的“应付日期”有误/],
  ['a word for an amount', ['2026-02-01', '一千'], /第2行的“租金”有误/],
  ['a missing date', ['', 1], /第2行缺少“应付日期”/],
])('%s is named with its row', async (_, row, message) => {
  await expect(read([['应付日期', '租金'], row])).rejects.toMatchObject({
    body: { message: expect.stringMatching(message) },
  });
});
