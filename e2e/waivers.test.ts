/*
 * Browser tests of two ways to reduce what a customer owes: a write-off that finance returns and
 * later posts, and a waiver of late charges that two further users approve. The pages do the work
 * of the users, while functions of the backend read or change the same store directly, to remove
 * an obstacle or to check the outcome. Within a test the order is fixed, as each user acts on what
 * the one before has left.
 */
import { receivablesOf } from '@backend/business/collection/waivers';
import { openCharges } from '@backend/business/receipts/contractDebts';
import { depositLeft, drawOnDeposit } from '@backend/business/receipts/receivables';
import { expect, test } from 'vitest';
import { button, input, openTask, said, startClient, TASKS } from './harness';
import { press } from './steps';

const client = startClient();
const DEBTOR = '南京远途冷链物流有限公司';

test('a write-off is handed in, returned, handed in again and posted by finance', async () => {
  const { store } = client.backend;
  const page = await client.open({ user: 'makai', path: '/WorkOut/WaiveAndWriteOffApply' });
  await button(page, '新增').click();
  await page.locator('[data-field="custName"]').filter({ visible: true }).first().click();
  await page.getByRole('dialog').getByText(DEBTOR).click();
  await button(page.getByRole('dialog'), '选择').click();
  await page.getByText('F00080005').first().waitFor();
  for (const [field, text] of [
    ['applyType', '核销'],
    ['applyStatus', '已收款'],
  ] as const) {
    await page.locator(`[data-field="${field}"]`).filter({ visible: true }).first().getByRole('combobox').click();
    // The options of the previous field may still be in the DOM, so the last match is taken.
    await page.getByTitle(text, { exact: true }).last().click();
  }
  // The same button is pressed until nothing is missing: first the selection, then the deposit,
  // then the estimated amount. As a locator it also survives the reload after the return.
  const handIn = button(page, '申请入账');
  await handIn.click();
  await said(page, '请选择Activation信息');
  await button(page, '选择').first().click();
  // Index 1 is the second checked box, so this waits until at least two are checked.
  await page.getByRole('checkbox', { checked: true }).filter({ visible: true }).nth(1).waitFor();
  await handIn.click();
  await said(page, /当前客户向下保证金.*保证金150,000\.00，由财务部抵扣/);
  // The message above refuses the write-off while a deposit of 150,000.00 is left. Drawing the
  // whole deposit in the store, behind the open page, lets the next press get as far as the
  // missing amount.
  for (const receivable of receivablesOf(store, 'cust1005')) {
    const amount = depositLeft(receivable, undefined);
    const move = { id: 'deduction', kind: 'deduction', date: '2026-12-01', amount } as const;
    if (amount) drawOnDeposit(store, receivable.content.loanId, undefined, move);
  }
  await handIn.click();
  await said(page, '请输入预计冲销金额');
  await page.locator('[data-field="estimateWriteOffAmt"] input').filter({ visible: true }).fill('3000000');
  await handIn.click();
  await said(page, '发布入账申请成功');
  await page.getByText('已申请入账').filter({ visible: true }).first().waitFor();

  // The part after "#" is the route within the client, so finance opens the very application that
  // was handed in.
  const finance = await client.open({ user: 'wangqiang', path: page.url().split('#')[1] });
  await button(finance, '退回').click();
  const reason = finance.getByRole('dialog');
  // Confirming without a reason is refused and leaves the dialog open, so the same one is filled
  // in next.
  await button(reason, '确定').click();
  await said(finance, '请输入退回原因');
  await reason.locator('textarea').fill('金额有误');
  await button(reason, '确定').click();
  await said(finance, '退回成功');
  // The return happened in another session; the reload brings the applicant's page up to date
  // before it hands in again.
  await page.reload();
  await handIn.click();
  await said(page, '发布入账申请成功');
  await finance.reload();
  await button(finance, '自动入账').click();
  await finance.getByRole('dialog').getByRole('button').last().click();
  await said(finance, '入账成功');
  await finance.getByText('已入账').filter({ visible: true }).first().waitFor();
});

test('late charges are waived from the desk: no more than are open, and once two others agree', async () => {
  const page = await client.open({ user: 'xulin', path: '/Collection/CollectionDesk' });
  await page.getByRole('row', { name: '苏州澄明' }).getByRole('radio').check();
  await button(page, '减免逾期费').click();
  await page.getByRole('row', { name: 'FK0003' }).filter({ visible: true }).getByRole('radio').check();
  await button(page, '发起流程').click();
  const amount = input(page, 'applyWaiveAmount');
  await amount.fill('1000');
  await page.locator('[data-field="reason"] textarea').filter({ visible: true }).fill('首次逾期');
  await button(page, '保存').click();
  await said(page, '最多可减免');
  // Read before anything is approved, as the reference for the comparison at the end.
  const open = openCharges(client.backend.store, 'contract3');
  await amount.fill('20');
  // What the customer is let off stands with the late rent.
  await page.getByRole('row', { name: '20.00' }).or(page.locator('input[value="20.00"]').last()).first().waitFor();
  await button(page, '保存').click();
  await page.getByText('已完成').first().waitFor();
  await press(page, '提交');
  // Both have to agree, one after the other, before the charges are looked at again.
  for (const user of ['zhoumin', 'tangli']) {
    const decides = await client.open({ user, path: TASKS });
    await openTask(decides, /苏州澄明.*逾期费减免/);
    await decides.getByRole('radio', { name: '同意', exact: true }).filter({ visible: true }).first().check();
    await press(decides, '批准');
  }
  // The charges must have fallen by the 20 that were approved, not by the 1000 that was refused.
  // toBeCloseTo allows for the rounding of floating point numbers.
  expect(openCharges(client.backend.store, 'contract3')).toBeCloseTo(open - 20);
});
