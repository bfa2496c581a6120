/*
 * Checks two screens of parameters that an administrator keeps. In the calendar, two days in a row
 * become a holiday by keyboard, and the month must count two working days fewer. For exchange
 * rates, workbooks are built in memory and chosen in the import dialog, first with a wrong row and
 * then with good ones. The client is shared by both tests.
 */
import exceljs from 'exceljs';
import { expect, test } from 'vitest';
import { named, startClient } from './harness';

const client = startClient();

test('a holiday of several days is entered by keyboard, and the month counts anew', async () => {
  const page = await client.open({ user: 'admin', path: '/param/calendar' });
  const workingDays = () => page.locator('dt', { hasText: '本月工作日' }).locator('+ dd').innerText();
  const focused = page.locator('[data-day]:focus');
  await page.locator('[data-day][tabindex="0"]').focus();
  const from = String(await focused.getAttribute('data-day'));
  // The next year comes from the server, and the focus waits for it.
  for (let month = 1; month <= 12; month += 1) {
    await page.keyboard.press('PageDown');
    await expect.poll(() => focused.getAttribute('data-day')).not.toBe(from);
  }
  // A date without a time is read as UTC and written as UTC, so the time zone of the machine
  // shifts nothing: 2027-02-28 gives 2027-03-01.
  const after = (day: string | null) => new Date(Date.parse(String(day)) + 86_400_000).toISOString().slice(0, 10);
  // A day without `data-ground` counts as working. The count does not wait, and a day that is not
  // on the screen gives 0, hence not working.
  const isWorking = async (day: string | null) =>
    (await page.locator(`[data-day="${day}"]:not([data-ground])`).count()) > 0;
  let day = await focused.getAttribute('data-day');
  // Both days of the holiday must be working days now. With a Friday the second would be a
  // Saturday, and the count would fall by one instead of two.
  while (!((await isWorking(day)) && (await isWorking(after(day))))) {
    await page.keyboard.press('ArrowRight');
    day = await focused.getAttribute('data-day');
  }
  // Read after the walk, because the arrow key may have led into another month with another count.
  const before = Number(await workingDays());
  await page.keyboard.press('Enter');
  const dialog = page.getByRole('dialog');
  // No type is chosen yet, so the first save has to be refused.
  await dialog.getByRole('button', named('保存')).click();
  await dialog.getByText('请选择日期类型！').waitFor();
  await dialog.getByLabel('更改类型').click();
  await page.locator('.ant-select-item-option', { hasText: '节假日' }).click();
  await dialog.getByLabel('至').fill(after(day));
  await page.keyboard.press('Enter');
  await dialog.getByRole('button', named('保存')).click();
  await dialog.waitFor({ state: 'detached' });
  await expect.poll(async () => Number(await workingDays())).toBe(before - 2);
});

test('exchange rates come in by workbook once none of them is wrong', async () => {
  const page = await client.open({ user: 'admin', path: '/param/exchangeRate' });
  await page.getByRole('button', named('导入')).click();
  const dialog = page.getByRole('dialog');
  const choose = async (...rows: unknown[][]) => {
    const workbook = new exceljs.Workbook();
    workbook.addWorksheet('汇率').addRows([['币种', '启用日期', '中间价'], ...rows]);
    // The wait for the file chooser starts before the click that opens it.
    const chooser = page.waitForEvent('filechooser');
    await dialog.getByRole('button', { name: '选择文件' }).click();
    const buffer = Buffer.from(await workbook.xlsx.writeBuffer());
    await (await chooser).setFiles({ name: 'rates.xlsx', mimeType: '', buffer });
  };
  const start = dialog.getByRole('button', named('导入'));
  await choose(['美元', '2026-03-01', 7.02], ['人民币', '2026-03-01', 1]);
  await dialog.getByText('币种不存在').waitFor();
  // One bad row blocks the whole workbook, although the row for the dollar is good.
  expect(await start.isDisabled()).toBe(true);
  await choose(['美元', '2026-03-01', 7.02], ['欧元', '2025-07-01', 8.5]);
  // A rate for this currency and day exists already; the dialog tells which value the new 8.5
  // replaces.
  await dialog.getByText('替换 8.4024').waitFor();
  await start.click();
  await dialog.waitFor({ state: 'detached' });
  await page.getByRole('row', { name: /美元\/人民币 7\.0200 -0\.1334/ }).waitFor();
  await page.getByRole('row', { name: /欧元\/人民币 8\.5000/ }).waitFor();
});
