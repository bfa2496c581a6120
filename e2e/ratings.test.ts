/*
 * Takes a customer rating from a workbook to an approved record. An administrator imports the
 * workbook as a scorecard and tries it out; a manager fills in the rating, its report and its
 * checks and submits it; two more users approve in turn. Each stage relies on what the one before
 * left in the shared backend, so the order is fixed. At the end the stored record and the
 * customer's page are read.
 */
import { changeInPlace } from '@backend/store/versions';
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { newWorkbook } from '@/files/workbook';
import { button, named, openTask, said, startClient, TASKS } from './harness';
import { openStep } from './steps';

const client = startClient();

const choose = async (page: Page, field: string, option: string) => {
  await page.getByLabel(field).click();
  // The exact match keeps an option that merely contains the wanted text from being clicked.
  await page.locator('.ant-select-dropdown').filter({ visible: true }).getByText(option, { exact: true }).click();
};

async function openRating(user: string): Promise<Page> {
  const page = await client.open({ user, path: TASKS });
  await openTask(page, '评级审批流程');
  return page;
}

test('a workbook becomes a scorecard, a customer is rated on it, and its record shows what was approved', async () => {
  const workbook = await newWorkbook();
  // B1 is left empty as the cell to fill in, and B2 scores it. The cached result 0 matches neither
  // score expected below, so those must come from the formula: 3 gives 3*2 = 6, while 5 is above 4
  // and gives 5*2+10 = 20.
  workbook.addWorksheet('Card').addRows([['经营年限'], ['得分', { formula: 'B1*2+IF(B1>4,10,0)', result: 0 }]]);
  const admin = await client.open({ user: 'admin', path: '/system/RatingTemplate?id=scorecard1' });
  const [chooser] = await Promise.all([admin.waitForEvent('filechooser'), button(admin, '导入工作簿').click()]);
  const buffer = Buffer.from(await workbook.xlsx.writeBuffer());
  await chooser.setFiles({ name: 'card.xlsx', mimeType: '', buffer });
  await admin.locator('[data-address=B1]').click();
  await choose(admin, '填写方式', '数字');
  await admin.getByLabel('是否必填').click();
  await admin.getByRole('tab', { name: '输出' }).click();
  await admin.getByLabel('表达式 1').fill('parseValues.B2');
  await admin.getByLabel('B1', { exact: true }).fill('3');
  await admin.getByText('= 6').waitFor();
  await button(admin, '保存').last().click();
  await admin.getByText('保存成功').waitFor();

  const manager = await openRating('huangbo');
  await choose(manager, '评级结果', '7级');
  await choose(manager, '评级审批人', '何军');
  // The field is left, and keeps who was chosen.
  await manager.keyboard.press('Tab');
  await manager.getByLabel('评级说明').fill('经营稳定');
  // B1 was made required on the scorecard, so saving without it has to be refused.
  await button(manager, '保存').last().click();
  await manager.getByText('不能为空').waitFor();
  await manager.getByLabel('B1', { exact: true }).fill('5');
  await button(manager, '保存').last().click();
  await button(manager, '打开文档').waitFor();
  // Its limit grows meanwhile.
  changeInPlace(client.backend.store, 'limit_credit_info', 'limit4', { totalLimitAmount: 77_000_000 });
  await openStep(manager, '客户评级');
  await button(manager, '重新取值').click();
  await manager.getByRole('dialog').getByRole('button', named('确定')).click();
  // Polled because inputValue() returns what the field holds at that moment, which may still be
  // the old limit.
  await expect.poll(() => manager.getByLabel('申请额度').inputValue()).toBe('77,000,000.00');
  await button(manager, '保存').last().click();
  await said(manager, '保存成功');
  await openStep(manager, '评级报告');
  const [report] = await Promise.all([manager.waitForEvent('popup'), button(manager, '打开文档').click()]);
  await report.locator('p', { hasText: '请填写' }).fill('建议维持额度');
  await button(report, '保存').last().click();
  // The report is saved in its own window; the step is completed after the first window shows that
  // save.
  await manager.getByText('最近保存').waitFor();
  await button(manager, '完成此步骤').click();
  for (const point of ['财务报表已核对', '逾期和诉讼记录已查询']) await manager.getByLabel(point).check();
  await button(manager, '完成此步骤').click();
  // Submitting waits until nothing on the screen is marked unfinished any more.
  await expect.poll(() => manager.getByText('未完成').filter({ visible: true }).count()).toBe(0);
  await button(manager, '提交').click();
  await manager.getByRole('dialog').getByRole('button', named('提交')).click();
  await manager.getByText('提交成功').waitFor();

  const approve = async (page: Page) => {
    await button(page, '批准').click();
    await page.getByRole('dialog').getByRole('button').last().click();
  };
  const analyst = await openRating('lina');
  await analyst.getByText('经营稳定').waitFor();
  await approve(analyst);
  await analyst.getByText('批准成功').waitFor();

  // The approval arrives, its answer doesn't: whoever then words the opinion anew still learns that it is done.
  const authority = await openRating('hejun');
  await authority.getByText('同意', { exact: true }).first().click();
  await authority.getByLabel('意见', { exact: true }).fill('同意');
  // With times: 1 the failure is spent on the first press, so the second one gets its answer.
  await client.fail({ path: '/submit$', drop: true, after: true, times: 1 });
  await approve(authority);
  await authority.getByText('您的网络发生异常').waitFor();
  await authority.getByLabel('意见', { exact: true }).fill('同意评级');
  await approve(authority);
  await authority.getByText('批准成功').waitFor();
  // The last record of the collection is taken as this rating; if there were none, rating would be
  // undefined and the match would fail.
  const [rating] = client.backend.store.all('customer_rating_info_res').slice(-1);
  expect(rating?.content.formData).toMatchObject({
    customerId: 'cust1004',
    ratingInput: { outputValues: { score: 20 } },
  });

  const customer = await client.open({ user: 'huangbo', path: '/Customer/CustInfoAdd?id=cust1004' });
  await customer.getByRole('tab', { name: '评级信息' }).click();
  await customer.getByRole('row', { name: '7级' }).waitFor();
});
