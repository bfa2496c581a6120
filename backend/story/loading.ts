/**
 * The example data. An area has a folder `examples` with a file per collection: a list of documents, or of their form values.
 * Files of the same collection add up; a code that stands there twice is an error at start. What would be long or repetitive
 * as JSON is made by a module with an export `examples`, always the same; what depends on the calendar is a function of the
 * day. `exampleData/` has short forms for templates, menus and permissions; the customers and deals that all areas share stand
 * beside this file.
 *
 * - "{today}", "{today-30d}", "{today+2m}" and "{today-1y}" anywhere in a text become dates, also in several steps, as
 *   "{today-410d+3m}". Today is the day on which the data folder was filled; "{year-1}" is the year before its year, and
 *   "{next15th}" the next 15th of a month, today included.
 * - A document with `"status": "RELEASE"` is released, as if somebody had done it by hand.
 * - What several files say of a document with the same id adds up; where they say different things of a field, that is an
 *   error at start.
 * - `_serials` says which numbers of a counter are taken.
 * - Menus and permissions name in `grantedTo` the codes of the roles that hold them.
 *
 * A data folder that exists gets the collections that are new to it. Its settings follow the examples at every start,
 * except for what somebody changed or deleted there.
 */
import { createHash } from 'node:crypto';
import { withDates } from '@backend/exampleData/dates';
import { hash, setPasswordHash } from '@backend/server/accounts';
import { isRecord } from '@backend/server/calls';
import type { Store, Stored } from '@backend/server/contract';
import { notedTexts } from '@backend/server/texts';
import { publish, save } from '@backend/store/versions';
import dayjs from 'dayjs';
import { get, isEqual, sortBy, uniqBy } from 'lodash-es';
import { playCases } from './playing';

/** All example users sign in with this. */
export const EXAMPLE_PASSWORD = 'Example-1';

type Example = Partial<Stored> & Pick<Stored, 'content'>;
type Setting = Example & { id: string };
export type Examples = Map<string, Example[]>;

/** A document, and the files that say something of it. */
interface Told {
  document: Example;
  files: readonly string[];
}

/** What shapes the screens, by how others name a document of it. */
const SETTINGS: Record<string, string> = {
  sys_template: 'uniqueCode',
  sys_user: 'content.formData.username',
  sys_role: 'content.formData.code',
  sys_permission: 'content.formData.functionString',
  sys_menu: 'content.formData.menuPath',
  sys_organization: 'content.formData.code',
  sys_organization_type: 'content.formData.type',
  sys_dict: 'content.formData.code',
  sys_extend: 'content.formData.entityType',
  pm_param: 'content.formData.typeName',
  langs: 'content.formData.Chinese',
  business_rule_config: 'content.formData.ruleName',
  flow_data_config: 'content.formData.flowDefId',
};

/** What a data folder got from here: the day, and the ids of the documents by collection. */
interface Loaded {
  today: string;
  settings: Record<string, string[]>;
  others: string[];
}

/** How far the counters of business numbers have got, by their `moduleCode`. */
const SERIALS = '_serials';

const RECORD = { collection: '_examples', id: 'loaded' };

export function loadExamples(store: Store, now: Date): void {
  store.together(() => followExamples(store, now, readExamples));
  playCases(store, now);
}

export function followExamples(store: Store, now: Date, read: (today: Date) => Examples): void {
  const before = store.find(RECORD.collection, RECORD.id)?.content.formData as Loaded | undefined;
  const loaded: Loaded = { today: dayjs(now).format('YYYY-MM-DD'), others: [], ...before, settings: {} };
  for (const [collection, documents] of read(dayjs(loaded.today).toDate())) {
    if (collection in SETTINGS) {
      const settings = documents.map((document) => withId(collection, document));
      follow(store, collection, settings, new Set(before?.settings[collection]), now);
      loaded.settings[collection] = settings.map(({ id }) => id);
    } else if (collection === SERIALS) {
      for (const { moduleCode, last } of documents.map(({ content }) => content.formData)) {
        const key = `serial:${moduleCode}`;
        if (!loaded.others.includes(key)) store.nextNumber(key, Number(last));
        loaded.others = [...new Set([...loaded.others, key])];
      }
    } else if (!loaded.others.includes(collection)) {
      if (!store.all(collection).length) for (const document of documents) load(store, collection, document);
      loaded.others = [...loaded.others, collection];
    }
  }
  if (!isEqual(loaded, before)) store.put(RECORD.collection, { id: RECORD.id, content: { formData: { ...loaded } } });
}

/** All example documents by collection. */
export function readExamples(today: Date): Examples {
  const files = [
    ...inOrder(
      import.meta.glob<unknown[]>(['/backend/**/examples/*.json', '/backend/**/examples/*/*.json'], {
        eager: true,
        import: 'default',
      }),
    ),
    ...inOrder(
      import.meta.glob<unknown[] | ((today: Date) => unknown[])>(
        ['/backend/**/examples/*.ts', '/backend/**/examples/*/*.ts', '!/backend/**/parts/*'],
        { eager: true, import: 'examples' },
      ),
    ),
  ];
  const told = new Map<string, Told[]>();
  for (const [file, entries] of files) {
    const collection = collectionIn(file);
    const written = typeof entries === 'function' ? entries(today) : entries;
    const documents = withDates(written, today).map((entry) => asDocument(entry, file));
    told.set(collection, addTo(told.get(collection) ?? [], documents, file));
  }
  noteTexts(told);
  refuseDoubles(told);
  const examples: Examples = new Map(
    [...told].map(([collection, all]) => [collection, all.map(({ document }) => document)]),
  );
  grant(examples, 'sys_permission', 'functions');
  grant(examples, 'sys_menu', 'menus');
  return examples;
}

/** By the names of areas and topics, wherever these stand. The entries of the menu follow each other so. */
function inOrder<T>(files: Record<string, T>): [file: string, entries: T][] {
  const placeOf = (file: string) => file.replace(/examples\/(?=[^/]+$)/, '').replace(/.*\/(?=.*\/)/, '');
  return sortBy(Object.entries(files), ([file]) => placeOf(file));
}

/** One service keeps its collections apart: in `manufacturer.project_basic_info.ts` stand those of its projects. */
const collectionIn = (file: string): string => file.replace(/.*\/(.*)\.\w+$/, '$1').replace('.', ':');

function load(store: Store, collection: string, { status, ...document }: Example): void {
  // What a release wrote beside the documents is kept as it is.
  if (collection.endsWith('_version')) store.put(collection, document, undefined, document.createdTime);
  else {
    const saved = save(store, collection, document);
    if (status === 'RELEASE') publish(store, collection, saved);
  }
}

/**
 * Brings the settings of a collection up to date. What was loaded earlier and isn't there was deleted by somebody; what is
 * no longer among the examples goes, unless somebody changed it.
 */
function follow(store: Store, collection: string, settings: Setting[], earlier: Set<string>, now: Date): void {
  const stored = store.all(collection);
  const byId = new Map(stored.map((document) => [document.id, document]));
  const byCode = new Map(stored.map((document) => [codeOf(collection, document), document]));
  const isUntouched = (document: Stored | undefined) => document && !document.alteredUserId;

  for (const setting of settings) {
    const code = codeOf(collection, setting);
    const before = byId.get(setting.id) ?? (code ? byCode.get(code) : undefined);
    const isNew = !before && !earlier.has(setting.id);
    if (isNew || (isUntouched(before) && !isEqual(before?.content, plain(setting.content)))) {
      const { id } = store.put(collection, { ...setting, id: before?.id ?? setting.id });
      if (isNew && collection === 'sys_user') setPasswordHash(store, id, passwordHash(), now);
    }
  }
  const left = new Set(settings.map(({ id }) => id));
  store.remove(
    collection,
    [...earlier].filter((id) => !left.has(id) && isUntouched(byId.get(id))),
  );
}

/** As it is after it was stored. */
const plain = (value: unknown): unknown => JSON.parse(JSON.stringify(value));

let kept = '';
/** Computing one takes long, by design. */
function passwordHash(): string {
  kept ||= hash(EXAMPLE_PASSWORD);
  return kept;
}

/** The same id at every start, also for what is named by a code. */
function withId(collection: string, document: Example): Setting {
  const code = codeOf(collection, document);
  const id = createHash('sha1').update(`${collection} ${code}`).digest('hex').slice(0, 32);
  return { ...document, id: document.id || id };
}

const codeOf = (collection: string, document: Example) =>
  get(document, SETTINGS[collection] ?? '') as string | undefined;

/**
 * An area may add its own fields to a document that another one has. Within a file, documents with the same id are versions
 * that follow each other.
 */
function addTo(told: Told[], added: Example[], file: string): Told[] {
  const all = [...told];
  const places = new Map(told.map(({ document }, at) => [document.id, at]));
  for (const document of added) {
    const at = document.id ? places.get(document.id) : undefined;
    const before = at === undefined ? undefined : all[at];
    all[at ?? all.length] = before
      ? { document: addedUp(before, document, file), files: [...before.files, file] }
      : { document, files: [file] };
  }
  return all;
}

function addedUp({ document: before, files }: Told, document: Example, file: string): Example {
  const [said, saidNow] = [before.content.formData, document.content.formData];
  const differing = Object.keys(saidNow).find((field) => field in said && !isEqual(said[field], saidNow[field]));
  if (differing) throw new Error(`${file} says another "${differing}" of "${document.id}" than ${files.join(', ')}`);
  return {
    ...before,
    ...document,
    content: { ...before.content, ...document.content, formData: { ...said, ...saidNow } },
  };
}

/** Titles are written with their English; areas may note the same text, the first one counts. */
function noteTexts(told: Map<string, Told[]>): void {
  const noted = notedTexts().map((formData): Told => ({ document: { content: { formData } }, files: [] }));
  told.set(
    'langs',
    uniqBy([...(told.get('langs') ?? []), ...noted], ({ document }) => codeOf('langs', document)),
  );
}

/** Of two documents with the same code, one would never be found. */
function refuseDoubles(told: Map<string, Told[]>): void {
  for (const collection of Object.keys(SETTINGS)) {
    const seen = new Map<string, Told>();
    for (const one of told.get(collection) ?? []) {
      const code = codeOf(collection, one.document);
      const other = code && seen.get(code);
      if (other)
        throw new Error(`"${code}" stands twice in ${collection}: ${[...other.files, ...one.files].join(', ')}`);
      if (code) seen.set(code, one);
    }
  }
}

function asDocument(entry: unknown, file: string): Example {
  if (!isRecord(entry)) throw new Error(`${file}: an example must be a record`);
  if (isRecord(entry.content)) return { ...entry, content: { formData: {}, ...entry.content } };
  const { id, ...formData } = entry;
  return { ...(typeof id === 'string' && { id }), content: { formData } };
}

/** Turns the roles named by menus and permissions into the lists that roles hold. */
function grant(examples: Examples, kind: 'sys_permission' | 'sys_menu', list: 'functions' | 'menus'): void {
  const held = new Map<string, string[]>();
  const entries = (examples.get(kind) ?? []).map((document, at) => {
    const { grantedTo = [], ...fields } = document.content.formData as { grantedTo?: string[] };
    const setting = withId(kind, document);
    for (const code of grantedTo) held.set(code, [...(held.get(code) ?? []), setting.id]);
    const formData = { sort: (at + 1) * 10, ...fields };
    return { ...setting, content: { ...setting.content, formData } };
  });
  examples.set(kind, entries);
  const codes = new Set(examples.get('sys_role')?.map(({ content }) => content.formData.code));
  for (const [code, [first]] of held) {
    if (!codes.has(code)) throw new Error(`${kind} grants "${first}" to the role "${code}", which doesn't exist`);
  }
  const roles = (examples.get('sys_role') ?? []).map(({ content, ...role }) => {
    const formData = { ...content.formData, [list]: held.get(String(content.formData.code)) ?? [] };
    return { ...role, content: { ...content, formData } };
  });
  examples.set('sys_role', roles);
}
