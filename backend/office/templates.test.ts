/*
 * Starts one backend for the whole file, has documents made over HTTP and compares the text of the
 * downloaded files with what the stored records should print. Templates go into the store
 * directly; a request is first exchanged for a key, the key then fetches the made files, and the
 * reader for Word files turns a download back into lines. The backend, the contract and its
 * receivables are shared, so order matters: the case that spells out the amount 1200 must run
 * before the test that stores 9 in its place.
 */
import { officeTemplate } from '@backend/exampleData/templates';
import type { Stored } from '@backend/server/contract';
import { startBackend, type TestBackend } from '@backend/testing';
import { itemsOf, opinions } from '@backend/workflow/records';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { readWord, textOf } from './wordContent';

let backend: TestBackend;
let contract: Stored;
beforeAll(async () => {
  backend = await startBackend();
  const formData = {
    contractNo: 'ZL-1',
    leaseType: '1',
    amount: 1200,
    isInsured: false,
    assets: [
      { name: '车床', parts: [{ part: '主轴' }, { part: '刀架' }] },
      { name: '铣床', parts: [] },
    ],
  };
  contract = backend.store.put('example_contract', { content: { formData } });
  // Period 2 is stored before period 1, so the expected order comes from sorting and not from the
  // store. The row of 'another' must be left out by its contractId: with it, the sum of 0.3 would
  // become 99.3.
  for (const [period, principal, contractId] of [
    [2, 0.2, contract.id],
    [1, 0.1, contract.id],
    [1, 99, 'another'],
  ]) {
    backend.store.put('example_receivable', { content: { formData: { period, principal, contractId } } });
  }
});
afterAll(() => backend.stop());

/**
 * The request itself travels only in this body, as the entry "1"; the answer is a key that later
 * addresses carry as redisKey.
 */
async function keyFor(headers: Record<string, string>, request: object): Promise<string> {
  const asked = { method: 'POST', headers, body: JSON.stringify({ 1: request }) };
  return (await fetch(`${backend.url}/api/archive/path/key`, asked)).json();
}

async function make(user: string, request: object) {
  const headers = await backend.signIn(user);
  const made = await fetch(`${backend.url}/api/archive/app?redisKey=${await keyFor(headers, request)}`, { headers });
  // The backend's own message becomes the error, so that a test can match the words of a refusal.
  if (!made.ok) throw new Error(((await made.json()) as { message: string }).message);
  return (await made.json()) as Stored[];
}

/**
 * Flattens a document into one line: blocks and table rows are joined by "/", cells by "|", and
 * blocks without text drop out. A covered cell is undefined and joins as nothing, so a table with
 * "a" over two columns and "b" below on the right reads "a|/|b". It signs in as zhangwei, whoever
 * had the file made.
 */
async function textIn({ id }: Stored): Promise<string> {
  const headers = await backend.signIn('zhangwei');
  const file = await fetch(`${backend.url}/api/webfs/appfiledownload?id=${id}&tableName=pageoffice_file`, { headers });
  const { blocks } = readWord(Buffer.from(await file.arrayBuffer()));
  const lines = blocks.map((block) =>
    'rows' in block
      ? block.rows.map((row) => row.map((cell) => cell?.paragraphs.map(textOf).join('')).join('|')).join('/')
      : textOf(block),
  );
  return lines.filter(Boolean).join('/');
}

/**
 * Picks the receivables whose contractId equals the id of the printed record, sorted by period.
 */
const RENTS = { rents: { form: 'exampleReceivableQuery', by: { contractId: 'id' }, orderBy: 'period' } };
let count = 0;
/**
 * Numbers each template (test1, test2 and so on), so that one test doesn't overwrite the template
 * of another in the shared store.
 */
const write = (text: string, lists: object = RENTS): string => {
  const template = officeTemplate(`test${++count}`, '测试', text, { form: 'exampleContract', lists: lists as never });
  backend.store.put('sys_template', template as never);
  return template.uniqueCode;
};

// Each row holds a title, a template and the text expected of it. In the nested lists, contractNo
// is no field of an asset and comes from the contract around it, and the empty parts of the second
// asset print nothing.
test.each([
  ['a stored value is compared', "{#leaseType == '1'}回租{/}{#leaseType == ‘0’}直租{/}", '回租'],
  ['what is printed as a word is still false', '{#isInsured}已投保{/}{^isInsured}未投保{/}', '未投保'],
  [
    'lists stand in lists',
    '{#assets}{rowNo}{name}：{#parts}{part}，{/parts}{contractNo}；{/assets}',
    '1车床：主轴，刀架，ZL-1；2铣床：ZL-1；',
  ],
  ['other documents refer to the record', '| {#rents}{period} | {principal}{/rents} |', '1|0.10/2|0.20'],
  ['a row stands only if', '| {#rents}{#period > 1}{period} | {principal}{/}{/rents} |', '2|0.20'],
  [
    'values are computed',
    "{rents.length}期{sumOf(rents, 'principal')}元，{inCapitals(amount)}",
    '2期0.3元，壹仟贰佰元',
  ],
  ['an area adds its own', '{lessor.name}', '示例融资租赁有限公司'],
  ['cells are joined', '| a | < |\n| ^ | b |', 'a|/|b'],
  ['a missing value is left to the pen', '经办人：{nobody}', '经办人：________'],
])('%s', async (_, text, expected) => {
  // The template is written here and not in the table above, because the table is evaluated before
  // beforeAll has started the backend.
  const [made] = await make('zhangwei', { templateSign: write(text), uniqueId: contract.id });
  expect(await textIn(made as Stored)).toBe(expected);
});

test('a faulty template says what is wrong with it', async () => {
  // The list is opened but never closed, and the message must name it.
  const request = { templateSign: write('{#rents}{period}'), uniqueId: contract.id };
  await expect(make('zhangwei', request)).rejects.toThrow(/模板有误.*rents/);
  expect(await make('zhangwei', { uniqueId: contract.id })).toEqual([]);
});

test('each print is a file of its own, over what is stored', async () => {
  const advice = { templateSign: write('{contractNo}'), uniqueId: contract.id, noticeDate: '2026-01-31' };
  const [first] = await make('zhangwei', { ...advice, contractCode: ['A'] });
  const [second] = await make('zhangwei', { ...advice, contractCode: ['A', 'B'] });
  // Only contractCode differs between the two requests, and that is enough for a second file;
  // asking again with the first list finds the first file, although another was made since.
  expect(second?.id).not.toBe(first?.id);
  expect((await make('zhangwei', { ...advice, contractCode: ['A'] }))[0]?.id).toBe(first?.id);

  const receipt = { custId: 'cust1003', custName: 'own', actualAmount: 5 };
  const receipts = [1, 2].map((loanAmount) =>
    backend.store.put('contract_loan_info', { content: { formData: { ...receipt, loanAmount } } }),
  );
  // The request claims 1,000,000 for both rows while the store holds 1 and 2. The prints must show
  // 1.00 and 2.00, so a request can name rows but not their values.
  const rows = receipts.map(({ id }) => ({ id, content: { formData: { loanAmount: 1_000_000 } } }));
  const single = write('{loanAmount}');
  const made = await make('partner', { templateSign: single, receiptList: rows, loanAmount: 1_000_000 });
  // Each signs in, and ends the session of the one before.
  for (const [at, text] of ['1.00', '2.00'].entries()) expect(await textIn(made[at] as Stored)).toBe(text);
  // The same rows now fill a list within the template, which makes one document of both instead of
  // one for each row.
  const all = write('{#receiptList}{loanAmount}；{/receiptList}', { receiptList: { form: 'x', by: 'request' } });
  const [together, ...more] = await make('partner', { templateSign: all, receiptList: rows });
  expect(more).toEqual([]);
  expect(await textIn(together as Stored)).toBe('1.00；2.00；');
});

test('whoever only looks gets what was made', async () => {
  const request = { templateSign: write('{amount}'), uniqueId: contract.id, isPDF: true, workItemId: 'work1' };
  const [made] = await make('zhangwei', { ...request, autoReValue: 'true' });
  const { content } = contract;
  // The stored amount changes from 1200 to 9 after the print. Were the file made anew for the next
  // reader, its id or version would differ.
  backend.store.put('example_contract', { ...contract, content: { formData: { ...content.formData, amount: 9 } } });
  const look = { ...request, autoReValue: 'true', crossFlow: 'true', workItemId: 'work2' };
  const [seen] = await make('lina', look);
  expect(seen).toMatchObject({ id: made?.id, content: { formData: { fileVersion: 1 } } });
  // Downloads that are drawn on the way say the same.
  const headers = await backend.signIn('lina');
  // Both downloads run under one sign-in and are compared byte by byte: one is asked for by
  // request, the other by the id of the file.
  const [drawn, kept] = await Promise.all(
    [
      `/api/contract/downloadOne?redisKey=${await keyFor(headers, look)}`,
      `/api/webfs/appfiledownload?id=${made?.id}&tableName=pageoffice_file`,
    ].map(async (path) => Buffer.from(await (await fetch(backend.url + path, { headers })).arrayBuffer())),
  );
  expect(drawn?.equals(kept as Buffer)).toBe(true);
});

test('documents tell customers nothing that they don’t hear in a process', async () => {
  // Takes an item of the process that has an opinion, so that there is a text to look for.
  const item = itemsOf(backend.store, 'process1c').find(({ id }) => opinions.find(backend.store, id)?.opinion);
  const opinion = String(opinions.find(backend.store, String(item?.id))?.opinion);
  // The second expectation gives the first its weight: it shows that such a sheet does print the
  // opinion for somebody.
  const sheet = async (user: string, uniqueId: string) =>
    textIn((await make(user, { templateSign: 'reviewOpinionSheet', uniqueId, listId: item?.id }))[0] as Stored);
  expect(await sheet('partner', 'contract3')).not.toContain(opinion);
  expect(await sheet('lina', 'contract1')).toContain(opinion);
});

test('a credit report stays hidden as a document, too, however that was asked for', async () => {
  const { store } = backend;
  // Kept to be put back at the end, as the tests share the store.
  const named = store.find('pm_param', 'param-noCreditReport') as Stored;
  const { formData } = named.content;
  store.put('pm_param', { ...named, content: { formData: { ...formData, items: [{ name: '1', shortName: 'OP' }] } } });
  // Two ways to the same secret: by the template of the report, and by another template over the
  // record of the report.
  for (const request of [
    { templateSign: 'creditReport', uniqueId: 'apply3', crossFlow: 'true' },
    { templateSign: 'anyReport', uniqueId: 'creditreport3' },
  ]) {
    const [report] = await make('lina', request);
    // Neither user may download the file that lina had made, nor get one by the same request; a
    // refusal counts there as much as an empty list.
    for (const user of ['chenjing', 'partner']) {
      const file = `${backend.url}/api/webfs/pageofficedownload?id=${report?.id}`;
      expect((await fetch(file, { headers: await backend.signIn(user) })).status, user).toBe(404);
      // Nor does anybody find one without its figures.
      expect(await make(user, request).catch(() => []), user).toEqual([]);
    }
  }
  store.put('pm_param', named);
});

test('the firm words what it signs with a customer, who reads the text of an own drawdown', async () => {
  const request = { templateSign: 'factoringContractJson', uniqueId: 'contract3b' };
  const headers = await backend.signIn('partner');
  const window = `${backend.url}/api/archive/officeDocument?redisKey=${await keyFor(headers, request)}`;
  expect(await (await fetch(window, { headers })).json()).toMatchObject([{ name: '保理合同', mayChange: false }]);
  // The creator shows that the file was made by this call and not by the customer's look at the
  // window before.
  const [text] = await make('chenjing', { ...request, crossFlow: 'true' });
  expect(text?.createdUserId).toBe('user-chenjing');
});
