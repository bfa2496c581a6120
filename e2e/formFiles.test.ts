import { expect, test } from 'vitest';
import { startClient } from './harness';

const client = startClient();

const file = (name: string) => ({ name, mimeType: 'text/plain', buffer: Buffer.from('正文') });

test('a file that could not be uploaded is named, and the others arrive', async () => {
  const files = { type: 'string', description: '附件', uiSchema: { uiWidget: { widgetName: 'FileUploadWidget' } } };
  client.backend.store.put('sys_template', {
    uniqueCode: 'withFiles',
    content: { title: '附件', serviceName: 'archive', collectionName: 'with_files', schema: { properties: { files } } },
  } as never);
  const { id } = client.backend.store.put('with_files', { content: { formData: {} } });
  const page = await client.open({ user: 'zhangwei', path: `/FormPageByCode?code=withFiles&id=${id}` });
  await page.getByText('上传附件').click();

  await client.fail({ path: 'fileupload', status: 503, times: 1 });
  const dialog = page.getByRole('dialog');
  await dialog.locator('input[type=file]').setInputFiles([file('一.txt'), file('二.合同.txt')]);
  await page.getByText(/(一|二\.合同)\.txt 上传失败/).waitFor();
  await dialog.getByRole('row', { name: /\.txt/ }).waitFor();
  expect(await dialog.getByRole('row', { name: /\.txt/ }).count()).toBe(1);
  await dialog.locator('.ant-upload-list-item').first().waitFor({ state: 'hidden' });
});
