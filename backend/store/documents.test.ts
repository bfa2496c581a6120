/*
 * Sends real HTTP requests to a started backend and checks the answers, and in places reads or
 * seeds `backend.store` directly. One backend, one signed-in user and one clock serve the whole
 * run, so the tests keep apart by using collection names and template codes of their own. `call`
 * turns an answer that isn't ok into an error that starts with its status, which is why refusals
 * are expected as '422' or '403'. The clock moves only when a test adds to `offset`, so what is
 * written between two steps has the same time.
 */
import type { Stored } from '@backend/server/contract';
import { startBackend, type TestBackend } from '@backend/testing';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { timeText } from './store';

let backend: TestBackend;
let headers: Record<string, string>;
/**
 * Milliseconds since the start of the clock. It only grows: the tests that follow a step forward
 * run at the later time too.
 */
let offset = 0;
/**
 * A time without a zone is read as local time. The backend gets the function itself, so a change
 * of `offset` reaches it while it runs.
 */
const clock = () => new Date(Date.parse('2026-03-10T09:00:00') + offset);

beforeAll(async () => {
  backend = await startBackend({ now: clock });
  headers = await backend.signIn('zhangwei');
});
afterAll(() => backend.stop());

/**
 * `T` is what the caller expects and isn't checked. An empty answer becomes undefined, since
 * parsing it as JSON would throw.
 */
async function call<T = Stored>(method: string, path: string, body?: unknown): Promise<T> {
  // Without a body, `JSON.stringify` gives undefined and nothing is sent, which GET needs: fetch
  // refuses a GET that has a body.
  const response = await fetch(backend.url + path, { method, headers, body: JSON.stringify(body) });
  const text = await response.text();
  if (!response.ok) throw new Error(`${response.status} ${text}`);
  return (text ? JSON.parse(text) : undefined) as T;
}

test('a document is released with its sub-documents, opened again and compared by its commits', async () => {
  // The links below name only the code 'line'. This template leads from that code to the
  // collection `order_line`, where the release finds the sub-documents.
  backend.store.put('sys_template', { uniqueCode: 'line', content: { collectionName: 'order_line', formData: {} } });
  // The first field holds the id of the order and ties a line to it. Into the second, the release
  // writes the commit that the line went out with.
  const links = [
    {
      subSchemaCode: 'line',
      relatedFieldName: 'content.formData.orderId',
      relatedCommitFieldName: 'content.formData.orderCommit',
    },
  ];
  const order = await call('POST', '/api/contract/document?collectionName=order&schemaUniqueCode=order', {
    formData: { amount: 1 },
  });
  // The first commit id is there from the start, so the first release keeps `_1` and only the
  // second one counts on to `_2`.
  expect(order).toMatchObject({ id: order.uniqueId, status: 'NEW', commitId: `${order.id}_1` });
  const line = (n: number) => ({ content: { formData: { orderId: order.id, n } } });
  // The answers come in the order of what was sent: `first` is the line with n 1, and deleting it
  // leaves the one with n 2.
  const [first] = await call<Stored[]>('POST', '/api/contract/documents?collectionName=order_line', [line(1), line(2)]);

  const release = (amount: number) =>
    call('PUT', `/api/sys/document/release?collectionName=order&schemaUniqueCode=order&id=${order.id}`, {
      commitData: { formData: { amount } },
      subObjs: links,
    });
  expect(await release(2)).toMatchObject({
    id: order.id,
    commitId: `${order.id}_1`,
    content: { formData: { amount: 2 } },
  });

  // What is changed or deleted afterwards stays unseen until the next release.
  await call('PUT', `/api/contract/document?collectionName=order&id=${order.id}`, { formData: { amount: 3 } });
  await call('DELETE', `/api/sys/document?collectionName=order_line&id=${first?.id}`);
  const released = () =>
    call('GET', `/api/contract/releasedDocument/uniqueId?collectionName=order&uniqueId=${order.id}`);
  // The empty example sets no condition, so all released lines come back.
  const lines = () => call<Stored[]>('POST', '/api/sys/releasedDocuments/example?collectionName=order_line', {});
  expect((await released()).content.formData).toEqual({ amount: 2 });
  expect(await lines()).toHaveLength(2);

  // Here the links are the body itself, while a release takes them as `subObjs`. What is opened
  // has the amount 3 that was saved since, not the released 2.
  const opened = await call('PUT', `/api/sys/releasedDocument/modify?collectionName=order&id=${order.id}`, links);
  expect(opened).toMatchObject({ status: 'MODIFIED', content: { formData: { amount: 3 } } });
  expect((await release(4)).commitId).toBe(`${order.id}_2`);
  // Only now does the deletion show. The line that is left names the second commit, though nobody
  // changed the line itself.
  expect((await lines()).map(({ content }) => content.formData)).toEqual([
    { orderId: order.id, n: 2, orderCommit: `${order.id}_2` },
  ]);
  const versions = await call<Stored[]>(
    'GET',
    `/api/sys/historyDocuments/versions?collectionName=order&id=${order.id}`,
  );
  // The amount 3 was saved but replaced by 4 before the release, so it never became a version.
  expect(versions.map(({ version, content }) => [version, content.formData.amount])).toEqual([
    [1, 2],
    [2, 4],
  ]);
  const commit = await call(
    'GET',
    `/api/sys/historyDocument/historyVersion?collectionName=order&commitId=${order.id}_1`,
  );
  expect(commit.content.formData.amount).toBe(2);

  // A sub-document that can't be released leaves nothing half released.
  const unknown = [{ subSchemaCode: 'nothing', relatedFieldName: 'content.formData.orderId' }];
  // No template has the code 'nothing', so the release must fail as a whole. If the order went out
  // before its sub-documents were looked up, the amount 5 would show below instead of 4.
  const path = `/api/sys/document/release?collectionName=order&id=${order.id}`;
  await expect(call('PUT', path, { commitData: { formData: { amount: 5 } }, subObjs: unknown })).rejects.toThrow('422');
  expect((await released()).content.formData.amount).toBe(4);
});

test('the collections of the manufacturers are their own, also where sub-documents and large queries lead', async () => {
  // The template says just 'part', without a service. A release that starts among the
  // manufacturers has to look for that name among their collections.
  backend.store.put('sys_template', { uniqueCode: 'part', content: { collectionName: 'part', formData: {} } });
  const create = (collection: string, formData: object) =>
    call('POST', `/api/manufacturer/document?collectionName=${collection}`, { formData });
  const { id } = await create('plan', {});
  await create('part', { planId: id });
  const subObjs = [{ subSchemaCode: 'part', relatedFieldName: 'content.formData.planId' }];
  await call('PUT', `/api/manufacturer/document/release?collectionName=plan&id=${id}`, { subObjs });
  const released = (service: string) =>
    call<Stored[]>('POST', `/api/${service}/releasedDocuments/example?collectionName=part`, {});
  expect(await released('manufacturer')).toHaveLength(1);
  // The same collection name under another service is another collection, so the part released
  // above must not turn up here.
  expect(await released('sys')).toHaveLength(0);
  const path = '/api/bigquery/manufacturer/data/command?collectionName=part';
  // An empty pipeline passes on whatever it is given. The list must match in length as well, so
  // this is exactly the one part of the manufacturers.
  expect(await call('POST', path, { command: [] })).toMatchObject({ content: [{ commitId: expect.anything() }] });
});

test('conditions find what they say, and a change without a value changes nothing', async () => {
  const names = ['华东设备 (A)', '华东设备 B', '华北租赁'];
  // `n` is the place in the list and serves as the name of a row below. Row 0 has no tags, rows 1
  // and 2 have 'old'.
  const documents = names.map((name, n) => ({ content: { formData: { name, n, tags: n ? ['old'] : [] } } }));
  await call('POST', '/api/contract/documents?collectionName=machines', documents);
  const found = async (searchFactors: object[], more = {}) => {
    const path = '/api/sys/documents/conditions?collectionName=machines';
    const rows = await call<Stored[]>('POST', path, { searchFactors, ...more });
    return rows.map(({ content }) => content.formData.n);
  };
  const factor = (field: string, conditionValue: unknown, test = {}) => ({
    conditionKey: `content.formData.${field}`,
    conditionValue,
    ...test,
  });
  expect(await found([factor('n', 1)])).toEqual([1]);
  // 'like' takes its value as plain text and ignores case: the open bracket would be a faulty
  // pattern if it were read as a regular expression.
  expect(await found([factor('name', '设备 (a', { operation: 'like' })])).toEqual([0]);
  // The operation may also stand under `as`. The pattern wants 租 as the third character, which
  // only row 2 has.
  expect(await found([factor('name', '^华.租', { as: 'regex' })])).toEqual([2]);
  // The first condition leaves rows 0 and 2. 'ne' on a list means that it doesn't contain the
  // value, so row 2 drops out.
  expect(await found([factor('n', [0, 2], { operation: 'in' }), factor('tags', 'old', { operation: 'ne' })])).toEqual([
    0,
  ]);
  const sortFactors = [{ field: ['content.formData.n'], direction: 'descend' }];
  // Pages count from 1. Descending, the rows are 2, 1, 0, so the second page of two holds just row
  // 0.
  expect(await found([], { sortFactors, pager: { current: 2, pageSize: 2 } })).toEqual([0]);
  // A value is a value, never a part of the query.
  expect(await found([factor('n', { $gt: -1 })])).toEqual([]);

  const update = (searchFactors: unknown, fieldName = 'content.formData.n') =>
    call('PUT', '/api/sys/documents/updateFields?collectionName=machines', {
      searchFactors,
      fieldFactors: [{ fieldName, fieldValue: 7 }],
    });
  const remove = (searchFactors?: unknown) =>
    call('DELETE', '/api/sys/documents/conditions?collectionName=machines', { searchFactors });
  // Each of these must be refused rather than carried out with fewer conditions. An undefined
  // value vanishes from the JSON, so its condition arrives without one, and one null among two
  // conditions is enough to refuse. 'constructor' is a name that every plain object inherits, so a
  // careless lookup of operations would find it.
  for (const refused of [
    () => update([factor('n', undefined)]),
    () => update(undefined),
    () => update([factor('n', 1)], 'id'),
    () => remove([factor('n', 1), factor('name', null)]),
    () => remove(),
    () => remove([factor('name', '', { operation: 'like' })]),
    () => remove([factor('n', { $ne: 9 }, { operation: 'constructor' })]),
  ]) {
    await expect(refused()).rejects.toThrow('422');
  }
  // Counts alone wouldn't show a partial change: the numbers prove that no row was removed and
  // none was set to 7.
  expect(await found([])).toEqual([0, 1, 2]);
  expect(await update([factor('n', 1)])).toEqual({ count: 1 });
  expect(await remove([factor('n', 7)])).toEqual({ count: 1 });
  expect(await found([])).toEqual([0, 2]);
});

test('fields are stored as the type that is named, but never what a document is, whose, or from when', async () => {
  const { id } = await call('POST', '/api/contract/document?collectionName=item', { formData: { kept: 1 } });
  const update = (...fieldFactors: object[]) =>
    call('PUT', '/api/contract/documents/updateFields?collectionName=item', {
      searchFactors: [{ conditionKey: 'uniqueId', conditionValue: id }],
      fieldFactors,
    });
  // A value that is left out doesn't reach the server at all, and the field is then stored as
  // null, as `gone` shows.
  const of = (fieldName: string, fieldValue?: unknown, fieldType?: string) => ({ fieldName, fieldValue, fieldType });
  await update(
    of('isOverFlow', 0, 'String'),
    of('content.conclusion', 'application', 'string'),
    of('content.formData.amount', '1.50', 'double'),
    of('content.formData.flowEnd', 'false', 'boolean'),
    of('content.formData.list', [], 'list'),
    of('content.formData.gone'),
  );
  // '1.50' becomes the number 1.5, and 'false' becomes false, though as a text it would count as
  // true. `kept` stays because the other paths reach past it.
  const formData = { kept: 1, amount: 1.5, flowEnd: false, list: [], gone: null };
  const stored = () => backend.store.find('item', id);
  expect(stored()).toMatchObject({ isOverFlow: '0', content: { conclusion: 'application', formData } });
  // Naming the whole `formData` replaces it instead of merging: `kept` and the others go, while
  // `conclusion` beside it stays. One level higher, `conclusion` goes too.
  await update(of('content.formData', { only: 1 }, 'object'));
  expect(stored()?.content).toEqual({ conclusion: 'application', formData: { only: 1 } });
  await update(of('content', { formData: { all: 1 } }));
  expect(stored()?.content).toEqual({ formData: { all: 1 } });
  // Identity, owner, time and status can't be set this way, not even when the name comes as a JSON
  // list. `content` must keep a `formData`, and a text that is no number can't be stored as a
  // double.
  for (const wrong of [
    ...['id', '["uniqueId"]', 'createdUserId', 'createdOrgId', 'alteredTime', 'status'].map((name) => of(name, 'x')),
    of('content'),
    of('content', { conclusion: 'x' }),
    of('content.formData.amount', 'much', 'double'),
  ]) {
    await expect(update(wrong), JSON.stringify(wrong)).rejects.toThrow('422');
  }
});

test('where others read a list, an empty text is nothing', async () => {
  // Both fields are sent with the same value, so only the type in the schema decides that `parts`
  // is left out and `note` stays.
  const properties = { parts: { type: 'array' }, note: { type: 'string' } };
  backend.store.put('sys_template', {
    uniqueCode: 'parted',
    content: { collectionName: 'parted', formData: {}, schema: { properties } },
  });
  const formData = { parts: '', note: '' };
  const { content } = await call('POST', '/api/contract/document?collectionName=parted', { formData });
  expect(content.formData).toEqual({ note: '' });
});

test('new documents may bring their identity, which nobody has yet', async () => {
  const document = { id: 'own', uniqueId: 'own', schemaUniqueCode: 'item', content: { formData: {} } };
  const create = () => call('POST', '/api/contract/documents?collectionName=bringing', [document]);
  expect(await create()).toMatchObject([document]);
  // The very same request again: the id is taken by now, so it is refused instead of replacing the
  // document.
  await expect(create()).rejects.toThrow('422');
});

test('what comes back under the id of a deleted document leaves that one’s history as it is', async () => {
  const place = 'collectionName=returning';
  // Each round brings the same id back, releases it and deletes it. The second release must count
  // on from the history of the first: starting again at version 1 would hide or overwrite the
  // amount 1.
  for (const amount of [1, 2]) {
    const document = { id: 'back', content: { formData: { amount } } };
    await call('POST', `/api/archive/documents/upsert?${place}`, [document]);
    await call('PUT', `/api/sys/document/release?${place}&id=back`, {});
    await call('DELETE', `/api/sys/document?${place}&id=back`);
  }
  const versions = await call<Stored[]>('GET', `/api/sys/historyDocuments/versions?${place}&id=back`);
  expect(versions.map(({ version, content }) => [version, content.formData.amount])).toEqual([
    [1, 1],
    [2, 2],
  ]);
});

test('imported documents replace the one with their code, or get an identity of their own', async () => {
  const imported = (collection: string, more: object) => {
    const documents = [1, 2].map((n) => ({ ...more, content: { formData: { n } } }));
    return call<Stored[]>('POST', `/api/archive/documents/import?collectionName=${collection}`, documents);
  };
  const coded = await imported('coded', { uniqueCode: 'same' });
  // Both documents have the same code, so the second took the place of the first and is the only
  // one stored.
  expect(backend.store.all('coded')).toEqual(coded.slice(1));
  const stored = await imported('blank', { id: '', uniqueId: '' });
  expect(backend.store.all('blank')).toEqual(stored);
  expect(stored.map(({ id, commitId }) => commitId === `${id}_1` && id.length > 1)).toEqual([true, true]);
});

test('a document is found again as it stood at an earlier time', async () => {
  const minute = 60_000;
  const { id } = await call('POST', '/api/contract/document?collectionName=offer', { formData: { price: 1 } });
  // The clock stands still, so this is exactly the time of creation. The price changes one minute
  // later and the document is deleted after two.
  const at = timeText(clock());
  offset += minute;
  await call('PUT', `/api/contract/document?collectionName=offer&id=${id}`, { formData: { price: 2 } });
  offset += minute;
  await call('DELETE', `/api/sys/document?collectionName=offer&id=${id}`);
  const prices = async (commitTime: string) => {
    const order = { collection: 'offer', uniqueId: id, flowId: 'any', commitTime };
    const states = await call<Stored[]>('POST', '/api/contract/historyDocuments/flowHistory', order);
    return states.map(({ content }) => content.formData.price);
  };
  expect(await prices(at)).toEqual([1]);
  // One minute back is the very moment of the change, and it already counts. So does the deletion
  // at its own moment, below.
  expect(await prices(timeText(new Date(clock().getTime() - minute)))).toEqual([2]);
  expect(await prices(timeText(clock()))).toEqual([]);
});

test('pipelines read, and stored queries take their values as values', async () => {
  // The first owner is a text that looks like the name of a field, to tell values from expressions
  // further down.
  const rents = [100.1, 200.2, 300.3].map((amount, n) => ({
    content: { formData: { amount, owner: n ? 'B' : '$amount' } },
  }));
  await call('POST', '/api/rent/documents?collectionName=rents', rents);
  const pipeline = (...command: object[]) =>
    call<{ content: unknown[]; totalElements: number }>(
      'POST',
      '/api/rent/data/page/command?collectionName=rents&pageSize=2',
      { command },
    );
  expect(await pipeline({ $match: { 'content.formData.amount': { $gt: 1 } } })).toMatchObject({
    totalElements: 3,
    totalPages: 2,
  });
  // The forbidden keys stand at different depths: as a stage, within a condition, and in the
  // pipeline of a join.
  const forbidden = [
    { $out: 'rents' },
    { $match: { $where: 'true' } },
    { $lookup: { from: 'a', as: 'b', pipeline: [{ $merge: 'c' }] } },
  ];
  for (const stage of forbidden) await expect(pipeline(stage)).rejects.toThrow('422');
  // Collections that begin with "_" are the server's own. Joining one is a matter of rights, hence
  // 403, and that refusal passes through `runPipeline` unchanged.
  await expect(
    pipeline({ $lookup: { from: '_credential', localField: 'a', foreignField: 'a', as: 'a' } }),
  ).rejects.toThrow('403');

  // `$$:more` never gets a value, so it drops out of the list of '$and'. The owner is bound twice:
  // as a plain value in '$match', and as a '$literal' in '$project', where a leading "$" would
  // otherwise name a field.
  const command = JSON.stringify([
    { $match: { $and: ['$$:more', { 'content.formData.owner': '$$:owner' }] } },
    { $project: { amount: '$content.formData.amount', label: '$$:owner' } },
  ]);
  const schema = { listSchema: { command } };
  backend.store.put('sys_template', { uniqueCode: 'rentList', content: { schema, formData: {} } });
  const list = (kvMap: object) => {
    const path = '/api/bigquery/rent/data/page/queryWithSum?collectionName=rents&schemaCode=rentList';
    return call('POST', path, { kvMap, totalUpFields: ['amount'] });
  };
  // Rows 1 and 2 belong to 'B': 200.2 + 300.3 = 500.5.
  expect(await list({ '$$:owner': 'B' })).toMatchObject({ totalElements: 2, amount: 500.5 });
  expect(await list({ '$$:owner': '$amount' })).toMatchObject({ content: [{ label: '$amount', amount: 100.1 }] });
  // Without an owner, the field is compared with null. Every rent has an owner, so nothing is
  // found, rather than everything.
  expect(await list({})).toMatchObject({ content: [] });
});

test('no pattern keeps the others waiting', async () => {
  const name = `${'a'.repeat(50)}!`;
  await call('POST', '/api/contract/document?collectionName=texts', { formData: { name } });
  // The nested repetition can split fifty letters in a huge number of ways, and a backtracking
  // engine tries them all before the "!" makes it fail. The answer must be "no match", not a
  // timeout.
  const regex = '(a+)+$';
  const searchFactors = [{ conditionKey: 'content.formData.name', conditionValue: regex, operation: 'regex' }];
  expect(await call('POST', '/api/sys/documents/conditions?collectionName=texts', { searchFactors })).toEqual([]);
  const matches = (pattern: string) => ({
    $regexMatch: { input: '$content.formData.name', regex: pattern, options: 'i' },
  });
  const command = [{ $project: { slow: matches(regex), quick: matches('A!$') } }];
  expect(await call('POST', '/api/rent/data/command?collectionName=texts', { command })).toMatchObject({
    content: [{ slow: false, quick: true }],
  });
});

test('a fault comes when it is asked for, before the work or after it', async () => {
  const create = () => call('POST', '/api/contract/document?collectionName=notes', { formData: {} });
  const faults = (list: object[]) => call('PUT', '/api/_faults', list);
  // The fault comes in place of the work, so nothing is stored, and after one time it is used up.
  await faults([{ path: '/document$', method: 'POST', status: 500, times: 1 }]);
  await expect(create()).rejects.toThrow('500');
  expect(backend.store.all('notes')).toHaveLength(0);
  await create();

  // Here the work is done and only the answer is lost: with the document created just before, two
  // are stored. Without `times`, the fault stays until it is deleted.
  await faults([{ path: 'collectionName=notes', drop: true, after: true }]);
  await expect(create()).rejects.toThrow('fetch failed');
  expect(backend.store.all('notes')).toHaveLength(2);
  await call('DELETE', '/api/_faults');
  await create();
});
