/*
 * Tests how contracts turn into payments to come: a loan is paid out on a lease contract, and a
 * factoring contract gets its repayment schedule. In the first test one user applies, two others
 * approve through `approve`, and then the stored loan, its schedule, its receivables and its
 * payment are compared with each other. The second test stays with one user and ends with the
 * contract's text as a download. Amounts are first typed wrongly and then rightly, so the refusals
 * are covered on the way.
 */
import { receivableOf } from '@backend/business/receipts/receivables';
import { scheduleDocumentOf } from '@backend/business/schedules/storedSchedules';
import { changeInPlace } from '@backend/store/versions';
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { isRent } from '@/business/schedules/records';
import { sumOf } from '@/core/money';
import { button, goTo, input, named, openTask, said, startClient, TASKS } from './harness';

const client = startClient();

const step = (page: Page, name: string) => page.locator('article').getByText(name, { exact: true }).first().click();
const tab = (page: Page, name: string) => page.getByRole('tab', { name }).filter({ visible: true });
const save = (page: Page) => button(page, '保存').click();

async function press(page: Page, name: string): Promise<void> {
  await expect.poll(() => page.getByText('未完成').filter({ visible: true }).count()).toBe(0);
  await page.locator('footer').getByRole('button', named(name)).click();
  await page.getByRole('dialog').getByRole('button', named(name)).click();
  await page.getByText(`${name}成功`).first().waitFor();
}

/**
 * Opens a page of its own for the user, so the applicant's page stays as it is. `look` runs on the
 * opened task before the opinion is given, for checks of what an approver sees.
 */
async function approve(user: string, task: string, look?: (page: Page) => Promise<void>): Promise<void> {
  const page = await client.open({ user, path: TASKS });
  await openTask(page, task);
  await look?.(page);
  await step(page, '岗位意见');
  await page.getByLabel('意见').last().fill('同意');
  await page.getByRole('radio', { name: '同意', exact: true }).check();
  await press(page, '批准');
}

test('money is lent on a lease in force: it is paid out, and due to the cent as its schedule says', async () => {
  const { store } = client.backend;
  // With this principal the contract has 500,000.00 left to lend, the figure by which its row is
  // found next.
  changeInPlace(store, 'contract_main_info', 'contract1', { principal: 8_500_000 });
  const zhangwei = await client.open({ user: 'zhangwei', path: '/taskguide/start/loanApprovalProcess' });
  await zhangwei
    .getByRole('row', { name: /F0001.*500,000.00/ })
    .getByRole('radio')
    .check();
  await button(zhangwei, '发起流程').click();

  // What was paid out before stands beside the contract.
  await step(zhangwei, '合同信息');
  await tab(zhangwei, '借据 FK0001').click();
  await zhangwei.getByRole('cell', { name: '8,719,250.78' }).waitFor();
  await step(zhangwei, '银行账号');
  // The accounts depend on the loan application, so opening them first yields a hint instead of a
  // form.
  await zhangwei.getByText('请先填写放款申请业务单元').waitFor();

  await step(zhangwei, '放款申请');
  const pay = async (amount: string) => {
    await input(zhangwei, 'loanAmount').fill(amount);
    await input(zhangwei, 'loanAmount').press('Tab');
    await save(zhangwei);
  };
  // One cent above the 500,000.00 that are left.
  await pay('500000.01');
  await said(zhangwei, '放款金额不能大于合同的可放款余额');
  // One period before the rents proper, which makes the schedule one entry longer than its twelve
  // rents.
  await input(zhangwei, 'preRentPeriod').fill('1');
  await pay('480000');
  await said(zhangwei, '租金表生成成功');
  // The step has led on to the accounts, which the payee has named.
  const payment = zhangwei.locator('[id$="_amountPayment"]').filter({ visible: true });
  await expect.poll(() => payment.inputValue()).toBe('480,000.00');
  // 10,000 short of the loan. The payments must add up to exactly what is lent, so this save is
  // refused.
  await payment.fill('470000');
  await save(zhangwei);
  await said(zhangwei, '本次支付金额之和不等于实际投放金额');
  await payment.fill('480000');
  await save(zhangwei);

  await button(zhangwei, '完成此步骤').click();
  await said(zhangwei, '未录入进项税信息');
  await button(zhangwei, '新增').click();
  const invoice = zhangwei.getByRole('dialog');
  await input(invoice, 'invoiceNo').fill('04180099');
  await input(invoice, 'issuer').fill('上海拓研医疗设备股份有限公司');
  await input(invoice, 'invoiceDate').fill('2027-01-02');
  await input(invoice, 'invoiceDate').press('Enter');
  // Net and tax make up the whole loan: 424,778.76 + 55,221.24 = 480,000.00.
  await input(invoice, 'netAmount').fill('424778.76');
  await input(invoice, 'taxAmount').fill('55221.24');
  await button(invoice, '保存').click();
  await zhangwei.getByRole('cell', { name: '55,221.24' }).waitFor();
  await button(zhangwei, '完成此步骤').click();
  await step(zhangwei, '风控条件落实');
  await button(zhangwei, '完成此步骤').click();
  await press(zhangwei, '提交');

  await approve('zhoumin', '放款审批流程', async (page) => {
    await step(page, '放款申请');
    await tab(page, '租金支付表').click();
    await page.getByRole('cell', { name: '480,000.00' }).first().waitFor();
  });
  await approve('gaofei', '放款审批流程');

  const loan = store.all('contract_loan_info_res').at(-1);
  expect(loan?.content.formData).toMatchObject({ contractId: 'contract1', loanAmount: 480_000, activationNo: '2' });
  // If schedule or receivable were missing, both lists would be empty and still equal. The length
  // of 13 checked below rules that out.
  const rents = scheduleDocumentOf(store, loan?.id)?.content.rentSchedule.rentCells.filter(isRent) ?? [];
  const debts = receivableOf(store, String(loan?.id))?.content.debt ?? [];
  // A month of interest, then twelve rents.
  expect(debts.map(({ planCollectAmount }) => planCollectAmount)).toEqual(rents.map(({ currentRent }) => currentRent));
  // One entry of interest and twelve rents make 13. Their principal adds up to the loan exactly,
  // so rounding the single rents loses no cent.
  expect([rents.length, sumOf(rents, 'principal')]).toEqual([13, 480_000]);
  expect(store.all('paymentApply_Info_res').at(-1)?.content.formData).toMatchObject({
    loanId: loan?.id,
    deductActualAmountPaid: 480_000,
    bankInstructionsList: [{ payeeAmount: 480_000, bankAccountName: '上海拓研医疗设备股份有限公司' }],
  });

  await goTo(zhangwei, '/Loan/LendProcess');
  // The row must show the new amount and that it is paid out, which tells it from the earlier
  // loan.
  await zhangwei
    .getByRole('row', { name: /480,000.00.*已放款/ })
    .getByText(/^FK/)
    .click();
  await zhangwei.getByRole('dialog').getByRole('cell', { name: '480,000.00' }).first().waitFor();
});

test('a factoring contract has its repayment schedule before it is handed in', async () => {
  const huangbo = await client.open({ user: 'huangbo', path: '/taskguide/start/factorrContractProcess' });
  await huangbo
    .getByRole('row', { name: /澄明医疗应收账款/ })
    .locator('input')
    .first()
    .check();
  await button(huangbo, '发起流程').click();
  await huangbo.getByRole('dialog').getByRole('radio').first().check();
  await button(huangbo.getByRole('dialog'), '发起流程').click();
  await huangbo.getByLabel('应收账款说明').fill('设备应收账款');
  await input(huangbo, 'startDate').fill('2027-02-01');
  await input(huangbo, 'startDate').press('Enter');
  // One cent more than the project still has available.
  await input(huangbo, 'principal').fill('2500000.01');
  await save(huangbo);
  await said(huangbo, '保理合同金额不可大于项目可用额度');
  await input(huangbo, 'principal').fill('2000000');
  await huangbo.locator('[data-field="financeRepayMethod"]').getByRole('combobox').click();
  await huangbo.getByTitle('按计划还本').last().click();
  // Repayment by plan needs the plan itself, so this save leads to the demand for its rows.
  await save(huangbo);
  await said(huangbo, '请重新保存约定还本明细');

  const cell = (name: string) => huangbo.getByRole('row').getByLabel(name).last();
  // From 2027-02-01 to this day are 28 + 31 + 30 + 1 = 90 days, the term that the interest below
  // rests on.
  await cell('支付日').fill('2027-05-02');
  await cell('支付日').press('Tab');
  await cell('约定每期还本金额').fill('2000000');
  await cell('约定每期还本金额').press('Tab');
  await save(huangbo);
  await said(huangbo, '生成还款计划表成功');
  await step(huangbo, '主合同');
  await tab(huangbo, '还款计划表').click();
  // 90 days at 7.2 %.
  await huangbo.getByRole('cell', { name: '2,036,000.00' }).first().waitFor();
  // Listening starts before the click, or a quick download would go unnoticed.
  const downloaded = huangbo.waitForEvent('download');
  await button(huangbo, '合同预览').click();
  expect((await downloaded).suggestedFilename()).toMatch(/保理合同.*\.docx$/);
});
