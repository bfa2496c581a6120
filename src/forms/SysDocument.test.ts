/*
 * Runs the form page without React drawing it: a page is built by hand, its updater is replaced by
 * a queue, and draw applies that queue. Each test starts from an opened document with the name a,
 * then changes data through the state, the model or hooks and checks that all of them agree.
 * Whatever waits for a state change goes on only once draw has run.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { strict } from '@/core/documents';
import { allWidgets } from '@/engine/registry';
import type { BeforeSaveCall } from '@/engine/rules/pluginContract';
import { tables } from '@/engine/rules/pluginTables';
import { isShowButton } from '@/engine/shown';
import { beforeSave } from './document/hooks';
import { SysDocumentPage } from './SysDocument';

let page: SysDocumentPage;
let waiting: { change: object; done?: () => void }[];

/** Takes what was put into the state since the last drawing. */
function draw(): SysDocumentPage {
  // Emptying the queue first means that a change made by one of the callbacks below waits for the
  // next draw.
  const changes = waiting.splice(0);
  page.state = Object.assign({}, page.state, ...changes.map(({ change }) => change));
  // Callbacks run after the new state is in place, as React does it, so code that awaits a state
  // change reads the new values.
  for (const { done } of changes) done?.();
  return page;
}

// Else the first page would wait for them, longer than a poll does on a busy machine.
beforeAll(() => allWidgets(), 60_000);

beforeEach(async () => {
  const getSchema = () => ({ properties: { name: {}, total: {} } });
  const initData = () => ({ id: '1', uniqueId: '1', content: { formData: { name: 'a' } } });
  page = new SysDocumentPage({ id: '1', getSchema, initData, dispatch: async () => undefined } as never);
  waiting = [];
  const enqueueSetState = (_: object, change: object, done?: () => void) => waiting.push({ change, done });
  // Must come before componentDidMount, which opens the document and so calls setState at once.
  Object.assign(page, { updater: { enqueueSetState } });
  page.componentDidMount();
  // Opening is asynchronous and sets the state more than once, so each poll draws again until
  // loading is false.
  await expect.poll(() => draw().state.loading).toBe(false);
});

test('what a rule puts into the state and what the user types at the same time both stay', () => {
  page.setState(({ currentFormData }) => ({ currentFormData: { ...currentFormData, total: 5 } }));
  // No draw lies between the two changes. The page's setState has already put total into the
  // model, so this change merges into name a and total 5 and gives name ab and total 5.
  page.model.change({ name: 'ab' });
  expect(page.state.currentFormData).toEqual({ name: 'ab', total: 5 });
  expect(draw().getFormData()).toEqual({ name: 'ab', total: 5 });
});

test('the condition of a button knows the data by the same name as that of a field', () => {
  const isShown = () => isShowButton({ showExpression: 'rootFormData.total > 5' }, draw());
  expect(isShown()).toBe(false);
  page.model.change({ total: 6 });
  expect(isShown()).toBe(true);
});

test('an owner may put back what was there before, or write straight into the state', () => {
  const before = page.state.currentFormData;
  page.model.change({ name: 'ab' });
  // The earlier record is no longer the model's current one, so setState hands it to the model,
  // which replaces ab with a.
  page.setState({ currentFormData: before });
  expect(draw().getFormData()).toEqual({ name: 'a' });
  // This bypasses setState, so the model learns of it only when getFormData compares the two
  // records.
  page.state.currentFormData = { name: 'new' };
  expect(page.getFormData()).toEqual({ name: 'new' });
});

test('a number that a hook draws is seen by the next one and stored, whatever the owner appends', async () => {
  const hooks = tables.get('beforeSave');
  const seen = vi.fn();
  hooks?.add('drawForTests', ({ data, fill }: BeforeSaveCall) => data.no || fill({ no: 'C007' }), 'here');
  hooks?.add('lookForTests', ({ data }: BeforeSaveCall) => seen(data.no), 'here');
  const appendData = { no: '', parent: '5' };
  Object.assign(page, { props: { ...page.props, appendData } });
  const calls = ['drawForTests', 'lookForTests'].map((name) => ({ function: name }));
  expect(await beforeSave({ beforeSave: calls }, page)).toBe(true);
  expect(seen).toHaveBeenCalledWith('C007');
  // The page has an id, so its content is built without the creation hooks. The name no was noted
  // by fill and is left out of appendData, while parent is still added.
  expect((await page.getContent()).formData).toEqual({ name: 'a', no: 'C007', parent: '5' });
});

test('what the server adds to a new document is not checked again before its release', async () => {
  const stored = (formData: object) => ({ id: '2', uniqueId: '2', content: { formData } }) as never;
  const creation = vi.spyOn(strict, 'createDocument').mockResolvedValue(stored({ name: 'a', no: 'C007' }));
  const release = vi.spyOn(strict, 'release').mockResolvedValue(stored({}));
  const validateFields = vi.fn(async () => []);
  // Without an id the release has to create the document first.
  page.state = { ...page.state, id: '' };
  page.forms.set('default', { validateFields } as never);
  // Not awaited, since the release gets on only while the poll below keeps drawing.
  void page.release();
  await expect.poll(() => draw() && release.mock.calls.length).toBe(1);
  expect(creation).toHaveBeenCalledTimes(1);
  expect(validateFields).toHaveBeenCalledTimes(1);
});
