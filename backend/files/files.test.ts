/*
 * Runs the rules for files against a real backend: how uploads are stored and handed out, who may
 * remove them, and which formats a document takes. Apart from the test of the disk, which calls
 * the file storage directly, each test starts a backend of its own, so none depends on what
 * another left. Records are often put straight into the store to set the scene, and named users
 * then act on them through requests. A removal that isn't allowed is answered with a count of 0
 * instead of an error, so the tests compare counts.
 */
import { mkdir, mkdtemp, readdir, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { SignedIn, Stored } from '@backend/server/contract';
import { filesIn } from '@backend/server/files';
import { need } from '@backend/store/versions';
import { fileWith, startBackend } from '@backend/testing';
import { mayWriteText } from '@backend/workflow/papers';
import { itemsOf, type WorkItem, workItems } from '@backend/workflow/records';
import { actingAs, agree } from '@backend/workflow/testing';
import { expect, test } from 'vitest';

test('a file comes back whole after a restart, under its links and its own name, and leaves the disk with its record', async () => {
  // Both backends get this directory, so what the second one knows of the upload must come from
  // the disk.
  const dataDir = await mkdtemp(join(tmpdir(), 'files-'));
  let backend = await startBackend({ dataDir });
  // Bytes that careless handling would change: zeros, 255, which is never valid in UTF-8, a line
  // break, and the two dashes with which a multipart boundary starts.
  const content = Buffer.from([0, 255, 13, 10, 45, 45, 0]);
  const form = new FormData();
  form.set('flowID', 'flow-1');
  // The path in front must go, while the space and the inner dot stay; only "mp4" counts as the
  // type.
  form.set('file', new Blob([content]), '../合同 终稿.v2.mp4');
  // The content type is left out so that fetch sets the one for forms itself, with the boundary
  // that separates the parts.
  const { 'Content-Type': _, ...headers } = await backend.signIn('zhangwei');
  const upload = await fetch(`${backend.url}/api/webfs/fileupload`, { method: 'POST', headers, body: form });
  const record = (await upload.json()) as Stored;
  expect(record.createdUserId).toBe('user-zhangwei');
  expect(record.content.formData).toMatchObject({ flowID: 'flow-1', name: '合同 终稿.v2.mp4', typeName: 'mp4' });
  await backend.stop();

  backend = await startBackend({ dataDir });
  const { token = '' } = await backend.signIn('zhangwei');
  const address = `${backend.url}/api/webfs/appfiledownload?tableName=webfs_file&id=${record.uniqueId}&token=${token}`;
  const download = await fetch(address);
  expect(Buffer.from(await download.arrayBuffer())).toEqual(content);
  expect(download.headers.get('content-type')).toBe('application/octet-stream');
  // The address carried the only proof of who asks, so without the token it is refused.
  expect((await fetch(address.replace(/&token=.*/, ''))).status).toBe(401);

  // The file of another partner's document, or another record with the same id, opens no way to the file.
  const partner = await backend.signIn('partner');
  const put = (collection: string, id: string, formData: object) =>
    backend.store.put(collection, { id, content: { formData: { ...formData } } });
  // The partner's account stands for custOwn, while the file is about to name custOther.
  put('customer_systemAccount_info', 'account', { userId: 'user-partner', custId: 'custOwn' });
  put('customer_basic_info', 'custOther', {});
  put('webfs_file', record.id, { flowID: 'custOther' });
  // The partner sees this record, and it has the id of the file. The answer must still be 404,
  // because fileRecord also checks that the file's own record is visible to the user.
  put('bill_info', record.id, { custId: 'custOwn' });
  for (const name of ['webfs_file', 'bill_info']) {
    const path = `${backend.url}/api/webfs/appfiledownload?tableName=${name}&id=${record.id}`;
    expect((await fetch(path, { headers: partner })).status).toBe(404);
  }
  // The file is still there for a colleague, so the partner was refused and the file wasn't lost.
  expect((await fetch(address)).status).toBe(200);

  const one = `${backend.url}/api/webfs/document?collectionName=webfs_file&id=${record.id}`;
  await fetch(one, { method: 'DELETE', headers: { token } });
  expect((await fetch(address)).status).toBe(404);
  // An empty directory shows that the bytes went too, not just the record.
  expect(await readdir(join(dataDir, 'files'))).toEqual([]);
  await backend.stop();
  await rm(dataDir, { recursive: true });
});

test('a file that the disk doesn’t take leaves nothing there', async () => {
  const dataDir = await mkdtemp(join(tmpdir(), 'files-'));
  const files = filesIn(dataDir);
  // A directory in the place of the file makes the write fail.
  await mkdir(join(dataDir, 'files', 'taken'));
  await expect(files.write('taken', Buffer.from('text'))).rejects.toThrow();
  // Only the directory is left, so the failed write cleaned up whatever it had begun.
  expect(await readdir(join(dataDir, 'files'))).toEqual(['taken']);
  await rm(dataDir, { recursive: true });
});

test('the files of a process are deleted by who uploaded them, while the step is open', async () => {
  const backend = await startBackend();
  const ask = (username: string, method: string, path: string, body?: object) =>
    backend.ask(username, `${method} /api/webfs/${path}`, body);
  const formData = { name: '现场.jpg', flowID: 'process5c', catalogId: 'flowCatalog' };
  const add = () => backend.store.put('webfs_file', { content: { formData } }, 'user-makai').id;
  // Two equal files: the first is removed while the step is open, the second is tried after it has
  // closed.
  const [first, second] = [add(), add()];
  const remove = async (username: string, id: string) =>
    (await ask(username, 'DELETE', `document?collectionName=webfs_file&id=${id}`)).json();

  expect(await remove('zhoumin', first)).toEqual({ count: 0 });
  expect(await remove('makai', first)).toEqual({ count: 1 });
  // Nor does anybody put a file under an earlier version of another one.
  const twin = { id: `${second}~1`, content: { formData: { name: 'x' } } };
  // An id with "~" is where earlierVersion keeps older content, so the rules take no record under
  // it.
  expect((await ask('makai', 'POST', 'documents/upsert?collectionName=webfs_file', [twin])).ok).toBe(false);

  const sees = (id: string) => ({
    store: backend.store,
    user: { id: `user-${id}`, roleCodes: [] as string[] } as SignedIn,
  });
  // The last work item of the process is taken as the open one. The report names it, and closing
  // it below is all that changes between the two answers.
  const own = itemsOf(backend.store, 'process5c').at(-1) as WorkItem;
  const report = { templateSign: 'visitReport', flowId: 'process5c', workItemId: own.id };
  const mayWrite = (username: string) => mayWriteText(sees(username), { id: 'report', content: { formData: report } });
  expect([mayWrite('makai'), mayWrite('zhoumin')]).toEqual([true, false]);
  workItems.put(backend.store, { ...own, state: 'closed.completed' });
  expect(mayWrite('makai')).toBe(false);
  // Makai uploaded this file as well, but that no longer helps once the step is closed.
  expect(await remove('makai', second)).toEqual({ count: 0 });

  // Outside of processes it goes by the record: here, by who looks after the company.
  const content = { formData: { name: '营业执照.pdf', flowID: 'cust1007' } };
  const licence = backend.store.put('webfs_file', { content }, 'user-makai').id;
  expect(await remove('wangqiang', licence)).toEqual({ count: 0 });
  // Wutong didn't upload the file and may still remove it, which shows that the record decides
  // here.
  expect(await remove('wutong', licence)).toEqual({ count: 1 });

  // What names only a row, such as a signed contract, is its uploader's; what a customer was asked for stays as it was handed in.
  const sealed = { formData: { name: '盖章.pdf', mark: 'SealContract', fileId: 'accessory1' } };
  const { id: signed } = backend.store.put('webfs_file', { content: sealed }, 'user-makai');
  expect(await remove('zhoumin', signed)).toEqual({ count: 0 });
  expect(await remove('makai', signed)).toEqual({ count: 1 });
  expect(await remove('zhangwei', 'documentlist1lawfile1')).toEqual({ count: 0 });

  // While such a row is decided on, whoever has the step puts right what a colleague has filed.
  const { contractListUniqueId } = need(backend.store.find('flow_business_record', 'process1b')).content.formData;
  const list = need(backend.store.find('contract_accessory_list', String(contractListUniqueId)));
  const [row] = list.content.formData.contractList as Stored[];
  // The fileId joins the id of the row and that of the process.
  const text = { formData: { name: '质押协议.docx', mark: 'renewal', fileId: `${row?.id}_process1b` } };
  const { id: wrong } = backend.store.put('webfs_file', { content: text }, 'user-huangbo');
  // The refused user has to go first, as the file is gone after the second removal.
  expect([await remove('zhoumin', wrong), await remove('zhangwei', wrong)]).toEqual([{ count: 0 }, { count: 1 }]);

  // A record with the id of a row gives nobody the texts about that row.
  const { id: uniqueId } = backend.store.put('customer_basic_info', { content: { formData: {} } }, 'user-wangqiang');
  // The new record belongs to wangqiang, but rowOf points to cust1007, which wutong looks after.
  const notice = { id: 'notice', content: { formData: { uniqueId, rowOf: 'cust1007' } } };
  expect([mayWriteText(sees('wangqiang'), notice), mayWriteText(sees('wutong'), notice)]).toEqual([false, true]);

  // What is leased names no customer, but its project does.
  const proof = { id: 'proof', content: { formData: { uniqueId: 'lease1' } } };
  expect([mayWriteText(sees('wangqiang'), proof), mayWriteText(sees('zhangwei'), proof)]).toEqual([false, true]);
  await backend.stop();
});

test('uploads are replaced by whoever works on what they belong to, and by nobody in a decision that is with others', async () => {
  const backend = await startBackend();
  const { store } = backend;
  const remove = async (username: string, id: string) => {
    const answer = await backend.ask(username, `DELETE /api/webfs/document?collectionName=webfs_file&id=${id}`);
    return ((await answer.json()) as { count: number }).count;
  };
  // The content is split off so that the record can be put back with its other fields unchanged
  // and one row added. The last case below names that row in its fileId.
  const { content, ...conditions } = need(store.find('contract_riskCondition_list', 'conditions3'));
  const formData = { ...content.formData, newAfterFundingList: [{ id: 'user-lina_row_17_0' }] };
  store.put('contract_riskCondition_list', { ...conditions, content: { formData } });
  // Each case gives the links of a file, someone who has nothing to do with them and someone who
  // works on them. Songtao uploads them all and is neither, so having uploaded a file explains no
  // answer.
  for (const [links, stranger, colleague] of [
    [{ fileId: 'AG90005' }, 'zhangwei', 'zhaolei'],
    [{ fileId: 'cust1002_process2b' }, 'zhangwei', 'gaofei'],
    [{ flowID: 'project1-1', catalogId: 'flowCatalog' }, 'xulin', 'zhangwei'],
    [{ fileId: 'user-lina_row_17_0', mark: 'fileUpload' }, 'zhangwei', 'chenjing'],
  ] as const) {
    const { id } = store.put('webfs_file', { content: { formData: { name: '附件.pdf', ...links } } }, 'user-songtao');
    // The links serve as the message, which tells the cases apart when one fails.
    expect([await remove(stranger, id), await remove(colleague, id)], JSON.stringify(links)).toEqual([0, 1]);
  }

  // 王芳 has her drawdown back, hands it in once more, and its invoices with it.
  const upload = async (links: object) => {
    const answer = await backend.ask('partner', 'POST /api/webfs/fileupload', fileWith(links));
    // A refused upload gives an empty id, so that it can be compared like an accepted one.
    return answer.ok ? ((await answer.json()) as Stored).id : '';
  };
  const invoice = { fileId: 'contract3bvoucher1' };
  const [first, second] = [await upload(invoice), await upload(invoice)];
  // While the step is with the partner, her own invoice can go.
  expect(await remove('partner', first)).toBe(1);
  // From here the process has moved on, so the second invoice stays and no further one is taken.
  agree(actingAs(store, 'partner'), 'process3');
  expect([await remove('partner', second), await upload(invoice)]).toEqual([0, '']);
  expect(await upload({ fileId: 'contract3', mark: 'GZagreement' })).toBe('');
  await backend.stop();
});

// The type of the document decides, and upper case in the ending makes no difference. Without a
// type formatsOf returns an empty list, which lets every format through, so the same .exe passes
// in the last case.
test.each([
  ['2025年报.xlsx', 'financialReport', 200],
  ['2025年报.PDF', 'financialReport', 200],
  ['2025年报.exe', 'financialReport', 422],
  ['2025年报.exe', undefined, 200],
])('%s for a document of the type %s is answered with %d', async (name, fileType, status) => {
  const backend = await startBackend();
  // The upload names this document in flowID, which is how its type is found.
  const { id: flowID } = backend.store.put('document_list', { content: { formData: { fileType } } });
  const form = new FormData();
  form.set('flowID', flowID);
  form.set('file', new Blob(['1']), name);
  const { 'Content-Type': _, ...headers } = await backend.signIn('zhangwei');
  const upload = await fetch(`${backend.url}/api/webfs/fileupload`, { method: 'POST', headers, body: form });
  expect(upload.status).toBe(status);
  await backend.stop();
});
