/*
 * Drives the catalogue page in a browser as an administrator, against a backend that the test also
 * reads and changes directly. A file uploaded over HTTP beforehand lies in 合同文件, the catalogue
 * whose deletion is refused first. The steps build on one another: the catalogue added at the
 * start is the one deleted later, and the uploaded file is downloaded and deleted last.
 */
import { expect, test } from 'vitest';
import { named, startClient } from './harness';

const client = startClient();

test('an administrator files catalogues and files; what still holds something stays', async () => {
  const { token = '' } = await client.backend.signIn('zhangwei');
  const form = new FormData();
  form.set('catalogId', 'catalog-contract');
  form.set('file', new Blob(['正文']), '租赁合同.txt');
  // No content type is set, because fetch derives it from the form together with the boundary that
  // separates its parts.
  await fetch(`${client.backend.url}/api/webfs/fileupload`, { method: 'POST', headers: { token }, body: form });

  const page = await client.open({ user: 'admin', path: '/FileManagement/FileCatalog' });
  const tree = page.getByRole('tree');
  const panel = page.getByRole('tabpanel');
  const confirm = () => page.getByRole('dialog').getByRole('button', named('删除')).click();
  await tree.getByText('root').click();
  await page.getByText('此目录为根目录').waitFor();

  await page.getByRole('tab', { name: '下级目录' }).click();
  await panel.getByRole('button', named('新增')).click();
  const dialog = page.getByRole('dialog');
  await dialog.getByRole('textbox').first().fill('保险单');
  await dialog.getByRole('button', named('保存')).click();
  await tree.getByText('保险单').waitFor();

  const row = (name: string) => panel.getByRole('row', { name });
  const refusal = page.getByText('目录下还有下级目录或文件，不能删除');
  await row('合同文件').getByRole('button', { name: '删除' }).click();
  await confirm();
  await refusal.waitFor();
  // The same message is awaited again further down, so a leftover of this one would satisfy that
  // wait too early.
  await refusal.waitFor({ state: 'detached' });

  // A colleague has filed something there since the tree was read.
  const { store } = client.backend;
  const parentId = store.all('fileManagement').find(({ content }) => content.formData?.showName === '保险单')?.id;
  const { id } = store.put('fileManagement', { content: { formData: { showName: '车险', parentId } } });
  await row('保险单').getByRole('button', { name: '删除' }).click();
  await confirm();
  await refusal.waitFor();
  // With its only child gone, the same deletion goes through.
  store.remove('fileManagement', [id]);
  await row('保险单').getByRole('button', { name: '删除' }).click();
  await confirm();
  await tree.getByText('保险单').waitFor({ state: 'detached' });

  await tree.getByText('客户资料').click();
  // The new name stays unsaved. Leaving for another catalogue therefore asks first: 返回 keeps the
  // text, 放弃并继续 drops it and moves on.
  await panel.getByRole('textbox').first().fill('改名');
  await tree.getByText('合同文件').click();
  await page.getByRole('button', named('返回')).click();
  expect(await panel.getByRole('textbox').first().inputValue()).toBe('改名');
  await tree.getByText('合同文件').click();
  await page.getByRole('button', { name: '放弃并继续' }).click();
  await page.getByRole('tab', { name: '文件列表' }).click();
  const download = page.waitForEvent('download');
  await row('租赁合同.txt').getByRole('button', { name: '下载' }).click();
  expect((await download).suggestedFilename()).toBe('租赁合同.txt');
  await row('租赁合同.txt').getByRole('button', { name: '删除' }).click();
  await confirm();
  await row('租赁合同.txt').waitFor({ state: 'detached' });
});
