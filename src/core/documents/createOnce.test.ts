import { startBackend, type TestBackend } from '@backend/testing';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { keepSession } from '@/core/request/session';
import { createOnce } from './createOnce';

let backend: TestBackend;

beforeAll(async () => {
  backend = await startBackend();
  const values = new Map<string, string>();
  vi.stubGlobal('sessionStorage', {
    getItem: (key: string) => values.get(key) ?? null,
    setItem: (key: string, value: string) => void values.set(key, value),
  });
  vi.stubGlobal('nginxAddress', backend.url);
  keepSession({ data: { session: await backend.startSession('admin') } });
});
afterAll(async () => {
  vi.unstubAllGlobals();
  await backend.stop();
});

test('a creation whose answer was lost is not repeated by the next try', async () => {
  const page = {};
  const save = (name: string) =>
    createOnce(
      page,
      { schema: { content: { collectionName: 'once' } }, content: { formData: { name } }, serviceName: 'archive' },
      { quiet: true },
    );
  const fail = (fault: object) =>
    fetch(`${backend.url}/api/_faults`, {
      method: 'PUT',
      body: JSON.stringify([{ path: 'collectionName=once', times: 1, ...fault }]),
    });

  await fail({ status: 422 });
  await expect(save('refused')).rejects.toThrow();
  await fail({ drop: true, after: true, method: 'POST', path: '/document$' });
  await expect(save('lost')).rejects.toMatchObject({ kind: 'offline' });
  await save('found again');
  await save('another one');
  const names = backend.store.all('once').map(({ content }) => content.formData.name);
  expect(names).toEqual(['found again', 'another one']);
});
