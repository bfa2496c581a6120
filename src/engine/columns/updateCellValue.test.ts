/*
 * Saves one row from several stale copies against a test server, to show when a change is merged
 * and when it is refused. Changes to different fields end up together in the store; a field
 * changed on both sides raises a question, which the stubbed dialog always cancels.
 */
import { expect, test, vi } from 'vitest';
import { installNotices, type Notices } from '@/core/notices';
import type { ListRow } from '@/lists/contract';
import { startServer } from '@/testing';
import { updateCellValue } from './updateCellValue';

const server = startServer();
const confirm = vi.fn((question) => question.onCancel());
installNotices({ modal: { confirm } } as unknown as Notices);

test('a cell of a row that somebody else has changed since takes nothing back', async () => {
  const { store } = server.backend;
  const row = store.put('cells', { content: { formData: { a: 1, b: 1, c: 1 } } }) as ListRow & { id: string };
  const component = { props: {}, state: { template: { content: { collectionName: 'cells' } } } } as never;
  const type = (before: ListRow, change: object) => {
    const newRow = { ...before, content: { formData: { ...before.content?.formData, ...change } } };
    return updateCellValue({ component, row: before, newRow });
  };
  store.put('cells', { id: row.id, content: { formData: { a: 2, b: 1, c: 1 } } });
  const stored = await type(row, { b: 2 });
  expect(stored.content?.formData).toEqual({ a: 2, b: 2, c: 1 });
  expect((await type(stored, { c: 2 })).content?.formData).toEqual({ a: 2, b: 2, c: 2 });
  expect(confirm).not.toHaveBeenCalled();

  // The old row has `a` at 1, the store 2 and this change 3, so the cancelled question leaves the
  // server's refusal standing.
  await expect(type(row, { a: 3 })).rejects.toMatchObject({ status: 412 });
  expect(store.find('cells', row.id)?.content.formData).toEqual({ a: 2, b: 2, c: 2 });
});
