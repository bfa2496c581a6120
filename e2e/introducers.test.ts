/*
 * Fills in the application for an introducer over two saved steps, the assessment with its
 * checklist and then the documents, and submits it. Values are fetched anew in between, and the
 * record in the store shows at the end that the typed text outlived this.
 */
import { expect, test } from 'vitest';
import { button, named, startClient } from './harness';

const client = startClient();

test('an introducer is applied for: what was typed survives fresh values, and each document is asked for', async () => {
  const page = await client.open({ user: 'wutong', path: '/taskguide/workList' });
  // Tabs of hidden screens stay in the document, so the exact name alone might match more than
  // one.
  const tab = (name: string) => page.getByRole('tab', { name, exact: true }).filter({ visible: true });
  const rows = page.locator('tr.ant-table-row').filter({ visible: true });
  await page.getByText('上海启衡新能源有限公司').first().click();

  await page.getByLabel('内部评级').fill('1级');
  await tab('评估').click();
  await page.getByLabel('主营业务').fill('光伏电站');
  await page.getByLabel('佣金安排').fill('融资额的1%');
  await button(page, '重新取值').click();
  await page.getByRole('dialog').getByRole('button', named('确定')).click();
  // The fetched value replaces the typed 1级. It arrives after the dialog is confirmed, so the
  // field is polled.
  await expect.poll(() => page.getByLabel('内部评级').filter({ visible: true }).inputValue()).toBe('N/A');

  await page.getByLabel('评估目的').click();
  await page.getByTitle('新准入').click();
  await rows.filter({ hasText: '上海启衡' }).getByText('否', { exact: true }).click();
  await tab('检查表').click();
  // `all` takes the rows as they are at that moment. Those at 0 to 13 are answered with 是, the
  // rest from 14 on with 否.
  for (const [at, row] of (await rows.all()).entries()) {
    await row.getByText(at < 14 ? '是' : '否', { exact: true }).click();
  }
  await button(page, '保存').last().click();

  // The list of documents has to be there first, because `all` doesn't wait and would give an
  // empty loop.
  await rows.filter({ hasText: '公司章程' }).waitFor();
  for (const row of await rows.all()) await row.getByText('已提供', { exact: true }).click();
  await button(page, '保存').last().click();
  await expect.poll(() => page.getByText('已完成').filter({ visible: true }).count()).toBe(2);
  await button(page, '提交').click();
  await page.getByRole('dialog').getByRole('button', named('提交')).click();
  await page.getByText('提交成功').waitFor();
  // Takes the last record of the list, as others may stand before it.
  const [assessment] = client.backend.store.all('introducer_assessment_info').slice(-1);
  expect(assessment?.content.formData).toMatchObject({ overview1_3: '光伏电站', BpNumber: 'ZL001009' });
});
