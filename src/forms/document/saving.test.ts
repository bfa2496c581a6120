/*
 * Saves through whole form pages against a test server and compares the answers with what the
 * server's store then holds. Each test puts a document there, opens one or two pages on it,
 * changes their models and calls the save handlers, so that the real path from model to store
 * runs. The tests share the server and the `confirm` mock, which nothing here resets. The second
 * test expects `confirm` to be untouched, so it has to run before the third, which makes a dialog
 * open.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { installNotices, type Notices } from '@/core/notices';
import { allWidgets } from '@/engine/registry';
import type { BeforeSaveCall } from '@/engine/rules/pluginContract';
import { tables } from '@/engine/rules/pluginTables';
import { startServer } from '@/testing';
import { SysDocumentPage } from '../SysDocument';

const server = startServer();
const collectionName = 'written';
const properties = { first: {}, second: {} };
const beforeSave = [{ function: 'writeElsewhere' }];
const templates = {
  form: { uniqueCode: 'form', content: { collectionName, schema: { properties } } },
  leading: { uniqueCode: 'leading', content: { collectionName, schema: { properties, beforeSave } } },
};
const confirm = vi.fn();
const message = { destroy: vi.fn(), success: vi.fn(), error: vi.fn() };
installNotices({ message, modal: { confirm } } as unknown as Notices);
const stored = () => server.backend.store.all(collectionName).map(({ content }) => content.formData);

// Else the first page would wait for them, longer than a poll does on a busy machine.
beforeAll(() => allWidgets(), 60_000);

/** A page that is drawn at once. */
async function open(id: string, code = 'form'): Promise<SysDocumentPage> {
  const page = new SysDocumentPage({ id, code, templates, dispatch: async () => undefined } as never);
  // No React renders this page, so `setState` needs an updater of its own. It merges the change
  // and runs the callback at once. A change has to be an object: spreading an updater function
  // would add nothing to the state.
  const enqueueSetState = (_: object, change: object, done?: () => void) => {
    page.state = { ...page.state, ...change };
    done?.();
  };
  Object.assign(page, { updater: { enqueueSetState } });
  page.componentDidMount();
  // A save that starts while the page is loading answers false without sending anything, so the
  // page is handed out only after that.
  await expect.poll(() => page.state.loading).toBe(false);
  return page;
}

test('two users who save one document at the same moment both keep their work, every time', async () => {
  const { id } = server.backend.store.put(collectionName, { content: { formData: { first: 0, second: 0 } } });
  const [one, other] = [await open(id), await open(id)];
  // The values differ in each round, so a lost change shows: if round 7 dropped one, its field
  // would still hold 6. The array in the expectation also demands that there is exactly one
  // document.
  for (let round = 1; round <= 50; round += 1) {
    one.model.change({ first: round });
    other.model.change({ second: round });
    expect(await Promise.all([one, other].map((page) => page.saveButNotValidHandler()))).toEqual([true, true]);
    expect(stored()).toMatchObject([{ first: round, second: round }]);
  }
});

test('after a lost answer nobody is asked about work of their own, and that of others stays', async () => {
  const { id } = server.backend.store.put(collectionName, { content: { formData: { first: 0, second: 0 } } });
  const [one, other] = [await open(id), await open(id)];
  // The first save gets no answer, so `send` never reaches the line that clears `copy.unanswered`.
  // The page therefore still holds what it sent when it saves 'newest'.
  await server.backend.fail({ path: '/document$', method: 'PUT', drop: true, after: true, times: 1 });
  one.model.change({ first: 'lost' });
  expect(await one.saveButNotValidHandler()).toBe(false);
  other.model.change({ second: 'theirs' });
  expect(await other.saveButNotValidHandler()).toBe(true);
  one.model.change({ first: 'newest' });
  expect(await one.saveButNotValidHandler()).toBe(true);
  expect(stored().at(-1)).toMatchObject({ first: 'newest', second: 'theirs' });
  expect(confirm).not.toHaveBeenCalled();
});

test('what hooks write into other documents follows the own one, and is tried again when it fails', async () => {
  // Only the first call rejects; the retry after the dialog resolves, which makes the two calls
  // expected below.
  const write = vi.fn(async () => undefined).mockRejectedValueOnce(new Error('lost'));
  const hook = ({ afterSave }: BeforeSaveCall) => afterSave({ name: '费率', write });
  tables.get('beforeSave')?.add('writeElsewhere', hook, 'here');
  const { id } = server.backend.store.put(collectionName, { content: { formData: { first: 0 } } });
  const page = await open(id, 'leading');
  page.model.change({ first: 1 });
  await server.backend.fail({ path: '/document$', method: 'PUT', status: 500, times: 1 });
  expect(await page.saveHandler()).toBe(false);
  // The document's own PUT failed, so `followUp` was never reached.
  expect(write).not.toHaveBeenCalled();
  confirm.mockImplementationOnce(({ onOk }) => onOk());
  expect(await page.saveHandler()).toBe(true);
  expect(write).toHaveBeenCalledTimes(2);
  // The own document counts as done because `followUp` puts a step that does nothing in front of
  // the hook's writes.
  expect(confirm.mock.lastCall?.[0].content).toBe('已完成：本单据。未完成：费率（lost）');
});

test('what a change leads to elsewhere waits for the next save, also one without checks, and happens once', async () => {
  const { id } = server.backend.store.put(collectionName, { content: { formData: { first: 0 } } });
  const page = await open(id);
  const write = vi.fn(async () => undefined);
  for (const first of [1, 2]) {
    page.model.change({ first });
    page.afterSave({ name: '已删除的行', write });
  }
  expect(write).not.toHaveBeenCalled();
  // Writes noted with a change run after unchecked saves too, and `followUp` then drops them, so
  // the checked save below finds none left.
  expect(await page.saveButNotValidHandler()).toBe(true);
  expect(await page.saveHandler()).toBe(true);
  expect(write).toHaveBeenCalledOnce();
});
