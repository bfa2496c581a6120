/*
 * Drives a deduction from a security deposit through its form and one approval in the browser, and
 * compares the deposit and two late rents before and after. The pages act on the backend of
 * `client`, and `owed` reads the same store directly, so the amounts are checked where they are
 * kept. The first reading has to come between submission and approval.
 */
import { depositLeft, receivableOf } from '@backend/business/receipts/receivables';
import { expect, test } from 'vitest';
import { button, named, openTask, said, startClient, TASKS } from './harness';

const client = startClient();

const owed = () => {
  const receivable = receivableOf(client.backend.store, 'loan5');
  if (!receivable) throw new Error('nothing is owed on the loan');
  const rents = receivable.content.debt.filter(({ term }) => [8, 9].includes(term));
  // The deposit left comes first, then the collected amounts of terms 8 and 9, in the order in
  // which the debt lists them.
  return [depositLeft(receivable, 'cust1005'), ...rents.map((rent) => rent.collectedAmount)];
};

test('a deposit pays late rents: it is lower then, and they are collected', async () => {
  const page = await client.open({ user: 'wangqiang', path: '/Contract/margins' });
  await page.getByRole('row', { name: 'FK0006' }).getByRole('radio').check();
  await button(page, '发起流程').click();
  const deduct = async (day: number, amount: string) => {
    const cell = page.locator('tbody').filter({ visible: true }).getByRole('spinbutton').nth(day);
    await cell.fill(amount);
    await cell.blur();
  };
  const save = () => button(page, '保存').click();
  await page.getByLabel('抵扣原因').fill('逾期租金从保证金中扣收。');
  await deduct(0, '70200');
  // 70,200 + 49,800.01 is one cent above the deposit of 120,000, so the save is refused; 49,800
  // uses it up exactly.
  await deduct(1, '49800.01');
  await save();
  await said(page, '抵扣金额不能大于保证金余额');
  await deduct(1, '49800');
  await save();
  await said(page, '保存成功');
  await page.locator('footer').getByRole('button', named('提交')).click();
  await page.getByRole('dialog').getByRole('button', named('提交')).click();
  await page.getByText('提交成功').waitFor();
  // Submission alone moves no money.
  expect(owed()).toEqual([120_000, 40_000, 0]);

  const tangli = await client.open({ user: 'tangli', path: TASKS });
  await openTask(tangli, '保证金抵扣流程');
  await tangli.getByText('120,000.00').first().waitFor();
  await tangli.getByLabel('意见').last().fill('同意');
  await tangli.getByRole('radio', { name: '同意', exact: true }).check();
  await tangli.locator('footer').getByRole('button', named('批准')).click();
  await tangli.getByRole('dialog').getByRole('button', named('批准')).click();
  await tangli.getByText('批准成功').waitFor();
  // 40,000 + 70,200 = 110,200 and 0 + 49,800 = 49,800, which leaves nothing of the deposit.
  expect(owed()).toEqual([0, 110_200, 49_800]);
});
