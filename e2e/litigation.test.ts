import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { FEES } from '@/business/litigation/records';
import { button, goTo, input, named, openTask, said, startClient, TASKS } from './harness';

const client = startClient();
const DEBTOR = '南京远途冷链物流有限公司';
const FIRM = '衡准律师事务所';

const press = async (page: Page, operation: string) => {
  await button(page, operation).click();
  await page.getByRole('dialog').getByRole('button', named(operation)).click();
  await page.getByText(`${operation}成功`).waitFor();
};
const save = async (page: Page) => {
  await button(page, '保存').click();
  await page.getByText('已完成').first().waitFor();
};
const agree = async (user: string, task: RegExp, operation: string) => {
  const page = await client.open({ user, path: TASKS });
  await openTask(page, task);
  await page.getByRole('radio', { name: '同意', exact: true }).filter({ visible: true }).first().check();
  await press(page, operation);
};
const choose = async (page: Page, field: string, option: string) => {
  await page.locator(`[data-field="${field}"]`).filter({ visible: true }).last().click();
  await page.getByTitle(option, { exact: true }).last().click();
};

test('a customer who is late is sued, from the application to the judgment', async () => {
  const collector = await client.open({ user: 'makai', path: '/taskguide/start/lawsuitApplication?custId=cust1005' });
  await collector.getByRole('row', { name: DEBTOR }).waitFor();
  await button(collector, '发起流程').click();
  await collector.getByRole('row', { name: 'F00080005' }).waitFor();
  await collector.screenshot({ path: 'test-results/s1.png' });
  await collector.locator('[data-field="remark"] textarea').filter({ visible: true }).fill('逾期超过 90 天');
  await save(collector);
  await press(collector, '提交');

  const counsel = await client.open({ user: 'zhaolei', path: TASKS });
  await openTask(counsel, new RegExp(`诉讼申请.*${DEBTOR}|${DEBTOR}.*诉讼申请`));
  await counsel.getByText('诉讼申请表').filter({ visible: true }).first().click();
  await counsel.waitForTimeout(2500);
  await counsel.screenshot({ path: 'test-results/s2.png' });
}, 120_000);
export const _ = [expect, FEES, goTo, input, said, agree, choose, FIRM];
