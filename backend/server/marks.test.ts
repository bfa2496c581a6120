/*
 * Checks that a keyed write takes effect once, first over HTTP, then on `Marks` directly over a
 * `MemoryStore`. Both back ends of the first test share a data folder, since the mark has to
 * outlast the restart. The other tests count what stays under `_mark`.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { MemoryStore } from '@backend/store/store';
import { startBackend } from '@backend/testing';
import { expect, test } from 'vitest';
import { Marks } from './marks';

test('a marked write is done once: at the same time, after a restart, and for its sender', async () => {
  const dataDir = mkdtempSync(join(tmpdir(), 'marks-'));
  let backend = await startBackend({ dataDir });
  // Reads `backend` when called, so after the restart it signs in to the new one.
  const write = async (user: string, key: string) => {
    const headers = { ...(await backend.signIn(user)), 'Idempotency-Key': key };
    const post = () =>
      fetch(`${backend.url}/api/sys/document?collectionName=marked`, { method: 'POST', headers, body: '{}' });
    const answers = await Promise.all([post(), post()]);
    return Promise.all(answers.map(async (answer) => ((await answer.json()) as { id: string }).id));
  };
  const first = await write('admin', 'a');
  await backend.stop();
  backend = await startBackend({ dataDir });
  const again = await write('admin', 'a');
  const other = await write('lina', 'a');
  expect(new Set([...first, ...again]).size).toBe(1);
  expect(new Set([...first, ...other]).size).toBe(2);
  expect(backend.store.all('marked')).toHaveLength(2);
  await backend.stop();
  rmSync(dataDir, { recursive: true });
});

test('a sign-in that a browser repeats starts one session, which stays off the disk', async () => {
  const store = new MemoryStore();
  const marks = new Marks(store);
  const start = () => store.put('_session', { content: { formData: {} } }).id;
  // The second call falls within the 10 seconds for which the first promise is kept.
  expect(await marks.onceInSecret('a', start)).toBe(await marks.onceInSecret('a', start));
  expect([store.all('_session').length, store.all('_mark').length]).toEqual([1, 0]);
});

test('reads are answered anew, and old answers make room', async () => {
  const store = new MemoryStore();
  const marks = new Marks(store);
  expect([await marks.once('read', () => 1), await marks.once('read', () => 2)]).toEqual([1, 2]);
  const large = 'x'.repeat(1_000_000);
  for (let at = 0; at < 50; at++) {
    await marks.once(`write ${at}`, () => {
      // Without a write, `once` would keep no mark, as with the reads above.
      store.put('c', { content: { formData: {} } });
      return large;
    });
  }
  // Each answer counts 1,000,502 characters with quotes and frame: the 34th passes 33,554,432, 18
  // go, and 16 more writes make 32.
  expect(store.all('_mark').length).toBeLessThan(40);
  expect(store.find('_mark', 'write 49')).toBeDefined();
});
