/*
 * Carries the refund of a receipt's surplus through the browser, from request to payment. refund()
 * starts the process as finance, then has the users in STEPS open the task one after another,
 * agree and press their button, and ends when the payment register shows success.
 */
import type { Page } from 'playwright-core';
import { button, type Client, named, openTask, TASKS } from './harness';

/**
 * The operation's name serves three times: on the button, in the dialog that confirms it, and in
 * the message, such as 提交成功, whose arrival ends the step.
 */
const press = async (page: Page, operation: string) => {
  await button(page, operation).click();
  await page.getByRole('dialog').getByRole('button', named(operation)).click();
  await page.getByText(`${operation}成功`).waitFor();
};
const agree = (page: Page) =>
  page.getByRole('radio', { name: '同意', exact: true }).filter({ visible: true }).first().check();

/**
 * Listed in the order of the process, since refund() takes them one by one and waits for each to
 * succeed.
 */
const STEPS = [
  ['gaofei', '提交'],
  ['tangli', '批准'],
  ['wangqiang', '确认付款'],
] as const;

/** What a receipt has left over goes back to its payer: requested, checked, approved, and paid by the bank. */
export async function refund(client: Client, { amount, payer }: { amount: RegExp; payer: string }): Promise<void> {
  const finance = await client.open({ user: 'wangqiang', path: '/taskguide/start/paymentOtherRefund' });
  await finance.getByRole('row', { name: amount }).getByRole('radio').check();
  await button(finance, '发起流程').click();
  await finance.getByText(payer).filter({ visible: true }).first().waitFor();
  await button(finance, '保存').click();
  await finance.getByText('已完成').first().waitFor();
  await press(finance, '提交');
  for (const [user, operation] of STEPS) {
    const page = await client.open({ user, path: TASKS });
    await openTask(page, new RegExp(`其他退款.*${payer}|${payer}.*其他退款`));
    await agree(page);
    await press(page, operation);
  }
  const paid = await client.open({ user: 'wangqiang', path: '/receiptAndPaymentManage/paymentRegister' });
  await paid.getByRole('row', { name: amount }).getByRole('button', { name: '成功' }).waitFor();
}
