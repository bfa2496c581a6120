/*
 * Builds workbooks in memory and checks two things: the grid that comes out of a sheet once it was
 * written to bytes and read back, and the names that sheets get when the wished ones are
 * forbidden, too long or taken.
 */
import { expect, test } from 'vitest';
import { workbookToGridModel } from './gridModel';
import { addSheet, newWorkbook, readWorkbook } from './workbook';

test('a workbook opens with its merged cells, formulas and days', async () => {
  const workbook = await newWorkbook();
  const sheet = workbook.addWorksheet('租金表');
  sheet.addRow(['租金计划']);
  sheet.mergeCells('A1:C1');
  sheet.addRow([new Date(Date.UTC(2026, 0, 5)), new Date(Date.UTC(2026, 0, 5, 13, 30)), { formula: '1+1', result: 2 }]);
  const fill = { type: 'pattern', pattern: 'solid', fgColor: { argb: 'FFFFFF00' } } as const;
  // These cells have a colour but no value. The grid expected below still ends at the third column
  // and second row, so colour alone must not stretch a sheet.
  for (const coloured of ['XFD1', 'A1000']) sheet.getCell(coloured).fill = fill;
  const [{ sheetData } = { sheetData: [] }] = workbookToGridModel(
    await readWorkbook(new Blob([await workbook.xlsx.writeBuffer()])),
  );
  expect(sheetData.slice(1).map((row) => row.slice(1))).toEqual([
    [{ value: '租金计划', colSpan: 3 }],
    [{ value: '2026-01-05' }, { value: '2026-01-05 13:30' }, { value: 2, type: 'number', expr: '1+1' }],
  ]);
});

test('sheets get names that workbooks allow', async () => {
  const workbook = await newWorkbook();
  const long = '应收账款'.repeat(10);
  // "a b" clashes with "A B" because case doesn't count. The long name has 40 characters and is
  // cut to 31; its twin keeps 26, which leaves room for " (2)".
  const names = ['A/B', 'a b', long, long, "甲'"].map((name) => addSheet(workbook, name).name);
  expect(names).toEqual(['A B', 'a b (2)', long.slice(0, 31), `${long.slice(0, 26)} (2)`, '甲 ']);
});
