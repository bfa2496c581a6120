/*
 * Takes the third payment of a factoring contract from the salesperson's request to the loan. Each
 * user opens an own page, completes the steps of the task and passes it on, and the next one finds
 * it in the task list. In between, another process has to fulfil the payment conditions, without
 * which the request is refused. At the end the store shows the request, the loan and its debt. The
 * order of users is the order of the process, so none can be moved.
 */
import { receivableOf } from '@backend/business/receipts/receivables';
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { button, goTo, input, named, openTask, said, startClient, TASKS } from './harness';

const client = startClient();

/**
 * Presses the button and then the one of the same name in the dialog that asks for confirmation.
 * It waits for no result, so it also serves where a refusal is expected.
 */
const press = async (page: Page, operation: string) => {
  await button(page, operation).click();
  await page.getByRole('dialog').getByRole('button', named(operation)).click();
};
/**
 * Waits for the success text, so that the next user does not look for the task too early.
 */
const passOn = async (page: Page, operation = '提交') => {
  await press(page, operation);
  await page.getByText(`${operation}成功`).waitFor();
};
/**
 * Steps that were visited before may stay in the page hidden, hence the filter for what is
 * visible.
 */
const step = (page: Page, name: string) =>
  page.locator('article header').getByText(name, { exact: true }).filter({ visible: true }).first().click();
const agree = (page: Page) =>
  page.getByRole('radio', { name: '同意', exact: true }).filter({ visible: true }).first().check();

async function fulfilConditions() {
  const page = await client.open({ user: 'chenjing', path: '/taskguide/start/paymentTermsFulfilled' });
  await page
    .getByRole('row', { name: /F00070003 3/ })
    .getByRole('radio')
    .check();
  await button(page, '发起流程').click();
  const rows = page.getByRole('row', { name: '上传附件' });
  // `all` below takes the rows that are there at that moment and does not wait, so the first must
  // have appeared.
  await rows.first().waitFor();
  for (const row of await rows.all()) {
    await row.getByRole('radio', { name: '是' }).check();
    await button(row, '上传附件').click();
    const proof = { name: '登记证明.txt', mimeType: 'text/plain', buffer: Buffer.from('已登记') };
    await page.getByRole('dialog').locator('input[type=file]').setInputFiles(proof);
    await page.getByRole('dialog').getByText('登记证明').first().waitFor();
    // The dialog must be closed before the next row opens its own.
    await page.keyboard.press('Escape');
    await row.getByText('已上传').waitFor();
  }
  await agree(page);
  await button(page, '保存').click();
  await page.getByText('已完成').first().waitFor();
  await passOn(page);

  // The conditions count once a second person has approved them; the caller goes on after that.
  const check = await client.open({ user: 'gaofei', path: TASKS });
  await openTask(check, /付款条件落实/);
  await check.getByText('已上传').first().waitFor();
  await agree(check);
  await passOn(check, '批准');
}

test('the third payment of a contract: its conditions, the request, the approvals, and the loan that comes of it', async () => {
  const { store } = client.backend;
  const sales = await client.open({ user: 'huangbo', path: TASKS });
  await openTask(sales, /保理付款/);
  await input(sales, 'NowAmount1').waitFor();
  await sales.locator('[data-field="reason"] textarea').first().fill('采购医疗器械');
  // The fee is held back, so less reaches the payee.
  await sales
    .getByRole('row', { name: /保理费/ })
    .getByRole('radio', { name: '是' })
    .check();
  // 800,000 less the fee of 8,000 that is held back.
  await expect.poll(() => input(sales, 'deductActualAmountPaid').inputValue()).toBe('792,000.00');
  // The only payee gets all of it, as long as nobody says otherwise.
  const paid = sales
    .getByRole('row', { name: /交通银行/ })
    .locator('input')
    .last();
  await expect.poll(() => paid.inputValue()).toBe('792,000.00');
  // The full 800,000 ignores the fee and differs from the 792,000 to be paid, so the save is
  // refused.
  await paid.fill('800000');
  await button(sales, '保存').click();
  await said(sales, '实际付款金额（内扣后）不等于收款金额之和');
  await paid.fill('792000');
  await button(sales, '保存').click();
  await sales.getByText('已完成').first().waitFor();
  await step(sales, '客户变动');
  await sales.getByRole('radio', { name: '否' }).filter({ visible: true }).first().check();
  await button(sales, '保存').click();
  // The positions count from 0: `nth(1)` appears when two steps are complete, `nth(2)` when three
  // are.
  await sales.getByText('已完成').nth(1).waitFor();
  await step(sales, '经办信息');
  await input(sales, 'telephone').fill('13800000000');
  await button(sales, '保存').click();
  await sales.getByText('已完成').nth(2).waitFor();
  // `press` and not `passOn`, since no success is expected here.
  await press(sales, '提交');
  await sales.getByText('该笔放款的付款条件尚未落实').waitFor();
  await fulfilConditions();
  // Closes what the refused submission left open, before the same request is submitted again.
  await sales.keyboard.press('Escape');
  await passOn(sales);

  const head = await client.open({ user: 'zhoumin', path: TASKS });
  await openTask(head, /保理付款/);
  await agree(head);
  await step(head, '审查人员');
  await button(head, '保存').first().click();
  await head.getByText('未完成').waitFor({ state: 'detached' });
  await passOn(head);

  const risk = await client.open({ user: 'lina', path: TASKS });
  await openTask(risk, /保理付款/);
  await step(risk, '客户变动');
  await button(risk, '保存').click();
  await risk.getByText('已完成').nth(3).waitFor();
  await step(risk, '核定付款');
  await expect.poll(() => input(risk, 'approvedAmount').inputValue()).toBe('792,000.00');
  await agree(risk);
  await button(risk, '保存').click();
  await risk.getByText('已完成').nth(4).waitFor();
  await step(risk, '付款前确认');
  // Each visible point has to be ticked before the step is completed.
  for (const point of await risk.getByRole('checkbox').filter({ visible: true }).all()) await point.check();
  await button(risk, '完成此步骤').click();
  await passOn(risk);

  const approver = await client.open({ user: 'hejun', path: TASKS });
  await openTask(approver, /保理付款/);
  await input(approver, 'validUntil').click();
  await approver.getByText('今天', { exact: true }).click();
  await agree(approver);
  await button(approver, '保存').click();
  await approver.getByText('未完成').waitFor({ state: 'detached' });
  await passOn(approver, '批准');

  const operations = await client.open({ user: 'chenjing', path: TASKS });
  await openTask(operations, /保理付款/);
  await step(operations, '放款安排');
  await button(operations, '保存').click();
  await operations.getByText('未完成').waitFor({ state: 'detached' });
  // Here the decision is asked for after the button is pressed, and a further button leads to the
  // confirmation; `passOn` does not fit this order.
  await button(operations, '提交').click();
  await agree(operations);
  await button(operations, '继续').click();
  await operations.getByRole('dialog').getByRole('button', named('提交')).click();
  await operations.getByText('提交成功').waitFor();

  const request = store.find('paymentApply_Info_res', 'payout3c')?.content.formData;
  // An array matches only at equal length, so there is exactly one bank instruction.
  expect(request).toMatchObject({
    deductActualAmountPaid: 792_000,
    balanceAmount: 0,
    flowId: 'process3c',
    bankInstructionsList: [{ uniqueId: 'instruction3c', payeeAmount: 792_000, workFlowResult: '0', isFail: '0' }],
  });
  const loan = store.find('contract_loan_info_res', String(request?.loanId))?.content.formData;
  // The loan is the full 800,000: the fee lowers what is paid out, not what is owed.
  expect(loan).toMatchObject({ contractId: 'contract3', activationNo: '3', loanAmount: 800_000 });
  // 90 days at 7.2 %, twice.
  expect(receivableOf(store, String(request?.loanId))?.content.debt).toMatchObject([
    { planCollectAmount: 8000, collectedAmount: 8000 },
    { planCollectAmount: 14_400, collectedAmount: 0 },
    { planCollectAmount: 814_400, collectedAmount: 0 },
  ]);
  // The contract has no further payment to start, so the list is empty.
  await goTo(sales, '/taskguide/start/factoringFurtherPayment');
  await sales.getByText('暂无数据').filter({ visible: true }).waitFor();
});
