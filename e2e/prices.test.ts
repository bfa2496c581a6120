/*
 * Covers prices from four sides: the approval of a special price, a drawdown that uses one, the
 * labels that tie customers to standard prices, and the rules of a financial product. The tests
 * share one client, so they act on the same store; the first therefore compares counts with the
 * number it found at its start. `press` and `approve` carry a special price from user to user, and
 * `quote` picks the quotation that decides how many must approve.
 */
import exceljs from 'exceljs';
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { button, named, openTask, said, startClient, TASKS } from './harness';

const client = startClient();

const dialog = (page: Page) => page.getByRole('dialog');

async function press(page: Page, operation: string): Promise<void> {
  // The last footer belongs to the task that is open now. The same name is pressed again in the
  // dialog, and the success text ends the operation.
  await page.locator('article footer').last().getByRole('button', named(operation)).click();
  await dialog(page).getByRole('button', named(operation)).click();
  await page.getByText(`${operation}成功`).last().waitFor();
}

async function approve(user: string): Promise<void> {
  const page = await client.open({ user, path: TASKS });
  // Customer and process may stand in either order in the name of the task, so the pattern takes
  // both.
  await openTask(page, /北京朗川.*特殊价格审批流程|特殊价格审批流程.*北京朗川/);
  await page.getByRole('radio', { name: '同意', exact: true }).check();
  await page.getByLabel('意见').last().fill('同意。');
  await press(page, '批准');
}

async function quote(page: Page, code: string): Promise<void> {
  await page.locator('[data-field="pricingCode"] input').click();
  await dialog(page).getByRole('row', { name: code }).getByRole('radio').check();
  await button(dialog(page), '选择').click();
}

/**
 * Counts the special prices in force, to tell whether an approval was the last one.
 */
const approved = () => client.backend.store.all('pricing_special_apply_res').length;

// Each case gives the words for the title, the quotation and the users who must approve, in their
// order.
test.each([
  ['at the standard is for the head of division', 'Q0018', ['zhoumin']],
  ['below it is for the chief executive, too', 'Q0019', ['zhoumin', 'songtao']],
])('a special price %s', async (_, quotation, approvers) => {
  const before = approved();
  const page = await client.open({ user: 'huangbo', path: '/business/credit/FlowCreate' });
  await page.getByRole('row', { name: 'L0005' }).getByRole('checkbox').check();
  await button(page, '特殊价格').click();
  await page.getByText('测算ROE后确定').waitFor();
  // This quotation is refused with a request to update its starting date, and the dialog stays
  // open until it is cancelled.
  await quote(page, 'Q0005');
  await said(page, '请更新报价中起息日为');
  await button(dialog(page), '取消').click();
  await quote(page, quotation);
  // Until it is closed, the dialog keeps the focus.
  await dialog(page).waitFor({ state: 'hidden' });
  await page.getByLabel('申请理由').fill('续做');
  // Saving needs the ROE, which has to be calculated first; this attempt must fail.
  await button(page, '保存').click();
  await said(page, 'ROE不能为空');
  await button(page, '测算ROE').click();
  await said(page, '成功获取ROE');
  // The screen names the approvers once the ROE is known: one for the first case, two for the
  // second.
  await page.getByText(approvers.length > 1 ? '部门负责人、总经理' : '部门负责人', { exact: true }).waitFor();
  await button(page, '保存').click();
  await page.getByText('已完成').first().waitFor();
  await press(page, '提交');
  const copies = client.backend.store.all('limit_quotation_collection');
  // The process keeps a copy of the quotation, and the last one in the store is that of this run.
  expect(copies.at(-1)?.content.formData).toMatchObject({ quotationCode: quotation, selledReceivables: 1_800_000 });
  for (const user of approvers) {
    // Checked before each approval: with two approvers, the first one's consent must not yet put
    // the price in force.
    expect(approved()).toBe(before);
    await approve(user);
  }
  expect(approved()).toBe(before + 1);
});

test('a drawdown goes by the special price that was approved for its limit', async () => {
  const page = await client.open({ user: 'huangbo', path: '/taskguide/start/drawdown' });
  await page.getByRole('row', { name: 'L0005' }).getByRole('radio').check();
  await button(page, '发起流程').click();
  await page.getByText('报价', { exact: true }).click();
  // The special price is offered among the quotations of the limit, and the application form must
  // then name it.
  await page
    .getByRole('row', { name: /特殊价格 Q0005/ })
    .getByRole('button', named('选择'))
    .click();
  await page.getByText('保理申请表').click();
  await page.getByText('特殊价格 Q0005').filter({ visible: true }).waitFor();
});

test('a customer gets another label; a workbook gives labels to several, and names the rows that it cannot take', async () => {
  const page = await client.open({ user: 'zhoumin', path: '/quotationManage/allocationPricingTab' });
  await page.getByText('分配标签').click();
  await button(page, '新增').click();
  await dialog(page).locator('[data-field="labelName"] input').click();
  const labels = dialog(page).last();
  await labels.getByText('民营医院标准价').click();
  await button(labels, '选择').click();
  await button(dialog(page), '保存').click();
  // The labels in state '1'. An exact comparison with one name also shows that a former label has
  // left that state.
  const states = () =>
    client.backend.store
      .all('allocation_price_Tab')
      .filter(({ content }) => content.formData.state === '1')
      .map(({ content }) => content.formData.labelName);
  await expect.poll(states).toEqual(['民营医院标准价']);
  await button(page, '返回').click();

  const workbook = new exceljs.Workbook();
  // One good row and two bad ones: a customer number that is not found, and a business class that
  // may not be imported.
  workbook.addWorksheet('分配').addRows([
    ['客户编号', '业务分类', '定价标签'],
    ['ZL001003', 'Quorlen保理', '医疗经销标准价'],
    ['ZL009999', 'Quorlen保理', '医疗经销标准价'],
    ['ZL001004', '第三方非循环额度保理', '医疗经销标准价'],
  ]);
  // The wait has to be in place before the press that opens the chooser.
  const chosen = page.waitForEvent('filechooser');
  await button(page, '导入').click();
  const buffer = Buffer.from(await workbook.xlsx.writeBuffer());
  const mimeType = 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet';
  await (await chosen).setFiles({ name: '分配.xlsx', mimeType, buffer });
  await said(page, '导入成功！');
  // Rows are counted without the headings: ZL009999 is the second row of data, though the third of
  // the sheet.
  await said(page, '第2 行没有对应的客户或生效的定价标签');
  await said(page, '导入的第3 行数据业务分类为第三方非循环,不可导入');
  // The good row is taken in spite of the bad ones and replaces the label given by hand above.
  expect(states()).toEqual(['医疗经销标准价']);
  const told = client.backend.store.all('_message').filter(({ content }) => content.formData.title === '分配定价标签');
  // Two messages, one for each label that was given, and both go to the same single user.
  expect(told.map(({ content }) => content.formData.receivers)).toEqual([['user-huangbo'], ['user-huangbo']]);
});

test('a product for farming is leased back only', async () => {
  const page = await client.open({ user: 'admin', path: '/quotationManage/financialProduct' });
  const machine = page.getByRole('checkbox', { name: '水稻机' });
  // The choice must be absent before the industry is chosen, or its later appearance would prove
  // nothing.
  expect(await machine.count()).toBe(0);
  await page.getByLabel('实体行业').click();
  await page.getByTitle('农业装备').click();
  await machine.check();
  const kinds = ['直租', '回租', '分期'].map((name) => page.getByRole('checkbox', { name }).isEnabled());
  // `Promise.all` keeps the order of the names, so the one `true` belongs to 回租.
  expect(await Promise.all(kinds)).toEqual([false, true, false]);
});
