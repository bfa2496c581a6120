/*
 * Takes a repayment schedule through its whole approval with two users: one starts it and chooses
 * the seals, another approves, and the first has the paper sealed and files it. Both pages stay
 * open and work on the same back end, so each step needs the one before it to be submitted.
 */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { button, named, openTask, said, startClient, TASKS } from './harness';

const client = startClient();

/**
 * The footer's button opens a dialog with a button of the same name. For 提交 the wait is then for
 * 提交成功, and `last` passes over notices of earlier steps.
 */
const press = async (page: Page, name: string) => {
  await page.locator('footer').getByRole('button', named(name)).click();
  await page.getByRole('dialog').getByRole('button', named(name)).click();
  await page.getByText(`${name}成功`).last().waitFor();
};
/**
 * Options are drawn outside the row that holds the select, so they are looked up on the page.
 * Lists opened earlier can remain there hidden.
 */
const choose = async (page: Page, party: RegExp, how: string) => {
  await page.getByRole('row', { name: party }).getByRole('combobox').click();
  await page.locator('.ant-select-item-option', { hasText: how }).filter({ visible: true }).click();
};

test('the schedule of a factoring contract is checked, sealed electronically and filed', async () => {
  const page = await client.open({ user: 'chenjing', path: '/taskguide/start/gradationDeliverApprovall' });
  await page
    .getByRole('row', { name: /远途冷链.*F00080005/ })
    .getByRole('radio')
    .check();
  await button(page, '发起流程').click();
  await page.getByText('Credit Report').waitFor();
  await button(page, '保存').click();
  await page.getByText('已完成').first().waitFor();
  await page.getByText('计划表签署', { exact: true }).click();
  await page.getByRole('row', { name: /债务人.*远途冷链/ }).waitFor();
  // The firm seals on paper as long as nobody says otherwise.
  await choose(page, /债务人.*远途冷链/, '电子章');
  // This save is turned down: the debtor seals electronically while the firm still seals on paper.
  // It goes through once both are set alike.
  await button(page, '保存').click();
  await said(page, '保理公司为物理章时');
  await choose(page, /保理公司/, '电子章');
  await button(page, '保存').click();
  await page.getByText('已完成').nth(1).waitFor();
  await press(page, '提交');

  const check = await client.open({ user: 'gaofei', path: TASKS });
  await openTask(check, /远途冷链.*分期还款/);
  await check.getByRole('radio', { name: '同意', exact: true }).check();
  await check.getByLabel('意见').last().fill('同意');
  await press(check, '批准');

  await openTask(page, /远途冷链.*分期还款/);
  const paper = page.getByRole('row', { name: /F00080005.*分期还款计划表/ }).filter({ visible: true });
  await button(paper, '合同预览').click();
  await paper.getByText('盖章版合同').waitFor();
  await button(page, '保存').click();
  await page.getByText('未完成').waitFor({ state: 'detached' });
  await page.getByRole('radio', { name: '同意', exact: true }).check();
  // Submitting before the sealed contract exists is answered with a dialog that asks for it, and
  // the task stays open.
  await button(page, '提交').click();
  await page
    .getByRole('dialog')
    .getByText(/请上传.*盖章版合同/)
    .waitFor();
  await button(page, '知道了').click();
  await button(paper, '电子签章').click();
  await button(paper, '同步签署状态').click();
  await said(page, '等待各方签署');
  // The first query reports that signatures are awaited. This second one brings them, and the note
  // about signing goes.
  await button(paper, '同步签署状态').click();
  await paper.getByText('各方签字').waitFor({ state: 'detached' });
  await press(page, '提交');
  // Of the 40,000, 29,800 is left after the interest. Taken from 1,700,000 this gives the
  // 1,670,200 expected below.
  const [schedule] = client.backend.store.all('contract_instalment_info_res');
  // Of its first late rent, 40,000 came in: the interest of 10,200, then principal.
  expect(schedule?.content.formData).toMatchObject({ factorUniqueId: 'contract5', principal: 1_670_200 });
});
