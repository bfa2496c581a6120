/*
 * Runs `createOnce` against the test server while answers get lost, and checks that one page
 * leaves one document for each confirmed save.
 */
import { expect, test } from 'vitest';
import { startServer } from '@/testing';
import { createOnce } from './createOnce';

const server = startServer();

test('a creation whose answer was lost is not repeated by the next try', async () => {
  const page = {};
  const save = (name: string) =>
    createOnce(
      page,
      { schema: { content: { collectionName: 'once' } }, content: { formData: { name } }, serviceName: 'archive' },
      { quiet: true },
    );
  const { backend } = server;
  await backend.fail({ path: 'collectionName=once', status: 422, times: 1 });
  await expect(save('refused')).rejects.toThrow();
  // The document is stored but its answer is dropped, so the page keeps its mark and the next save
  // finds the document.
  await backend.fail({ path: '/document$', method: 'POST', drop: true, after: true, times: 1 });
  await expect(save('lost')).rejects.toMatchObject({ kind: 'offline' });
  await backend.fail({ path: '/document$', method: 'PUT', drop: true, after: true, times: 1 });
  await expect(save('found and lost again')).rejects.toMatchObject({ kind: 'offline' });
  await save('found again');
  // The confirmed save has removed the mark, so the same page now creates a second document.
  await save('another one');
  const names = backend.store.all('once').map(({ content }) => content.formData.name);
  expect(names).toEqual(['found again', 'another one']);
});
