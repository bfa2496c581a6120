/*
 * Checks the example data itself and the way a data folder keeps up with it. The first test reads
 * all examples for a fixed day and looks for texts that have the form of an id but belong to no
 * document. The second one starts twice on the same temporary folder with a small made-up world,
 * changing and deleting documents in between. It then compares what the second start left, brought
 * up to date or added. The folder is removed after all tests.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { Journal } from '@backend/store/journal';
import { MemoryStore } from '@backend/store/store';
import { afterAll, expect, test } from 'vitest';
import { type Examples, followExamples, readExamples } from './loading';

const folder = mkdtempSync(join(tmpdir(), 'examples-'));
afterAll(() => rmSync(folder, { recursive: true, force: true }));

/**
 * Months count from 0, so this is 31 January 2026.
 */
const examples = readExamples(new Date(2026, 0, 31));

/** All texts inside a value, each with the name of its field. */
function* textsIn(value: unknown, field = ''): Generator<[field: string, text: string]> {
  if (typeof value === 'string') yield [field, value];
  else if (typeof value === 'object' && value) {
    // Members of an array keep the name of the array's field; otherwise they would be reported
    // under "0" or "1".
    for (const [name, member] of Object.entries(value)) yield* textsIn(member, Array.isArray(value) ? field : name);
  }
}

/** How the example world writes an id: a kind, the number of its customer or deal, perhaps more. */
const KINDS = [...examples.values()].flat().flatMap(({ id = '' }) => id.match(/^[a-z]+(?=\d)/i)?.[0] ?? []);
/**
 * The kinds come from the ids of the documents themselves, so a reference of a kind that no
 * document has isn't noticed. The whole text must match, which leaves out sentences that merely
 * contain an id.
 */
const ID = new RegExp(`^(${[...new Set(KINDS)].join('|')})\\d\\w*$`);

test('whatever an example names is there', () => {
  const texts = [...examples].flatMap(([collection, documents]) =>
    documents.flatMap((document) => [...textsIn(document)].map(([field, text]) => ({ collection, field, text }))),
  );
  const isIdentity = ({ field }: { field: string }) => field === 'id' || field === 'uniqueId';
  const ids = new Set(texts.filter(isIdentity).map(({ text }) => text));
  // Versions and vouchers are counted behind the id of their document.
  const missing = texts.filter(({ text }) => ID.test(text) && !ids.has(text.replace(/(_|voucher)\d+$/, '')));
  // Comparing with an empty list makes a failure show the collection, field and text of each
  // missing id.
  expect(missing).toEqual([]);
});

test('a data folder follows the examples, except where somebody changed or deleted them', () => {
  // Settings map a code to its title, the others a collection to its ids. The templates have no
  // id, so followExamples derives it from the code, the same at both starts.
  const start = (settings: Record<string, string>, others: Record<string, string[]>) => {
    const template = ([uniqueCode, title]: [string, string]) => ({ uniqueCode, content: { title, formData: {} } });
    const note = (id: string) => ({ id, content: { formData: {} } });
    const world: Examples = new Map(Object.entries(others).map(([name, ids]) => [name, ids.map(note)]));
    world.set('sys_template', Object.entries(settings).map(template));
    world.set('_serials', [{ content: { formData: { moduleCode: 'policy', last: 7 } } }]);
    const store = new MemoryStore({ journal: new Journal(folder) });
    followExamples(store, new Date(), () => world);
    const find = (code: string) => store.all('sys_template').find(({ uniqueCode }) => uniqueCode === code);
    return { store, find };
  };

  const first = start({ kept: '1', changed: '1', deleted: '1', dropped: '1', droppedLate: '1' }, { notes: ['note'] });
  // Written in the name of a user, because follow overwrites or removes only documents without an
  // `alteredUserId`.
  const change = (code: string) =>
    first.store.put('sys_template', { ...first.find(code), content: { title: 'own', formData: {} } }, 'user-admin');
  change('changed');
  change('droppedLate');
  // The id stays in the record of what was loaded, by which the second start knows that somebody
  // deleted it.
  first.store.remove('sys_template', [first.find('deleted')?.id ?? '']);
  first.store.remove('notes', ['note']);
  // The second world brings a template with this code too; follow finds this one by its code and
  // leaves it alone.
  first.store.put('sys_template', { uniqueCode: 'own', content: { title: 'own', formData: {} } }, 'user-admin');
  first.store.close();

  const second = start(
    { kept: '2', changed: '2', deleted: '2', own: '2', added: '2' },
    { notes: ['note'], more: ['a'] },
  );
  const titles = second.store.all('sys_template').map(({ uniqueCode, content }) => `${uniqueCode} ${content.title}`);
  // "kept" takes the new title and "dropped" goes, as nobody touched them; "droppedLate" is no
  // longer an example but stays, since it was changed.
  expect(titles.sort()).toEqual(['added 2', 'changed own', 'droppedLate own', 'kept 2', 'own own']);
  // The numbers up to 7 are taken, and the second start doesn't move the counter again.
  expect(second.store.nextNumber('serial:policy')).toBe(8);
  // "notes" was loaded once and stays empty after its document was deleted; "more" is new to the
  // folder and gets loaded.
  expect([second.store.all('notes').length, second.store.all('more').length]).toEqual([0, 1]);
  second.store.close();
});
