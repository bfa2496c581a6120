/*
 * Tests what `MemoryStore` keeps when things go wrong: a process killed while writing, a damaged
 * journal, and a group of writes that throws. The first two write through a `Journal` in a
 * temporary folder and open a new store on it to see what can be read back. The last needs no
 * journal and works in memory alone.
 */
import { spawn } from 'node:child_process';
import { once } from 'node:events';
import {
  appendFileSync,
  closeSync,
  mkdtempSync,
  openSync,
  readFileSync,
  rmSync,
  statSync,
  writeFileSync,
} from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { build } from 'vite';
import { afterEach, expect, test } from 'vitest';
import { Journal } from './journal';
import { MemoryStore } from './store';

const folder = mkdtempSync(join(tmpdir(), 'store-'));
// The folder is made once but removed after each test, so each starts without the files of the one
// before.
afterEach(() => rmSync(folder, { recursive: true, force: true }));

const open = () => new MemoryStore({ journal: new Journal(folder) });

test('a kill loses nothing that was acknowledged, and groups are whole or not there', async () => {
  const writer = join(folder, 'writer.ts');
  const here = fileURLToPath(new URL('.', import.meta.url));
  // Each round adds n to both collections and takes n - 10 out of `left`, all in one group. The
  // number is written out only after the group has returned, which is what makes it acknowledged.
  writeFileSync(
    writer,
    `import { writeSync } from 'node:fs';
     import { Journal } from '${here}journal';
     import { MemoryStore } from '${here}store';
     const store = new MemoryStore({ journal: new Journal('${folder}') });
     for (let n = 0; ; n++) {
       store.together(() => {
         store.put('left', { id: 'n' + n, content: { formData: { n } } });
         store.put('right', { id: 'n' + n, content: { formData: { n } } });
         store.remove('left', ['n' + (n - 10)]);
       });
       writeSync(1, n + '\\n');
     }`,
  );
  const outDir = join(folder, 'built');
  const root = fileURLToPath(new URL('../..', import.meta.url));
  // Plain Node runs the result from the temporary folder, so the packages are bundled into it.
  await build({ root, logLevel: 'error', publicDir: false, ssr: { noExternal: true }, build: { ssr: writer, outDir } });

  // Into a file: a pipe is full when its reader is busy.
  const file = join(folder, 'acknowledged');
  const acknowledged = openSync(file, 'w');
  const child = spawn(process.execPath, [join(outDir, 'writer.js')], { stdio: ['ignore', acknowledged, 'inherit'] });
  await expect.poll(() => statSync(file).size, { timeout: 60_000 }).toBeGreaterThan(5000);
  child.kill('SIGKILL');
  await once(child, 'close');
  closeSync(acknowledged);
  // The last line may end within a number.
  const last = Number(readFileSync(file, 'utf8').split('\n').at(-2));
  // 5,000 bytes hold the numbers up to about 1,220, so a smaller count means that the output was
  // misread.
  expect(last).toBeGreaterThan(500);

  const store = open();
  const right = store.all('right');
  // Counting starts at 0, hence the one more. The kill may also fall between a group and its
  // number, so there can be further rows.
  expect(right.length).toBeGreaterThanOrEqual(last + 1);
  expect(right.map(({ content }) => content.formData.n)).toEqual([...right.keys()]);
  // `left` must hold exactly the last ten of `right`; half a group would shift one against the
  // other.
  expect(store.all('left').map(({ id }) => id)).toEqual(right.slice(-10).map(({ id }) => id));
  store.close();
});

test('half a line at the end is dropped, damage elsewhere stops the start', () => {
  const first = open();
  // Longer than what is read at once, which ends in the middle of a character.
  const text = '租'.repeat(500_000);
  first.put('a', { id: 'kept', uniqueId: 'identity', content: { formData: { text } } });
  first.nextNumber('contract');
  first.close();
  appendFileSync(join(folder, 'store.jsonl'), '[{"put":"a","document":{"id":"ha');

  const second = open();
  expect(second.all('a').map(({ id }) => id)).toEqual(['kept']);
  expect(second.find('a', 'identity')?.content.formData.text).toBe(text);
  expect(second.nextNumber('contract')).toBe(2);
  second.close();
  // The third start proves that what the second wrote after the dropped half line can be read.
  const third = open();
  expect(third.nextNumber('contract')).toBe(3);
  third.close();

  const file = join(folder, 'store.jsonl');
  // Only the first match is replaced, which breaks a complete line at the front.
  writeFileSync(file, readFileSync(file, 'utf8').replace('"put"', 'put'));
  expect(open).toThrow('damaged in line 1');
});

test('writes that belong together are taken back together', () => {
  const store = new MemoryStore();
  store.put('a', { id: '1', content: { formData: { n: 1 } } });
  store.put('a', { id: '2', content: { formData: { n: 2 } } });
  const before = store.all('a');
  const attempt = () =>
    store.together(() => {
      store.put('a', { id: '1', content: { formData: { n: 9 } } });
      store.remove('a', ['1']);
      store.put('a', { id: '3', content: { formData: {} } });
      store.nextNumber('k');
      throw new Error('too late');
    });
  expect(attempt).toThrow('too late');
  expect(store.all('a')).toEqual(before);
  // The number drawn in the failed group is given out again, so counters are taken back too.
  expect(store.nextNumber('k')).toBe(1);
});
