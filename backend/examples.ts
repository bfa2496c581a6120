/**
 * Loads the example data into an empty store. Every business area has a folder in `examples/` with a file per
 * collection: a list of documents, or of their form values. Files of the same collection add up; a code that stands
 * there twice is an error at start. What would be long or repetitive as JSON is made by a module with an export
 * `examples`, always the same; form and list templates are written with exampleTemplates.ts.
 *
 * - "{today}", "{today-30d}", "{today+2m}" and "{today-1y}" anywhere in a text become dates, also in several steps, as
 *   "{today-410d+3m}".
 * - A document with `"status": "RELEASE"` is released, as if somebody had done it by hand.
 * - Menus and permissions name in `grantedTo` the codes of the roles that hold them.
 */
import dayjs, { type ManipulateType } from 'dayjs';
import { get } from 'lodash-es';
import { hash, setPasswordHash } from './accounts';
import { isRecord } from './calls';
import type { Store, Stored } from './contract';
import { notedTexts } from './exampleTexts';
import { release, save } from './versions';
import { playCases } from './workflow/cases';

/** All example users sign in with this. */
export const EXAMPLE_PASSWORD = 'Example-1';

type Example = Partial<Stored> & Pick<Stored, 'content'>;

export function loadExamples(store: Store, today: Date): void {
  const files = {
    ...import.meta.glob<unknown[]>('./examples/*/*.json', { eager: true, import: 'default' }),
    ...import.meta.glob<unknown[]>('./examples/*/*.ts', { eager: true, import: 'examples' }),
  };
  store.together(() => {
    for (const [file, entries] of Object.entries(files)) {
      const collection = file.replace(/.*\/(.*)\.\w+$/, '$1');
      for (const entry of withDates(entries, today) as unknown[]) load(store, collection, asDocument(entry, file));
    }
    noteTexts(store);
    refuseDoubles(store);
    grant(store, 'sys_permission', 'functions');
    grant(store, 'sys_menu', 'menus');
    const password = hash(EXAMPLE_PASSWORD);
    for (const { id } of store.all('sys_user')) setPasswordHash(store, id, password, today);
    playCases(store, today);
  });
}

function load(store: Store, collection: string, { status, ...document }: Example): void {
  if (collection.startsWith('sys_')) store.put(collection, document);
  else {
    const { id } = save(store, collection, document);
    if (status === 'RELEASE') release(store, { collection, id });
  }
}

/** The titles that were written with their English. */
function noteTexts(store: Store): void {
  const known = new Set(store.all('langs').map(({ content }) => content.formData.Chinese));
  for (const formData of notedTexts())
    if (!known.has(formData.Chinese)) load(store, 'langs', { content: { formData } });
}

/** By what others name the documents of a collection. */
const CODES: Record<string, string> = {
  sys_template: 'uniqueCode',
  pm_param: 'content.formData.typeName',
  sys_user: 'content.formData.username',
  sys_role: 'content.formData.code',
  sys_permission: 'content.formData.functionString',
  sys_menu: 'content.formData.menuPath',
};

/** Of two documents with the same code, one would never be found. */
function refuseDoubles(store: Store): void {
  for (const [collection, path] of Object.entries(CODES)) {
    const codes = store.all(collection).flatMap((document) => (get(document, path) as string | undefined) || []);
    const double = codes.find((code, index) => codes.indexOf(code) !== index);
    if (double) throw new Error(`the example data hold "${double}" twice in ${collection}`);
  }
}

function asDocument(entry: unknown, file: string): Example {
  if (!isRecord(entry)) throw new Error(`${file}: an example must be a record`);
  if (isRecord(entry.content)) return { ...entry, content: { formData: {}, ...entry.content } };
  const { id, ...formData } = entry;
  return { ...(typeof id === 'string' && { id }), content: { formData } };
}

const UNITS: Record<string, ManipulateType> = { d: 'day', m: 'month', y: 'year' };

function withDates(value: unknown, today: Date): unknown {
  const text = JSON.stringify(value).replace(/\{today((?:[+-]\d+[dmy])*)\}/g, (_, steps: string) =>
    [...steps.matchAll(/([+-]\d+)([dmy])/g)]
      .reduce((date, [, amount, unit = 'd']) => date.add(Number(amount), UNITS[unit]), dayjs(today))
      .format('YYYY-MM-DD'),
  );
  return JSON.parse(text) as unknown;
}

function grant(store: Store, kind: 'sys_permission' | 'sys_menu', list: 'functions' | 'menus'): void {
  const held = new Map<string, string[]>();
  for (const [at, document] of store.all(kind).entries()) {
    const { grantedTo = [], ...fields } = document.content.formData as { grantedTo?: string[] };
    const formData = { sort: (at + 1) * 10, ...fields };
    for (const code of grantedTo) held.set(code, [...(held.get(code) ?? []), document.id]);
    store.put(kind, { ...document, content: { ...document.content, formData } });
  }
  for (const { id, content } of store.all('sys_role')) {
    const formData = { ...content.formData, [list]: held.get(String(content.formData.code)) ?? [] };
    store.put('sys_role', { id, content: { ...content, formData } });
  }
}
