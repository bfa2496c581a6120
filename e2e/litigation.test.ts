import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { button, goTo, named, openTask, startClient, TASKS } from './harness';

const client = startClient();
const DEBTOR = '南京远途冷链物流有限公司';

const press = async (page: Page, operation: string) => {
  await button(page, operation).click();
  await page.getByRole('dialog').getByRole('button', named(operation)).click();
  await page.getByText(`${operation}成功`).waitFor();
};
/** The steps of the task that are done then. */
const save = async (page: Page, done = 1) => {
  await button(page, '保存').click();
  await page
    .getByText('已完成')
    .nth(done - 1)
    .waitFor();
};
const agree = async (user: string, task: RegExp, operation: string) => {
  const page = await client.open({ user, path: TASKS });
  await openTask(page, task);
  await page.getByRole('radio', { name: '同意', exact: true }).filter({ visible: true }).first().check();
  await press(page, operation);
};
test('a customer who is late is sued, from the application to the judgment', async () => {
  const collector = await client.open({ user: 'makai', path: '/taskguide/start/lawsuitApplication?custId=cust1005' });
  await collector.getByRole('row', { name: DEBTOR }).waitFor();
  await button(collector, '发起流程').click();
  await collector.getByRole('row', { name: 'F00080005' }).waitFor();
  await collector.locator('[data-field="remark"] textarea').filter({ visible: true }).fill('逾期超过 90 天');
  await save(collector);
  await press(collector, '提交');

  const counsel = await client.open({ user: 'zhaolei', path: TASKS });
  await openTask(counsel, new RegExp(`诉讼申请.*${DEBTOR}|${DEBTOR}.*诉讼申请`));
  await counsel.getByText('诉讼申请表').filter({ visible: true }).first().click();
  for (const question of ['还在运营吗', '将债权人作为', '将担保人/担保公司作为', '资产保全']) {
    await counsel.getByRole('row', { name: question }).getByRole('combobox').click();
    await counsel.getByTitle('是', { exact: true }).last().click();
  }
  await save(counsel, 2);
  await button(counsel, '提交').click();
  await counsel.getByRole('dialog').getByText('请预览 Application Form').waitFor();
  await button(counsel, '知道了').click();
  const [form] = await Promise.all([counsel.waitForEvent('download'), button(counsel, '预览申请表').click()]);
  expect(form.suggestedFilename()).toContain('诉讼申请表');
  await press(counsel, '提交');
  await agree('hejun', /诉讼申请/, '批准');

  await goTo(counsel, '/Lease/LitigationManagement');
  await counsel.getByRole('row', { name: DEBTOR }).first().getByText(DEBTOR).click();
  await counsel.getByText('案件信息').filter({ visible: true }).waitFor();
}, 120_000);
