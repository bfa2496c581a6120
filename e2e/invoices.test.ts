/*
 * Follows the invoices of three rents from a batch application through a failed order to issued
 * invoices, then has one taken back and issued again. A sales user does the first part and a
 * finance user the second, on the same back end. The last check reads the stored bills directly.
 */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { button, goTo, input, said, startClient } from './harness';

const client = startClient();

const MANAGE = '/InstrumentManage/InvoiceManage';
const DETAILS = '/InstrumentManage/InvoiceDetailManage';

const rows = (page: Page, name: string | RegExp) => page.getByRole('row', { name }).filter({ visible: true });
const search = async (page: Page, contract: string) => {
  await input(page, 'singleFactorProtocolCode').fill(contract);
  await button(page, '查询').click();
};
/**
 * Dialogs can lie on top of each other, so the last visible one is taken.
 */
const dialog = (page: Page) => page.getByRole('dialog').filter({ visible: true }).last();

test('rents are billed in a batch, one order fails, is mended and sent again; an invoice is taken back and issued anew', async () => {
  const sales = await client.open({ user: 'zhangwei', path: MANAGE });
  await search(sales, 'F0006');
  // `Number` turns 01 into 1, and the blank after it in the pattern keeps term 1 from matching 10
  // or 11.
  for (const day of ['01', '02', '03'])
    await rows(sales, new RegExp(`F0006 租金/利息 ${Number(day)} `))
      .getByRole('checkbox')
      .check();
  await button(sales, '批量开发票').click();
  const remarks = dialog(sales).locator('input[type=text], input:not([type])');
  const last = dialog(sales).getByRole('row').last().locator('input').last();
  // This remark goes with the last of the three orders, the one reported as failed. Below, it is
  // sent again with 及 in place of `&`.
  await last.fill('超声设备 & 附件');
  await last.blur();
  expect(await remarks.count()).toBeGreaterThan(0);
  await button(dialog(sales), '提交申请').click();
  await said(sales, '已申请3张，其中1张订单提交失败');

  await goTo(sales, DETAILS);
  await search(sales, 'F0006');
  await button(rows(sales, /订单提交失败 F0006/), '修改').click();
  await dialog(sales).locator('[data-field="remark"] textarea').fill('超声设备及附件');
  await button(dialog(sales), '提交申请').click();
  await said(sales, '订单提交成功！');
  // `count` gives the number of the moment, so it is polled until the mended order has joined the
  // other two.
  await expect.poll(() => rows(sales, /订单提交成功/).count()).toBe(3);

  // They arrive some seconds later.
  await sales.waitForTimeout(3_500);
  // The rows are collected once, before any is ticked. The poll above has made sure that there are
  // three.
  for (const row of await rows(sales, /订单提交成功/).all()) await row.getByRole('checkbox').check();
  await button(sales, '获取发票').click();
  await said(sales, '订单获取成功！');
  await expect.poll(() => rows(sales, /已开具/).count()).toBe(3);

  const finance = await client.open({ user: 'wangqiang', path: MANAGE });
  await search(finance, 'F0006');
  const first = rows(finance, /F0006 租金\/利息 1 /);
  await button(first, '红冲/作废').click();
  await dialog(finance)
    .getByRole('row', { name: /已开具/ })
    .getByRole('checkbox')
    .check();
  await button(dialog(finance), '红冲/作废').click();
  await said(finance, '作废/红冲成功');
  await button(first, '开发票').click();
  await button(dialog(finance), '提交申请').click();
  await said(finance, '申请成功');
  // Nothing is left to bill for this term once the new application is in.
  await first.getByText('0.00', { exact: true }).waitFor();
  // Narrows the bills to the first term and leaves out those with an `invoicedList`. Two remain,
  // so taking an invoice back keeps its record beside the new one.
  const bills = client.backend.store
    .all('bill_info')
    .filter(({ content }) => content.formData.debtId === 'receivable6term1' && !content.formData.invoicedList);
  expect(bills.map(({ content }) => content.formData.billIssueStatus)).toEqual(['2', '3']);
});
