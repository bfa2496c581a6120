/*
 * Takes an order and its lines through their whole life over HTTP: created, released, changed,
 * opened again, released once more and read back by version. A backend is started for the file and
 * one signed-in user makes the requests. The steps build on each other, so the amounts and commit
 * numbers expected late in the test depend on each release before them.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import type { Stored } from './contract';
import { startBackend, type TestBackend } from './testing';

let backend: TestBackend;
let headers: Record<string, string>;

beforeAll(async () => {
  backend = await startBackend();
  headers = await backend.signIn('zhangwei');
});
afterAll(() => backend.stop());

/**
 * The status goes into the error's message, which is what the check for 422 at the end looks at.
 * An empty answer gives undefined instead of failing to parse.
 */
async function call<T = Stored>(method: string, path: string, body?: unknown): Promise<T> {
  const response = await fetch(backend.url + path, { method, headers, body: JSON.stringify(body) });
  const text = await response.text();
  if (!response.ok) throw new Error(`${response.status} ${text}`);
  return (text ? JSON.parse(text) : undefined) as T;
}

test('a document is released with its sub-documents, opened again and compared by its commits', async () => {
  // Ties the code `line` to its collection; the links below name their sub-documents only by that
  // code.
  backend.store.put('sys_template', { uniqueCode: 'line', content: { collectionName: 'order_line', formData: {} } });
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
  // A new order already bears the commit number of its first release, which is why that release
  // still answers `_1`.
  expect(order).toMatchObject({ id: order.uniqueId, status: 'NEW', commitId: `${order.id}_1` });
  const line = (n: number) => ({ content: { formData: { orderId: order.id, n } } });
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
  // The line is deleted after the release, so two released lines are still expected below.
  await call('DELETE', `/api/sys/document?collectionName=order_line&id=${first?.id}`);
  const released = () =>
    call('GET', `/api/contract/releasedDocument/uniqueId?collectionName=order&uniqueId=${order.id}`);
  const lines = () => call<Stored[]>('POST', '/api/sys/releasedDocuments/example?collectionName=order_line', {});
  expect((await released()).content.formData).toEqual({ amount: 2 });
  expect(await lines()).toHaveLength(2);

  const opened = await call('PUT', `/api/sys/releasedDocument/modify?collectionName=order&id=${order.id}`, links);
  // Opening again shows the amount 3 saved in between, not the released 2.
  expect(opened).toMatchObject({ status: 'MODIFIED', content: { formData: { amount: 3 } } });
  expect((await release(4)).commitId).toBe(`${order.id}_2`);
  // The second release drops the deleted line and writes its commit into the remaining one, at the
  // field that `relatedCommitFieldName` names.
  expect((await lines()).map(({ content }) => content.formData)).toEqual([
    { orderId: order.id, n: 2, orderCommit: `${order.id}_2` },
  ]);
  const versions = await call<Stored[]>(
    'GET',
    `/api/sys/historyDocuments/versions?collectionName=order&id=${order.id}`,
  );
  // The amount 3 was saved but never released, so it makes no version.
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
  const path = `/api/sys/document/release?collectionName=order&id=${order.id}`;
  await expect(call('PUT', path, { commitData: { formData: { amount: 5 } }, subObjs: unknown })).rejects.toThrow('422');
  // Still 4: the refused release must not have kept the 5 sent with it.
  expect((await released()).content.formData.amount).toBe(4);
});
