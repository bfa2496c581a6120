import { scheduleDocumentOf } from '@backend/business/schedules/storedSchedules';
import { expect, test } from 'vitest';
import { isRent } from '@/business/schedules/records';
import { button, goTo, named, openTask, said, startClient } from './harness';

const client = startClient();

const lastRent = () => {
  const schedule = scheduleDocumentOf(client.backend.store, 'loan1');
  return [schedule?.status, schedule?.content.rentSchedule.rentCells.findLast(isRent)?.principal];
};

test('a running contract gets another schedule; a refusal leaves its schedule as it was', async () => {
  const before = lastRent();
  const page = await client.open({ user: 'zhangwei', path: '/Contract/totals' });
  await page.getByRole('row', { name: /F0001/ }).waitFor();
  await goTo(page, '/Contract/adjust');
  await page
    .getByRole('row', { name: /F0001.*FK0001/ })
    .getByRole('radio')
    .check();
  await button(page, '发起流程').click();
  for (const [step, fields] of [
    ['方案', ['调整原因', '方案内容']],
    ['合同调整说明', ['调整原因', '调整内容']],
  ] as const) {
    await page.getByText(step, { exact: true }).filter({ visible: true }).first().click();
    for (const field of fields) await page.getByLabel(field).filter({ visible: true }).fill('医保回款推迟');
    await button(page, '保存').click();
    await said(page, '保存成功');
  }
  await page.getByText('调整后租金表', { exact: true }).click();
  // In the terms to be changed, and in the schedule that they make.
  await page.getByText('716,925.75').nth(1).waitFor();
  const repaid = page.getByRole('table', { name: '约定还款明细' }).getByLabel('约定每期还本金额');
  await repaid.nth(-2).fill('708376.15');
  await repaid.last().fill('715925.75');
  await button(page, '保存').click();
  await said(page, '生成成功');
  // Others go on with the schedule in force.
  const path = '/quotationManage/rentTable?id=loan1&collectionName=contract_loan_info';
  const others = await client.open({ user: 'chenjing', path });
  await others.getByRole('table', { name: '租金支付表' }).getByText('716,925.75').first().waitFor();
  expect(await others.getByText('715,925.75').count()).toBe(0);
  await page.locator('footer').getByRole('button', named('提交')).click();
  await page.getByRole('dialog').getByRole('button', named('提交')).click();
  await page.getByText('提交成功').last().waitFor();
  expect(lastRent()).toEqual(['MODIFIED', 715_925.75]);

  const head = await client.open({ user: 'zhoumin' });
  await openTask(head, /江宁安和.*合同调整/);
  await head.getByRole('radio', { name: '不同意' }).check();
  await head.getByLabel('意见').last().fill('先催收');
  await head.locator('footer').getByRole('button', named('否决')).click();
  await head.getByRole('dialog').getByRole('button', named('否决')).click();
  await expect.poll(lastRent).toEqual(before);
});
