import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { named, startClient } from './harness';

const client = startClient();

const visible = (page: Page, name: string) => page.getByRole('button', named(name)).filter({ visible: true });
const dialog = (page: Page) => page.getByRole('dialog');

async function openTask(page: Page): Promise<void> {
  await page.evaluate(() => {
    window.location.hash = '#/taskguide/workList';
  });
  await visible(page, '查询').click();
  const row = page
    .getByRole('row', { name: /广州云岭.*授信审批流程|授信审批流程.*广州云岭/ })
    .filter({ visible: true });
  await row.getByRole('link').or(row.getByRole('button')).first().click();
  await page.locator('article footer').filter({ visible: true }).first().waitFor();
}

async function press(page: Page, operation: string): Promise<void> {
  await page.locator('article footer').last().getByRole('button', named(operation)).click();
  await dialog(page).getByRole('button', named(operation)).click();
  await page.getByText(`${operation}成功`).last().waitFor();
}

async function giveOpinion(page: Page, text: string): Promise<void> {
  await page.getByRole('radio', { name: '同意', exact: true }).check();
  await page.getByLabel('意见').last().fill(text);
}

/** What the customer hands in, as if it had been uploaded. */
function handInDocuments(): void {
  const { store } = client.backend;
  for (const { content } of store.all('documentList_list_info')) {
    const { custId, applyId, ...lists } = content.formData;
    for (const { id: fileId } of Object.values(lists).flatMap((rows) => (Array.isArray(rows) ? rows : []))) {
      store.put('webfs_file', { content: { formData: { fileId, custId, applyId } } });
    }
  }
}

test('a new credit goes through all stations, once sent back, and stands among the limits', async () => {
  const sales = await client.open({ user: 'zhangwei', path: '/business/credit/FlowCreate' });
  await visible(sales, '新授信').click();
  await dialog(sales).getByRole('row', { name: '广州云岭' }).getByRole('radio').check();
  await dialog(sales).getByRole('button', named('选择')).click();
  await sales.getByText('授信申请').first().waitFor();
  await visible(sales, '保存').click();
  await sales.getByText('额度1').waitFor();
  await sales.getByLabel('融资租赁').check();
  for (const amount of ['额度总额', '本次申请额度', '短融额度']) await sales.getByLabel(amount).fill('3000000');
  await visible(sales, '保存').click();
  await sales.getByText('营业执照').first().waitFor();
  handInDocuments();
  await visible(sales, '完成此步骤').click();
  await sales.getByText('适用的附表').waitFor();
  await sales.getByRole('button', { name: '新增' }).filter({ visible: true }).click();
  const shareholder = sales.getByPlaceholder('请输入').filter({ visible: true });
  for (const [at, value] of ['广州云岭交通投资有限公司', '100', '15000'].entries())
    await shareholder.nth(at).fill(value);
  await visible(sales, '保存').click();
  await sales.getByText('未完成').waitFor({ state: 'detached' });
  await press(sales, '提交');

  const head = await client.open({ user: 'zhoumin' });
  await openTask(head);
  await press(head, '批准');

  const analyst = await client.open({ user: 'lina' });
  await openTask(analyst);
  await visible(analyst, '保存').click();
  await analyst.getByRole('checkbox', { name: '何军' }).waitFor();
  await visible(analyst, '完成此步骤').click();
  await giveOpinion(analyst, '建议授信');
  await press(analyst, '提交');

  const officer = await client.open({ user: 'hejun' });
  await openTask(officer);
  await visible(officer, '退回').click();
  await dialog(officer).getByText('李娜').click();
  await dialog(officer).getByLabel('退档意见').fill('请补充车辆清单');
  await dialog(officer).getByRole('button', named('点对点提交')).click();
  await dialog(officer).getByText('何军').click();
  await dialog(officer).getByRole('button', named('确定')).click();
  await officer.getByText('退回成功').waitFor();

  await openTask(analyst);
  await analyst.getByText('何军退回：请补充车辆清单').waitFor();
  await giveOpinion(analyst, '清单已补充');
  await press(analyst, '提交');
  await openTask(officer);
  await press(officer, '批准');

  const operations = await client.open({ user: 'chenjing' });
  await openTask(operations);
  await operations.getByRole('button', { name: '新增' }).filter({ visible: true }).click();
  await operations.getByPlaceholder('请输入').filter({ visible: true }).first().fill('S0012');
  await visible(operations, '保存').click();
  await operations.getByText('未完成').waitFor({ state: 'detached' });
  await press(operations, '完成');

  const released = client.backend.store.all('limit_credit_info_res').map(({ content }) => content.formData);
  expect(released).toContainEqual(
    expect.objectContaining({ custId: 'cust1002', totalLimitAmount: 3_000_000, limitCode: 'L0010' }),
  );
});
