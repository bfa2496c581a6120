import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { button, openTask, startClient, TASKS } from './harness';
import { dialog, giveOpinion, openStep, press, save, stepOf } from './steps';

const client = startClient();

const limitInForce = (id: string) => client.backend.store.find('limit_credit_info_res', id)?.content.formData ?? {};

/** Begins with the limit of this number. */
async function begin(user: string, limit: string, operation: string): Promise<Page> {
  const page = await client.open({ user, path: '/business/credit/FlowCreate' });
  await page.getByRole('row', { name: limit }).getByRole('checkbox').check();
  await button(page, operation).click();
  return page;
}

async function approve(task: RegExp, users: readonly string[]): Promise<void> {
  for (const user of users) {
    const page = await client.open({ user, path: TASKS });
    await openTask(page, task);
    await giveOpinion(page, '同意');
    await press(page, '批准');
  }
}

async function nobodyHandsIn(page: Page): Promise<void> {
  await openStep(page, '客户资料选择');
  await page.screenshot({ path: 'test-results/zz3.png' });
  await page.getByRole('row', { name: 'ZL00' }).filter({ visible: true }).first().getByRole('checkbox').check();
  await button(page, '不提供资料').click();
  await save(page, '客户资料选择');
}

test('an addition asks for what it adds, and the limit is larger by that', async () => {
  const ADDITION = /苏州澄明.*额度增额流程|额度增额流程.*苏州澄明/;
  const sales = await begin('huangbo', 'L0003', '增额');
  await stepOf(sales, '资料收集方式').waitFor();
  for (const step of ['资料收集方式', '涉及客户']) {
    await openStep(sales, step);
    await save(sales, step);
  }
  await openStep(sales, '额度信息');
  for (const amount of ['保理额度', '额度总额']) await sales.getByLabel(amount, { exact: true }).fill('6500000');
  await save(sales, '额度信息');
  await openStep(sales, '授信申请书');
  await sales.getByText('存量客户', { exact: true }).waitFor();
  const row = sales.getByRole('row', { name: '苏州澄明' }).filter({ visible: true }).first();
  expect(await row.textContent()).toMatch(/6,000,000.00.*500,000.00.*6,500,000.00/);
  await sales.getByLabel('实际控制人', { exact: true }).fill('陆建明');
  await save(sales, '授信申请书');
  await button(sales, '完成此步骤').click();
  await stepOf(sales, '申请文件').filter({ hasText: '已完成' }).waitFor();
  await nobodyHandsIn(sales);
  await press(sales, '提交');
  await approve(ADDITION, ['zhoumin']);

  const analyst = await client.open({ user: 'lina', path: TASKS });
  await openTask(analyst, ADDITION);
  await openStep(analyst, '额度信息');
  await save(analyst, '额度信息');
  await openStep(analyst, '授信报告');
  await analyst.waitForTimeout(2000);
  await analyst.screenshot({ path: 'test-results/zz4.png' });
  await save(analyst, '授信报告');
  await button(analyst, '完成此步骤').click();
  await stepOf(analyst, '报告文件').filter({ hasText: '已完成' }).waitFor();
  await giveOpinion(analyst, '建议增额');
  await press(analyst, '提交');
  await approve(ADDITION, ['hejun', 'tangli']);
  const operations = await client.open({ user: 'chenjing', path: TASKS });
  await openTask(operations, ADDITION);
  await save(operations, '合同编号');
  await press(operations, '完成');
  expect(limitInForce('limit3')).toMatchObject({
    totalLimitAmount: 6_500_000,
    applyLimitAmount: 500_000,
    forfaitingAvailableAmount: 3_000_000,
  });
  void dialog;
});
