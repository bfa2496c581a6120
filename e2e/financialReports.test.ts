/*
 * Follows a financial report from its template to an exported comparison of three years. A new
 * template version is released first, then a report is entered for a year that is still free,
 * balanced, released and exported alone. The comparison at the end relies on the 2,500 typed here
 * and on reports of the two years before, which the backend already holds.
 */
import { readFile } from 'node:fs/promises';
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { readWorkbook } from '@/files/workbook';
import { button, said, startClient } from './harness';

const client = startClient();

const THIS_YEAR = new Date().getFullYear();
/**
 * Rows and columns count from 1, while nth counts from 0: cell(page, 3, 2) is the second cell of
 * the third body row. Only the visible sheet is searched, since other tabs may keep theirs in the
 * page.
 */
const cell = (page: Page, row: number, column: number) =>
  page
    .locator('.sheet-table:visible tbody tr')
    .nth(row - 1)
    .locator('td')
    .nth(column - 1);

/**
 * The list of options opens outside its field, so it is looked up as the visible dropdown of the
 * whole page.
 */
async function choose(page: Page, label: string, option: string): Promise<void> {
  await page.getByLabel(label, { exact: true }).filter({ visible: true }).click();
  await page.locator('.ant-select-dropdown:visible').getByText(option, { exact: true }).click();
}

test('a template becomes a year of a customer, which is checked, released, compared and exported', async () => {
  const page = await client.open({ user: 'lina', path: '/system/FinancialReportTemplateSuite?id=reportSuite1' });
  // The template says what is checked; its new version counts from its release on.
  await button(page, '创建新版本').click();
  await page.getByLabel('报表类型').filter({ visible: true }).fill('企业财务报表');
  await button(page, '发布新版本').click();
  await said(page, '发布成功');
  await page.getByText('V2.0', { exact: true }).waitFor();

  await page.goto(`${client.backend.url}/main.html#/Customer/CustAdd?id=cust1003`);
  await page.getByRole('tab', { name: '财务报表', exact: true }).click();
  await button(page, '新增').click();
  await choose(page, '财报模板', '非医院财务报表');
  await button(page, '确定').click();
  await choose(page, '报表周期', '年报');
  await choose(page, '报表性质', '单体报表');
  const year = page.getByLabel('报表年度').filter({ visible: true });
  // Last year's report exists already, so the save is refused. The same form then goes through
  // with the current year.
  await year.fill(String(THIS_YEAR - 1));
  await year.press('Enter');
  await page.getByLabel('报表日').filter({ visible: true }).fill(`${THIS_YEAR}年12月31日`);
  await button(page, '保存').click();
  await said(page, '本期财报已存在！');
  await year.fill(String(THIS_YEAR));
  await year.press('Enter');

  // Sums follow at once; what doesn't balance isn't released.
  await cell(page, 3, 2).click();
  await page.keyboard.type('2500');
  await page.keyboard.press('Enter');
  // Row 53 is a sum that takes in row 3. It is polled because the sheet redraws after the key
  // press.
  await expect.poll(() => cell(page, 53, 2).innerText()).toBe('2,500.00');
  await button(page, '发布').click();
  await said(page, '相差2,500.00');
  // One side holds 2,500 and the other nothing, hence the difference of 2,500.00. The same amount
  // in row 87 brings it to zero.
  await cell(page, 87, 2).click();
  await page.keyboard.type('2500');
  await page.keyboard.press('Enter');
  await button(page, '发布').click();
  await said(page, '发布成功');
  // The wait starts before the click, or a quick download could be missed.
  const single = page.waitForEvent('download');
  await button(page, '导出').click();
  const [, , ownAnalysis] = (await readWorkbook(new Blob([await readFile(await (await single).path())]))).worksheets;
  expect(ownAnalysis?.getCell('B7').value).toBe(2500);
  await button(page, '返回').click();

  for (const back of [0, 1, 2]) {
    const row = page.getByRole('row').filter({ hasText: `${THIS_YEAR - back}年非医院财务报表单体报表` });
    await row.getByRole('checkbox').check();
  }
  await button(page, '多期分析').click();
  await page.getByRole('tab', { name: '3、财务分析' }).click();
  const download = page.waitForEvent('download');
  await button(page, '导出').click();
  const file = await download;
  expect(file.suggestedFilename()).toBe('多期分析.xlsx');
  const workbook = await readWorkbook(new Blob([await readFile(await file.path())]));
  const [balance, , analysis] = workbook.worksheets;
  expect(workbook.worksheets.map(({ name }) => name)).toEqual(['1、资产负债表', '2、利润表', '3、财务分析']);
  expect(balance?.getCell('A1').value).toBe('金额单位：元');
  // Columns F and G belong to the new year and D to the year before.
  expect(balance?.getCell('F3').value).toBe(2500);
  // The opening figure of the new year is the closing one of the year before.
  expect(balance?.getCell('G3').value).toBe(balance?.getCell('D3').value);
  // The ratio is exported as text with two decimals and a percent sign, not as a number.
  expect(analysis?.getCell('C8').value).toMatch(/^\d\d\.\d\d%$/);
});
