/*
 * Takes a loan through its whole life: contract, withdrawal and repayment. Each is started by one
 * user, saved, submitted and then approved by another. Every step needs the approved result of the
 * one before, and each first save that breaks a rule is off by a single cent. Schedules are
 * checked by their totals on the page, the repayment also by the state of its period in the
 * backend's store.
 */
import { periodsOf } from '@backend/business/financing/borrowing';
import dayjs from 'dayjs';
import type { Locator, Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { button, goTo, input, named, openTask, said, startClient, TASKS } from './harness';

const client = startClient();
const MANAGED = '/business/financing';
/**
 * Dates count from today, so the periods keep their length whenever the test runs.
 */
const day = (days: number) => dayjs().add(days, 'day').format('YYYY-MM-DD');

const choose = async (page: Page, field: string, option: string) => {
  await page.locator(`[data-field="${field}"]`).filter({ visible: true }).locator('.ant-select').click();
  await page.locator('.ant-select-item-option', { hasText: option }).filter({ visible: true }).click();
};
const fill = async (place: Page | Locator, values: Record<string, string>) => {
  // Enter after each value commits it, which a date field needs before it takes typed text.
  for (const [field, value] of Object.entries(values)) {
    await input(place, field).fill(value);
    await input(place, field).press('Enter');
  }
};
const start = async (page: Page, path: string, row: string) => {
  await goTo(page, path);
  await page.getByRole('row', { name: row }).filter({ visible: true }).getByRole('radio').check();
  await button(page, '发起流程').click();
};
const press = async (page: Page, name: string) => {
  // The button in the footer opens a dialog whose confirming button bears the same name, and the
  // message is that name with 成功 behind it: 提交 leads to 提交成功. An action that words its dialog
  // otherwise can't be pressed this way.
  await page.locator('footer').filter({ visible: true }).getByRole('button', named(name)).click();
  await page.getByRole('dialog').getByRole('button', named(name)).click();
  await page.getByText(`${name}成功`).filter({ visible: true }).first().waitFor();
};
/** What a schedule comes to: rents, principal and interest. */
const adds = async (page: Page, ...amounts: string[]) => {
  const totals = page.getByRole('table', { name: '还本付息表' }).filter({ visible: true }).locator('tfoot');
  for (const amount of amounts) await totals.getByText(amount, { exact: true }).waitFor();
};

/** The head of the treasury reads the amount and agrees. */
async function approve(process: string, amount: string): Promise<void> {
  // This page belongs to the approver alone; the caller's page stays with the user who started the
  // process.
  const page = await client.open({ user: 'tangli', path: TASKS });
  await openTask(page, process);
  await page.getByText(amount).first().waitFor();
  await page.getByLabel('意见').last().fill('同意');
  await page.getByRole('radio', { name: '同意', exact: true }).check();
  await press(page, '批准');
}

test('the firm borrows, draws some of it and pays a period back, to the cent', async () => {
  const page = await client.open({ user: 'wangqiang' });
  await start(page, '/taskguide/start/financingContract', '澄江商业银行');
  // Two periods of 180 days at 3.6 percent on a year of 360 days: 6,000,000.01 bears 108,000.00,
  // the remaining 3,000,000.01 bears 54,000.00, together 162,000.00.
  const terms = { paperContractCode: 'CJ-NEW-1', annualInterestRate: '3.6', startDate: day(0), dueDate: day(360) };
  await fill(page, { ...terms, financingAmount: '6000000.01' });
  await choose(page, 'algTemplate', '按还本计划');
  await choose(page, 'principalPayWay', '按还本计划');
  await button(page, '保存').click();
  const plan = page.getByRole('table', { name: '还本计划' }).filter({ visible: true });
  await plan.getByLabel('支付日').first().click();
  // Tab leads from the date to the amount and Enter to the next row. The two parts must add up to
  // the financed 6,000,000.01.
  for (const typed of [day(180), 'Tab', '3000000', 'Enter', day(360), 'Tab', '3000000.01']) {
    if (typed === 'Tab' || typed === 'Enter') await page.keyboard.press(typed);
    else await page.keyboard.type(typed);
  }
  await button(page, '保存').click();
  await said(page, '生成成功');
  await adds(page, '6,162,000.01', '6,000,000.01', '162,000.00');
  await press(page, '提交');
  await approve('融资合同审批流程', '6,000,000.01');

  await start(page, '/taskguide/start/financingWithdrawal', 'CJ-NEW-1');
  // One cent more than the contract has available, so the save below is refused.
  await fill(page, { withdrawalAmount: '6000000.02', withdrawalDate: day(0), withdrawalEndDate: day(180) });
  await button(page, '新增').click();
  const row = page.locator('.ant-table-tbody, article tbody').filter({ visible: true }).first();
  await row.locator('.ant-picker input').fill(day(180));
  await row.locator('.ant-picker input').press('Enter');
  await row.getByRole('spinbutton').first().fill('6000000.02');
  await row.getByRole('spinbutton').first().blur();
  await button(page, '保存').click();
  await said(page, '提款金额不能大于合同可用余额');
  // The total and its only row of repayment change together, so that both say 2,000,000. For 180
  // days at 3.6 percent that bears 36,000 of interest.
  await fill(page, { withdrawalAmount: '2000000' });
  await row.getByRole('spinbutton').first().fill('2000000');
  await row.getByRole('spinbutton').first().blur();
  await button(page, '保存').click();
  await said(page, '生成还本付息表成功');
  await adds(page, '2,036,000.00', '2,000,000.00', '36,000.00');
  await press(page, '提交');
  await approve('融资提款流程', '2,000,000.00');

  const due = () => {
    // Principal and interest of the withdrawal, 2,000,000 and 36,000, single out its period among
    // those already stored.
    const own = periodsOf(client.backend.store).filter(({ cell }) => cell.currentRent === 2_036_000);
    return own.map(({ withdrawal, repayment }) => [withdrawal.content.formData.withdrawalStatus, Boolean(repayment)]);
  };
  expect(due()).toEqual([['1', false]]);
  await goTo(page, `${MANAGED}/RepaymentManage/Query`);
  // The icon that clears the range shows only while the pointer is over it. Without dates the
  // query also reaches the period due in 180 days.
  await page.locator('.ant-picker-range').filter({ visible: true }).hover();
  await page.locator('.ant-picker-clear').filter({ visible: true }).click();
  await button(page, '查询').click();
  await page.getByRole('row', { name: '2,036,000.00' }).getByRole('radio').check();
  await button(page, '发起流程').click();
  // One cent below the planned 36,000.00 is already refused.
  await input(page, 'realPayInterest').fill('35999.99');
  await button(page, '保存').click();
  await said(page, '实际付息金额不等于计划付息金额');
  await input(page, 'realPayInterest').fill('36000');
  await button(page, '保存').click();
  await said(page, '保存成功');
  await press(page, '提交');
  await approve('融资还款流程', '36,000.00');
  // The money leaves on the day that was planned.
  expect(due()).toEqual([['2', true]]);
});
