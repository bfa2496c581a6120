/*
 * Drives the quotation pages in a browser the way a user does and reads the results off the
 * screen. The longest test takes one quotation from an empty form through two rate segments to a
 * generated schedule, downloads that as a workbook, changes it and imports it again before
 * publishing. The others cover a refused save, the calculator, a schedule that can just be read,
 * and scrolling on a phone. They share one client.
 */
import { readFile } from 'node:fs/promises';
import exceljs from 'exceljs';
import type { Locator, Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { button, input, said, startClient } from './harness';

const client = startClient();

/**
 * Takes the visible one, since a hidden table of the same name would make the locator ambiguous.
 */
const table = (page: Page, name: string) => page.getByRole('table', { name }).filter({ visible: true });
const cell = (rows: Locator, title: string, at = 0) => rows.getByLabel(title).nth(at);
const totals = (page: Page) => table(page, '租金支付表').locator('tfoot').innerText();

async function choose(page: Page, field: string, option: string) {
  await page.locator(`[data-field="${field}"] .ant-select`).click();
  // Closed dropdowns can stay in the page, so the visible filter picks the one just opened.
  await page.locator('.ant-select-item-option', { hasText: option }).filter({ visible: true }).click();
}

test('a quotation in segments is typed by keyboard; its schedule goes out as a workbook and comes back changed', async () => {
  const page = await client.open({ user: 'wutong', path: '/quotationManage/quotationBasicInfo' });
  await button(page, '保存').click();
  await page.getByText(/项需要修改/).waitFor();
  await input(page, 'quotationName').fill('云溪医院两段利率');
  await input(page, 'custName').click();
  const customers = page.getByRole('dialog');
  await customers.getByText('南京市云溪医院').click();
  await button(customers, '选择').click();
  await input(page, 'principal').fill('6000000');
  await input(page, 'annualInterestRate').fill('6');
  await input(page, 'leasePeriod').fill('36');
  await input(page, 'startDate').fill('2026-04-10');
  await page.keyboard.press('Enter');
  await page.locator('[data-field="rateSubsection"]').getByLabel('是').check();
  await button(page, '保存').click();
  await said(page, '先维护灵活报价信息');

  // The first segment begins with the terms of the quotation, and Enter in the last row adds the next one.
  const segments = table(page, '分段明细');
  await button(page, '新增').click();
  await cell(segments, '租期（月）').click();
  // The keys go to whatever has the focus, so the order matters: 12 lands in the first row, Enter
  // moves on to the new row, and 20 lands there.
  await page.keyboard.type('12');
  await page.keyboard.press('Enter');
  await page.keyboard.type('20');
  await cell(segments, '年利率（%）', 1).click();
  await page.keyboard.type('5.6');
  await button(page, '保存').click();
  // Rents come every three months here, so 20 is refused; 12 + 24 fits, and also makes up the 36
  // months.
  await said(page, '每段租期应是租金收取频次的整倍数');
  await cell(segments, '租期（月）', 1).fill('24');
  await button(page, '保存').click();
  await said(page, '生成成功');
  expect(await totals(page)).toMatch(/6,581,809\.20\s+6,000,000\.00\s+581,809\.20/);

  // Listening starts before the click, as an event fired earlier than the wait would be missed.
  const download = page.waitForEvent('download');
  await button(page, '下载').click();
  expect((await download).suggestedFilename()).toBe('租金支付表(云溪医院两段利率).xlsx');
  const workbook = new exceljs.Workbook();
  await workbook.xlsx.load((await readFile(await (await download).path())).buffer as ArrayBuffer);
  const [sheet] = workbook.worksheets;
  // The first rent repays 100,000 more, the last one less.
  for (const [row, more] of [
    [3, 100_000],
    [14, -100_000],
  ] as const) {
    // Sheet rows 3 to 14 hold the twelve rents. Moving 100,000 from the last principal to the
    // first leaves the sum at 6,000,000.
    const principal = sheet?.getCell(`D${row}`);
    if (principal) principal.value = Number(principal.value) + more;
    const rent = sheet?.getCell(`C${row}`);
    // Emptied so that the import has to work out the rent: 560,079.96 principal plus 90,000
    // interest (6,000,000 × 6% / 4) gives the 650,079.96 expected below.
    if (rent) rent.value = null;
  }
  await page.getByRole('tab', { name: '报价信息' }).click();
  await choose(page, 'algTemplate', '导入');
  await button(page, '保存').click();
  await page.getByRole('tab', { name: '还款计划' }).click();
  const chooser = page.waitForEvent('filechooser');
  await button(page, '导入').click();
  const buffer = Buffer.from(await workbook.xlsx.writeBuffer());
  await (await chooser).setFiles({ name: '租金.xlsx', mimeType: '', buffer });
  await said(page, '租金.xlsx 导入成功');
  await table(page, '租金支付表')
    .getByRole('row', { name: /^1 2026-07-10 650,079\.96 560,079\.96/ })
    .waitFor();
  await button(page, '发布').click();
  await page.getByText('已发布').waitFor();
});

test('what was typed stays when the service refuses it', async () => {
  const page = await client.open({
    user: 'wutong',
    path: '/quotationManage/quotationBasicInfo?id=quotation1010b',
  });
  const agreed = table(page, '约定还款明细');
  await cell(agreed, '约定每期租金', 1).fill('7000000');
  await button(page, '保存').click();
  await said(page, /第5期本金/);
  expect(await cell(agreed, '约定每期租金', 1).inputValue()).toBe('7,000,000.00');
  expect(await totals(page)).toContain('6,641,861.00');
});

test('the calculator shows what terms come to, and stores nothing', async () => {
  const page = await client.open({ user: 'wutong', path: '/quotationManage/leaseCalculator' });
  await input(page, 'principal').fill('8000000');
  await input(page, 'annualInterestRate').fill('5.4');
  // The term is still missing, so this press ends in a message and the next one calculates.
  await button(page, '计算').click();
  await page.getByText('期限（月）不能为空').first().waitFor();
  await input(page, 'leasePeriod').fill('36');
  await button(page, '计算').click();
  await table(page, '租金支付表').waitFor();
  expect(await totals(page)).toContain('8,719,250.78');
});

test('the schedule of a loan is there to be read, also for operations', async () => {
  const path = '/quotationManage/rentTable?id=loan3b&collectionName=contract_loan_info';
  for (const user of ['huangbo', 'chenjing']) {
    const reader = await client.open({ user, path });
    await table(reader, '还款计划表').waitFor();
    // count() doesn't wait, so a page still loading would pass with 0; waiting for the table first
    // rules that out.
    expect(await button(reader, '保存').count()).toBe(0);
  }
});

test('on a phone the whole page scrolls, down to the last rent', async () => {
  const page = await client.open({
    user: 'wutong',
    phone: true,
    path: '/quotationManage/quotationBasicInfo?id=quotation1010',
  });
  const last = page.getByRole('list', { name: '租金支付表' }).getByRole('listitem').last();
  await last.waitFor();
  // The wheel scrolls what lies under the pointer, so the mouse is put over the page first.
  await page.mouse.move(200, 500);
  await page.mouse.wheel(0, 2000);
  // Scrolling may settle after the wheel call returns, hence the poll; y counts from the top of
  // the viewport.
  await expect.poll(async () => (await last.boundingBox())?.y).toBeLessThan(700);
});
