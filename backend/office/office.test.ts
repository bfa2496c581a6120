/*
 * Exercises the office document routes over HTTP, from a request through its key to the file that
 * comes back. The calls go through helpers that `as` builds for one signed-in user, because a key
 * is bound to whoever asked for it. The tests follow a contract through making its files, saving
 * changed text under a version number and moving on to the next step of a process. Where an answer
 * doesn't show enough, they look into the backend's store directly.
 */
import { type CollectionRule, rules } from '@backend/server/collectionRules';
import type { Stored } from '@backend/server/contract';
import { startBackend, type TestBackend } from '@backend/testing';
import PizZip from 'pizzip';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { readWord } from './wordContent';
import { writeWord } from './wordFiles';

let backend: TestBackend;
let contract: Stored;
// The tests save files and overwrite records, so each begins with its own backend and an unchanged
// contract.
beforeEach(async () => {
  backend = await startBackend();
  const formData = { contractNo: 'ZL-1', custName: '江宁安和医院有限公司', amount: 4_800_000 };
  contract = backend.store.put('example_contract', { content: { formData } });
});
afterEach(() => backend.stop());

async function as(username: string) {
  const headers = await backend.signIn(username);
  // `init` is spread last: a call that gives its own headers replaces the session's altogether
  // instead of adding to them.
  const ask = (path: string, init: RequestInit = {}) => fetch(`${backend.url}${path}`, { headers, ...init });
  // The name 17 doesn't matter: the route takes the first value of the body, whatever it is
  // called.
  const keyFor = async (request: object): Promise<string> =>
    (await ask('/api/archive/path/key', { method: 'POST', body: JSON.stringify({ 17: request }) })).json();
  return {
    headers,
    ask,
    keyFor,
    // Takes a new key each time, so repeated calls with one request show what making it again
    // does.
    make: async (request: object): Promise<Stored[]> =>
      (await ask(`/api/archive/app?redisKey=${await keyFor(request)}`)).json(),
    download: async (path: string, init?: RequestInit) => Buffer.from(await (await ask(path, init)).arrayBuffer()),
    read: async (id = '', table = 'pageoffice_file') => {
      const file = await ask(`/api/webfs/appfiledownload?id=${id}&tableName=${table}`);
      return JSON.stringify(readWord(Buffer.from(await file.arrayBuffer())));
    },
    // `fileVersion` is the version that the change was based on. The status alone comes back, so
    // that refusals can be tested like successes.
    save: async (key: string, { id }: Stored, fileVersion: number, text: string) => {
      const body = new FormData();
      body.set('file', new Blob([new Uint8Array(await writeWord(text))]), 'contract.docx');
      // Just the token goes along: fetch has to set the content type itself, with the boundary of
      // the form.
      const { token = '' } = headers;
      const path = `/api/archive/officeDocument?redisKey=${key}&id=${id}&fileVersion=${fileVersion}`;
      return (await ask(path, { method: 'PUT', headers: { token }, body })).status;
    },
  };
}

test('a request ends with the file that it asks for', async () => {
  const { headers, make, read, download, keyFor, ask } = await as('zhangwei');
  const request = { templateSign: 'exampleContractText', uniqueId: contract.id, flowId: 'flow1', workItemId: 'work1' };
  // The name handed in here must not end up on the record, which gets 融资租赁合同.
  const [made] = await make({ ...request, name: 'user-zhangwei' });
  expect(made?.content.formData).toMatchObject({
    ...request,
    name: '融资租赁合同',
    typeName: 'docx',
    isArchive: 'true',
  });
  // Callers name either table.
  expect(await read(made?.id, 'webfs_file')).toContain('4,800,000.00');

  const [pdf] = await make({ ...request, isPDF: true });
  const bytes = await download(`/api/webfs/appfiledownload?id=${pdf?.id}&tableName=pageoffice_file`);
  expect(bytes.subarray(0, 5).toString()).toBe('%PDF-');
  const [plain] = await make({ templateSign: 'hasNoText', uniqueId: contract.id });
  expect(await read(plain?.id)).toMatch(/合同编号.*ZL-1/);
  expect(await make({ templateSign: 'exampleContractText', uniqueId: 'nothing' })).toEqual([]);

  // Three rows bring two files: no record has the id `nothing`, so that row is passed over.
  const rows = [{ id: contract.id, amount: 1 }, { id: 'example-contract-1' }, { id: 'nothing' }];
  const key = await keyFor({ templateSign: 'receipts', receiptList: rows });
  // The phone's downloader sends no headers of its own.
  const { token } = headers;
  const archive = `/api/contract/downloadReceipt?redisKey=${key}&token=${token}`;
  const zip = new PizZip(await download(archive, { method: 'POST', headers: {} }));
  expect(Object.keys(zip.files)).toHaveLength(2);

  const other = await as('lina');
  // A key that somebody else asked for is refused just like one that has expired.
  expect((await other.ask(`/api/archive/app?redisKey=${key}`)).status).toBe(422);
  // If fetch followed the redirect, the address it leads to could no longer be read from the
  // headers.
  expect((await ask('/api/archive/openFile?id=1', { redirect: 'manual' })).headers.get('location')).not.toMatch(
    /token/,
  );
});

test('a text that is also kept as a PDF file can be written, and the file follows it', async () => {
  const { keyFor, make, save, download } = await as('zhangwei');
  const request = { templateSign: 'exampleContractText', uniqueId: contract.id, isSaveAsPDF: true };
  const [text] = (await make(request)) as [Stored];
  expect(text.content.formData.typeName).toBe('docx');
  const files = () => backend.store.all('pageoffice_file').filter(({ content }) => content.formData.typeName === 'pdf');
  // The answer above names just the Word file; its PDF is a row of its own, found through the
  // store.
  const [pdf] = files();
  const read = () => download(`/api/webfs/appfiledownload?id=${pdf?.id}&tableName=pageoffice_file`);
  const before = await read();
  expect(await save(await keyFor(request), text, 1, '租金每月支付')).toBe(200);
  // Still one PDF under the same id: saving draws it again in place and adds no second.
  expect(files()).toHaveLength(1);
  expect((await read()).equals(before)).toBe(false);
});

test('what somebody changed stays, and the second to save is told', async () => {
  const [first, second] = [await as('zhangwei'), await as('lina')];
  const request = { templateSign: 'exampleContractText', uniqueId: contract.id, flowId: 'flow1', workItemId: 'work1' };
  const [made] = (await first.make(request)) as [Stored];
  const keys = [await first.keyFor(request), await second.keyFor(request)] as const;
  expect(await first.save(keys[0], made, 1, '租金每月支付')).toBe(200);
  // The save before moved the file on from version 1, so a change based on 1 would overwrite it
  // unseen.
  expect(await second.save(keys[1], made, 1, '租金每季支付')).toBe(422);
  expect(await second.save(await second.keyFor({ ...request, right: 'true' }), made, 2, '')).toBe(422);

  // `autoReValue` fills a file anew from its record, as the end of this test shows, but must not
  // touch changed text.
  await second.make({ ...request, autoReValue: 'true' });
  expect(await first.read(made.id)).toContain('每月');
  // Its work was sent on while this was read.
  const rule: CollectionRule = rules.pageoffice_file ?? {};
  // `rules` belongs to its module and isn't made anew with the backend, so the real function is
  // kept to be put back.
  const { takes } = rule;
  Object.assign(rule, { takes: () => false });
  expect(await first.save(keys[0], made, 2, '租金每年支付')).toBe(403);
  Object.assign(rule, { takes });
  expect(await first.read(made.id)).toContain('每月');
  // Version 1 is what the template gave, still with the amount that the saved text no longer has.
  const earlier = `/api/archive/officeDocument/earlier?id=${made.id}&fileVersion=1`;
  expect(JSON.stringify(readWord(await first.download(earlier)))).toContain('4,800,000.00');

  // The next step begins with the changed text, and its record is the one that counts.
  const [next] = (await second.make({ ...request, workItemId: 'work2', autoReValue: 'true' })) as [Stored];
  expect(await second.read(next.id)).toContain('每月');
  // The first test finds this mark on a newly made file, so making the next step's file has to
  // take it from the one before.
  const counting = backend.store.all('pageoffice_file').filter(({ content }) => content.formData.isArchive === 'true');
  expect(counting.map(({ id }) => id)).toEqual([next.id]);
  expect(next.id).not.toBe(made.id);

  // A finished step shows its own, and other processes the newest.
  expect((await first.make({ ...request, isHistoryFlow: true })).map(({ id }) => id)).toEqual([made.id]);
  // Without `flowId` and `workItemId` the request names no step, as when another process looks at
  // the contract.
  const { templateSign, uniqueId } = request;
  expect((await first.make({ templateSign, uniqueId, crossFlow: 'true' })).map(({ id }) => id)).toEqual([next.id]);

  // Untouched documents follow their record.
  const untouched = {
    ...request,
    uniqueId: backend.store.put('example_contract', { content: { formData: { contractNo: 'A' } } }).id,
  };
  const [before] = (await first.make(untouched)) as [Stored];
  // Putting under the same id replaces contract number A with B; the file made before goes on
  // saying A until it is filled anew.
  backend.store.put('example_contract', { id: untouched.uniqueId, content: { formData: { contractNo: 'B' } } });
  await first.make(untouched);
  expect(await first.read(before.id)).toContain('合同编号：A');
  await first.make({ ...untouched, autoReValue: 'true' });
  expect(await first.read(before.id)).toContain('合同编号：B');
});
