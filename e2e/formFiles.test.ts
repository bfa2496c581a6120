/*
 * Checks how documents take in files and show them. The first test makes one upload of two fail
 * and then closes the dialog during a slow one, looking at the page first and at the backend's
 * store afterwards. The second links a stored file to a document by hand and looks for it under
 * the tab of its kind.
 */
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

  // Only one request fails, and either of the two may come first, so the message may name either
  // file and exactly one row must arrive.
  await client.fail({ path: 'fileupload', status: 503, times: 1 });
  const dialog = page.getByRole('dialog');
  await dialog.locator('input[type=file]').setInputFiles([file('一.txt'), file('二.合同.txt')]);
  await page.getByText(/(一|二\.合同)\.txt 上传失败/).waitFor();
  await dialog.getByRole('row', { name: /\.txt/ }).waitFor();
  expect(await dialog.getByRole('row', { name: /\.txt/ }).count()).toBe(1);
  // The entries of the first uploads have to be gone, because the wait for an entry further down
  // is meant for the large file.
  await dialog.locator('.ant-upload-list-item').first().waitFor({ state: 'hidden' });

  // A large one takes its time, and arrives also when the dialog is closed meanwhile.
  const network = await page.context().newCDPSession(page);
  // Throughput counts bytes per second: 1,000,000 bytes at 500,000 take about two seconds, time
  // enough to close the dialog. A value of -1 leaves downloads unlimited.
  const slow = { offline: false, latency: 0, downloadThroughput: -1, uploadThroughput: 500_000 };
  await network.send('Network.emulateNetworkConditions', slow);
  const scan = { ...file('扫描件.txt'), buffer: Buffer.alloc(1_000_000) };
  await dialog.locator('input[type=file]').setInputFiles(scan);
  await dialog.locator('.ant-upload-list-item').waitFor();
  await dialog.locator('.ant-modal-close').click();
  const stored = () => client.backend.store.all('webfs_file').map(({ content }) => content.formData.name);
  // The dialog is closed by now, so only the store can tell that the file arrived.
  await expect.poll(stored).toContain('扫描件.txt');
});

test('a document shows its files by kind, also those of a kind that is no longer valid', async () => {
  const uiSchema = { uiWidget: { widgetName: 'FileListWidget', uiConfig: { paramCode: 'Currency' } } };
  const schema = { properties: { files: { type: 'string', description: '附件', uiSchema } } };
  const content = { title: '附件', collectionName: 'files_by_kind', schema, formData: {} };
  client.backend.store.put('sys_template', { uniqueCode: 'filesByKind', content } as never);
  const { id, uniqueId } = client.backend.store.put('files_by_kind', { content: { formData: {} } });
  // The file points to its document by uniqueId, not by id, and its mark is the code of the kind
  // whose name the tab shows.
  const formData = { name: '旧.txt', typeName: 'txt', flowID: uniqueId, catalogId: 'flowCatalog', mark: 'DEM' };
  client.backend.store.put('webfs_file', { content: { formData } });
  const page = await client.open({ user: 'zhangwei', path: `/FormPageByCode?code=filesByKind&id=${id}` });
  await page.getByRole('tab', { name: '德国马克' }).click();
  await page.getByText('旧.txt').waitFor();
});
