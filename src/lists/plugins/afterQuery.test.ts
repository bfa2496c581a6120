/*
 * Runs the copying rule against mocked document calls, to pin down when it creates documents and
 * what it puts into them.
 */
import { expect, test, vi } from 'vitest';
import { afterQuery } from './afterQuery';

type Rule = (typeof afterQuery)[string];
const run = (name: string, call: object, strict: object = {}) =>
  (afterQuery[name] as Rule)(call as Parameters<Rule>[0], { strict } as Parameters<Rule>[1]);

test('only a list that has never had rows is filled with copies', async () => {
  const strict = {
    getDocuments: async () => [{ content: { formData: { name: 'a', parent: 'old' } } }],
    createDocument: vi.fn(),
  };
  const entry = { params: { collectionName: 'model' }, insertData: { key: 'parent', value: 'new' } };
  const component = { isFirstUnfilteredQuery: false, onQuery: vi.fn() };
  await run('copyDocumentsWhenEmpty', { component, response: [], afterQuery: entry }, strict);
  expect(strict.createDocument).not.toHaveBeenCalled();

  // The three runs share one component and one set of mocks, so their order matters: both refusals
  // must come before the run that creates.
  component.isFirstUnfilteredQuery = true;
  await run('copyDocumentsWhenEmpty', { component, response: [{ id: '1' }], afterQuery: entry }, strict);
  expect(strict.createDocument).not.toHaveBeenCalled();

  await run('copyDocumentsWhenEmpty', { component, response: [], afterQuery: entry }, strict);
  // The copy keeps name "a" while parent turns from "old" to "new"; the single element also proves
  // that one original gives one copy.
  expect(strict.createDocument.mock.calls.map(([order]) => order.content)).toEqual([
    { formData: { name: 'a', parent: 'new' } },
  ]);
  expect(component.onQuery).toHaveBeenCalledOnce();
});
