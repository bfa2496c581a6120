import { expect, test } from 'vitest';
import { button, said, startClient } from './harness';

const client = startClient();

const CUSTOMER = '苏州澄明医疗器械有限公司';
const OVERDUE = '南京远途冷链物流有限公司';

test('on a phone a collector calls whoever is late, notes what was said, and takes the report along', async () => {
  const page = await client.open({ user: 'xulin', phone: true, path: '/Collection/CollectionDesk' });
  // Hers are those whom nobody collects from yet.
  await page.getByText('共1条记录').waitFor();
  await page.getByText(CUSTOMER).tap();
  const dialog = page.getByRole('dialog').filter({ visible: true });
  await button(dialog, '催收报告').tap();
  await said(page, '请先点击保存');
  await dialog.locator('[data-field="traceType"] input').tap();
  await page.getByText('确定', { exact: true }).tap();
  await dialog.locator('[data-field="traceDetails"] textarea').fill('向阳说明天付款');
  await button(dialog, '保存').tap();
  await said(page, /成功/);
  const [report] = await Promise.all([page.waitForEvent('download'), button(dialog, '催收报告').tap()]);
  expect(report.suggestedFilename()).toBe(`${CUSTOMER}-催收报告.docx`);
  await dialog.locator('.ant-modal-close').tap();
  await page.getByText('向阳说明天付款').waitFor();
});

test('whoever has written a record puts it right, with the figures of today', async () => {
  const page = await client.open({ user: 'makai', path: '/Collection/CollectionDetail' });
  // Without a customer it has nothing to show.
  await page.getByRole('row', { name: OVERDUE }).getByRole('button', { name: OVERDUE }).click();
  const rows = page.getByRole('row').filter({ visible: true });
  await rows.filter({ hasText: '谭丽承诺尽快还款' }).waitFor();
  expect(await button(page, '修改').count()).toBe(2);
  await button(rows.filter({ hasText: '现场仍在正常经营' }), '修改').click();
  const dialog = page.getByRole('dialog').filter({ visible: true });
  await dialog.locator('[data-field="traceDetails"] textarea').fill('冷库照常经营');
  await button(dialog, '保存').click();
  await rows.filter({ hasText: '冷库照常经营' }).getByText('602,600.00').waitFor();
});
