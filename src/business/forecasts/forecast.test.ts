/*
 * Checks the way of a plan from the workbook to the request: the month ends, the template read
 * back, and the choice of scenarios. The workbook is written and read in memory.
 */
import { expect, test } from 'vitest';
import type { BusinessDocument } from '@/core/documents';
import { requestFor } from './forecast';
import { getMonthLastDay, inputWorkbook, planIn } from './inputSheet';
import type { ForecastInput } from './records';

// The date's own month is number 1, so 0 gives the end of the month before it, here in the
// previous year.
test.each([
  [0, '2020-12-31'],
  [1, '2021-01-31'],
  [2, '2021-02-28'],
])('month %d of a plan that begins in January ends on %s', (n, day) =>
  expect(getMonthLastDay('2021-01-15', n)).toBe(day),
);

test('only the chosen scenarios are sent, and beside them where the others stood', () => {
  const rows = ['A', 'B', 'C'].map((senario) => ({ senario, newBookingAmount: 1 }));
  const input = { content: { formData: { date: '2021-01-31', inputInfo: rows } } } as BusinessDocument<ForecastInput>;
  const sent = requestFor([input], ['A', 'C'])[0]?.content.formData;
  expect([sent?.inputInfo, sent?.inputInfoFilter]).toEqual([
    [rows[0], rows[2]],
    [rows[0], null, rows[2]],
  ]);
  // An input without a chosen scenario is still sent, with an empty list.
  expect(requestFor([input], ['none'])[0]?.content.formData.inputInfo).toEqual([]);
});

test('the template comes back as the plan of the next months; a wrong cell is named', async () => {
  const names = ['乐观', '保守'];
  const workbook = await inputWorkbook(names);
  const [sheet] = workbook.worksheets;
  if (!sheet) throw new Error('there is no sheet');
  // Thirteen rows are the header and twelve months; three columns are the month numbers and two
  // scenarios.
  expect([sheet.rowCount, sheet.columnCount, sheet.getCell('A13').value]).toEqual([13, 3, 12]);
  const read = async () => planIn(new Blob([await workbook.xlsx.writeBuffer()]), names, '2021-01-15');
  // The untouched template has no amounts, which counts as a fault.
  expect((await read()).fault).toBeTruthy();
  sheet.getCell('B2').value = 1_000_000;
  sheet.getCell('C4').value = '2,500.50';
  // Row 2 is January and row 4 March; February has no amount and is left out.
  expect(await read()).toEqual({
    months: [
      {
        date: '2021-01-31',
        inputInfo: [1_000_000, 0].map((newBookingAmount, at) => ({ senario: names[at], newBookingAmount })),
      },
      {
        date: '2021-03-31',
        inputInfo: [0, 2500.5].map((newBookingAmount, at) => ({ senario: names[at], newBookingAmount })),
      },
    ],
  });
  sheet.getCell('C5').value = 'viel';
  expect((await read()).fault).toContain('5');
});
