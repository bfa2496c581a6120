/*
 * Changes the repayment of loans through the browser, by a new start of the rent and by paying
 * back early, and compares what is due before and after. approve opens a waiting task as the user
 * who decides on it. duesOf reads the schedule and the receivable of a loan straight from the back
 * end's store, so the tests can tell a change that was merely submitted from one that took effect.
 */
import { receivableOf } from '@backend/business/receipts/receivables';
import { scheduleDocumentOf } from '@backend/business/schedules/storedSchedules';
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { isRent } from '@/business/schedules/records';
import { button, input, named, openTask, said, startClient, TASKS } from './harness';

const client = startClient();

const press = async (page: Page, name: string) => {
  await page.locator('footer').getByRole('button', named(name)).click();
  await page.getByRole('dialog').getByRole('button', named(name)).click();
};

/**
 * Stops short of the final button: the caller gets the page back to look at the new figures first
 * and then calls press.
 */
const approve = async (user: string, task: string): Promise<Page> => {
  const page = await client.open({ user, path: TASKS });
  await openTask(page, task);
  await page.getByLabel('意见').last().fill('同意');
  await page.getByRole('radio', { name: '同意', exact: true }).check();
  return page;
};

/**
 * Rows that aren't rents are left out on both sides, so rents and debts can be compared day by
 * day. debts is undefined for a loan without a receivable.
 */
const duesOf = (loanId: string) => {
  const { store } = client.backend;
  const schedule = scheduleDocumentOf(store, loanId);
  return {
    status: schedule?.status,
    rents: schedule?.content.rentSchedule.rentCells.filter(isRent).map(({ payDate }) => payDate) ?? [],
    debts: receivableOf(store, loanId)
      ?.content.debt.filter(isRent)
      .map(({ planCollectDate }) => planCollectDate),
  };
};

test('the rent of a loan starts on another day; what is due follows once that is approved', async () => {
  const before = duesOf('loan10');
  const zhangwei = await client.open({ user: 'zhangwei', path: '/taskguide/start/onHireApprovalProcess' });
  await zhangwei.getByRole('row', { name: 'F0010' }).getByRole('radio').check();
  await button(zhangwei, '发起流程').click();
  await zhangwei.getByText('流程创建成功').waitFor();

  await openTask(zhangwei, '起租审批流程');
  const [, planned = ''] = before.rents;
  const startOn = async (day: string) => {
    await input(zhangwei, 'onHireStartDate').fill(day);
    await input(zhangwei, 'onHireStartDate').press('Enter');
    await button(zhangwei, '保存').click();
  };
  // Interest was paid until a later day.
  await startOn(dayAfter(planned, -40));
  await said(zhangwei, '起租日需大于等于放款日及最近一次租前期的还款日');
  const start = dayAfter(planned, 7);
  await startOn(start);
  await said(zhangwei, '租金表生成成功');
  await zhangwei.getByRole('cell', { name: start }).waitFor();
  await press(zhangwei, '提交');
  await zhangwei.getByText('提交成功').waitFor();
  // Submitting alone changes no debt; only the approval below does.
  expect(duesOf('loan10').debts).toEqual(before.debts);

  const zhoumin = await approve('zhoumin', '起租审批流程');
  await zhoumin.getByRole('cell', { name: start }).waitFor();
  await press(zhoumin, '批准');
  await zhoumin.getByText('批准成功').waitFor();
  const { status, rents, debts } = duesOf('loan10');
  // The second rent falls on the very day entered as the start, and the receivable follows the
  // schedule date by date.
  expect([status, rents[1], debts]).toEqual(['RELEASE', start, rents]);
  expect(rents).not.toEqual(before.rents);
});

test('a customer pays back early: one rent takes the place of all that were left', async () => {
  const before = duesOf('loan2');
  const gaofei = await approve('gaofei', '贷后变更流程');
  await gaofei.getByText('5,656,000.00').first().waitFor();
  await press(gaofei, '批准');
  await gaofei.getByText('批准成功').waitFor();
  const tenth = before.rents[9];
  // The first ten rents stay, and one more falls on the day of the tenth: eleven dates, the last
  // two alike.
  expect(duesOf('loan2')).toEqual({
    status: 'RELEASE',
    rents: [...before.rents.slice(0, 10), tenth],
    debts: [...before.rents.slice(0, 10), tenth],
  });

  // Another customer's loan can't be paid back with less than what is left of it.
  const zhangwei = await client.open({ user: 'zhangwei', path: '/business/credit/PostLoanAmendment' });
  await zhangwei.getByRole('row', { name: '江宁安和' }).getByRole('radio').check();
  await button(zhangwei, '发起流程').click();
  await openTask(zhangwei, '贷后变更流程');
  await zhangwei.getByLabel('申请说明').fill('提前还清');
  const save = () => button(zhangwei, '保存').click();
  await save();
  await said(zhangwei, '请选择还款计划表');
  await zhangwei.getByRole('checkbox', { name: 'FK0001' }).check();
  await zhangwei.getByLabel('提前还款日 FK0001').fill(duesOf('loan1').rents[5] ?? '');
  await zhangwei.getByLabel('提前还款日 FK0001').press('Enter');
  const amount = zhangwei.getByLabel('提前还款金额 FK0001');
  await amount.fill('1000');
  await save();
  await said(zhangwei, '提前还款金额需要大于等于剩余本金');
  await amount.fill('8000000');
  await save();
  await said(zhangwei, '保存成功');
});

/**
 * The day is read and written as UTC, where a day has 86,400,000 ms, so no clock change can shift
 * it: 2026-02-25 plus 7 gives 2026-03-04. A day that can't be parsed makes toISOString throw.
 */
const dayAfter = (day: string, days: number): string =>
  new Date(Date.parse(day) + days * 86_400_000).toISOString().slice(0, 10);
