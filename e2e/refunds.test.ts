/*
 * Checks what becomes of outgoing payments once the bank has answered, and the refund of a whole
 * receipt. The first test walks one payment through failure, a refused cancellation and success,
 * then books it, checking both screen and store. The second marks the receipt's rest for refund in
 * the store and hands the remaining steps to refund().
 */
import { entriesIn } from '@backend/business/accounting/entries';
import { refundRest } from '@backend/business/receipts/flows';
import { receivableOf } from '@backend/business/receipts/receivables';
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { button, named, said, startClient } from './harness';
import { refund } from './refunding';

const client = startClient();
const REGISTER = '/receiptAndPaymentManage/paymentRegister';

/** What the bank said of a payment. */
async function answer(page: Page, payment: string, result: string) {
  const row = page.getByRole('row', { name: payment });
  await row.getByRole('button', { name: /成功|失败/ }).click();
  const dialog = page.getByRole('dialog');
  await dialog.locator('[data-field="workFlowResult"]').click();
  await page.getByTitle(result, { exact: true }).last().click();
  await button(dialog, '确定').click();
  // A locator is looked up anew on each use, so the returned row still works after its button
  // changes from one result to another.
  return row;
}

test('a payment that fails at the bank holds up its loan, and one that is cancelled is asked about first', async () => {
  const page = await client.open({ user: 'wangqiang', path: REGISTER });
  const row = await answer(page, 'PY0005', '失败');
  await said(page, '付款结果已更新');
  await row.getByRole('button', { name: '失败' }).waitFor();
  expect(receivableOf(client.backend.store, 'loan4')?.content.awaitsPayout).toBe(true);

  await answer(page, 'PY0005', '已撤销');
  await page.getByText('确认修改为Cancelled状态？').waitFor();
  // The result dialog has a 确定 of its own, so the last one, that of the question, is pressed.
  await page.getByRole('dialog').getByRole('button', named('确定')).last().click();
  // The customer has paid the fee of this loan.
  await said(page, /先反冲/);
  await row.getByRole('button', { name: '失败' }).waitFor();

  const reader = await client.open({ user: 'chenjing', path: REGISTER });
  await reader.getByRole('row', { name: 'PY0005' }).getByText('失败').waitFor();
  expect(await reader.getByRole('button', { name: '失败' }).count()).toBe(0);

  // What isn't in the books yet can be pressed again after a failure.
  await client.fail({ path: 'bookkeepingVoucher', status: 500 });
  await answer(page, 'PY0005', '成功');
  const book = row.getByRole('button', { name: '入账' });
  await book.click();
  await said(page, /入账失败/);
  await client.fail();
  await book.click();
  await said(page, '入账成功');
  await book.waitFor({ state: 'detached' });
  const booked = entriesIn(client.backend.store).filter(({ content }) => content.formData.bookedFor === 'instruction4');
  // A list of exactly one amount also shows that the failed press left no entry behind.
  expect(booked.map(({ content }) => content.formData.amount)).toEqual([1_500_000]);
});

test('what a receipt has left over goes back to its payer, through the hands of operations, the CFO and finance', async () => {
  // Nothing of this receipt is claimed in this test, so the whole 429,500 goes back.
  refundRest(client.backend.store, 'inflow2term10', { now: new Date() });
  await refund(client, { amount: /429,500\.00/, payer: '广州云岭公共交通有限公司' });
});
