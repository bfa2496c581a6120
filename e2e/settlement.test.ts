/*
 * Settles a loan early through the browser and compares the result with amounts worked out from
 * the loan's own terms. One user starts the process and two others approve it in turn; the debts
 * in the store must stay as they were until the second approval. After that the list of debts ends
 * with the settlement and the compensation, and the schedule stops at the fifth term.
 */
import { receivableOf } from '@backend/business/receipts/receivables';
import { scheduleDocumentOf } from '@backend/business/schedules/storedSchedules';
import { find, loans } from '@backend/story/deals';
import { termsOf } from '@backend/story/schedules';
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { addAmounts, formatAmount, percentOf, toCent } from '@/core/money';
import { button, named, openTask, said, startClient, TASKS } from './harness';

const client = startClient();

const approve = async (page: Page) => {
  await page.getByLabel('意见').last().fill('同意');
  await page.getByRole('radio', { name: '同意', exact: true }).check();
  // The footer's button opens a dialog with a button of the same name, so both are sought within
  // their own part of the page.
  await page.locator('footer').getByRole('button', named('批准')).click();
  await page.getByRole('dialog').getByRole('button', named('批准')).click();
  await page.getByText('批准成功').waitFor();
};

test('a loan is settled early with its next rent: rent, rest and compensation are due that day, and nothing after', async () => {
  const fifth = termsOf(find(loans, 'loan1'))[4];
  if (!fifth) throw new Error('the loan has no fifth rent');
  // One percent of the rest, rounded up to the cent: a rest of 1000.50 gives 10.005 and so 10.01.
  const penalty = toCent(percentOf(fifth.left, 1), Math.ceil);
  const total = addAmounts(fifth.rent, fifth.left);
  // Reads the store anew at each call. A missing receivable counts as no debts and fails the
  // length check.
  const debts = () => receivableOf(client.backend.store, 'loan1')?.content.debt ?? [];

  const page = await client.open({ user: 'zhangwei', path: '/taskguide/start/earlyRepaymentProcess' });
  const choose = (term: string) =>
    page
      .getByRole('row', { name: new RegExp(`FK0001.* ${term} `) })
      .getByRole('radio')
      .check();
  // The sixth term is refused while the fifth is unpaid, so settling starts with the next rent
  // due.
  await choose('6');
  await button(page, '发起流程').click();
  await said(page, '该期之前有租金未还');
  await choose('5');
  await button(page, '发起流程').click();
  await page.getByLabel('结清原因').fill('客户以自有资金结清。');
  await page.getByText(formatAmount(total)).first().waitFor();
  await button(page, '保存').click();
  await said(page, '保存成功');
  await page.locator('footer').getByRole('button', named('提交')).click();
  await page.getByRole('dialog').getByRole('button', named('提交')).click();
  await page.getByText('提交成功').waitFor();

  for (const user of ['zhoumin', 'gaofei']) {
    // Checked before each approval: neither the submit nor the first approval may touch the debts.
    expect(debts()).toHaveLength(14);
    const decider = await client.open({ user, path: TASKS });
    await openTask(decider, '提前结清流程');
    for (const amount of [total, penalty]) await decider.getByText(formatAmount(amount)).first().waitFor();
    await approve(decider);
  }
  expect(
    debts()
      .slice(-2)
      .map(({ planCollectAmount }) => planCollectAmount),
  ).toEqual([total, penalty]);
  const schedule = scheduleDocumentOf(client.backend.store, 'loan1');
  expect(schedule?.status).toBe('RELEASE');
  // Rows with a term of zero or less aren't rents and don't count.
  expect(schedule?.content.rentSchedule.rentCells.filter(({ term }) => term > 0)).toHaveLength(5);
});
