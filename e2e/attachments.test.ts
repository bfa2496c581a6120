import { expect, test } from 'vitest';
import { named, startClient } from './harness';

const client = startClient();

const file = (name: string) => ({ name, mimeType: 'text/plain', buffer: Buffer.from('正文') });

test('a visit is reported: the report is filled in, pictures are judged one by one, and a failed one is tried again', async () => {
  const task = client.backend.store.all('_work_item').find((one) => one.content.formData.processId === 'process5c');
  const path = `/taskguide/embeddedWorkSpace/workspace?taskGuideContextId=WR${task?.id}`;
  const page = await client.open({ user: 'makai', path });
  const complete = page.getByRole('button', { name: '完成此步骤' });
  await complete.click();
  await page.getByText('请先打开并保存文档').waitFor();
  const popup = page.waitForEvent('popup');
  await page.getByRole('button', { name: '打开文档' }).click();
  const report = await popup;
  await report.getByText('客户名称：南京远途冷链物流有限公司').waitFor();
  await report.locator('p', { hasText: '请填写：租赁物是否在场' }).fill('冷藏车 12 辆，均在使用。');
  await report.getByRole('button', named('保存')).click();
  await page.getByText('最近保存').waitFor();
  await report.close();
  await complete.click();
  // The list of projects is only there to be read.
  await expect.poll(() => page.getByText('已完成').count()).toBe(2);

  await page.getByText('现场照片').click();
  await complete.click();
  await page.getByText('请上传附件!').waitFor();

  let readings = 0;
  page.on('request', (request) => {
    if (/documents\/example\?collectionName=webfs_file/.test(request.url())) readings += 1;
  });
  const names = ['草图.pdf', '现场1.jpg', '现场2.jpg', '现场3.jpg', '现场4.jpg', '现场5.jpg', '现场6.jpg', '现场7.jpg'];
  await client.fail({ path: 'fileupload', status: 503, times: 1 });
  const input = page.locator('input[type=file]').first();
  await input.setInputFiles([...names, '现场1.jpg', '说明.exe'].map(file));
  const problems = page.getByRole('alert').getByRole('listitem');
  await problems.filter({ hasText: '说明.exe文件格式有误' }).waitFor();
  await problems.filter({ hasText: '现场1.jpg已存在' }).waitFor();
  const rows = page.getByRole('row', { name: /\.(pdf|jpg)/ });
  await expect.poll(() => rows.count()).toBe(names.length - 1);
  expect(readings).toBe(1);
  await problems.filter({ hasText: '上传失败' }).getByRole('button', { name: /重试$/ }).click();
  await expect.poll(() => rows.count()).toBe(names.length);

  await complete.click();
  await expect.poll(() => page.getByText('已完成').count()).toBe(3);

  // What the step was completed with is gone.
  await page.getByText('现场照片').click();
  await rows.first().getByRole('button', named('删除')).click();
  await page.getByRole('dialog').getByRole('button', named('删除')).click();
  await expect.poll(() => page.getByText('未完成').count()).toBe(2);
});
