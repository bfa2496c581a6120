/**
 * The life of a business document. The working copy stands in the collection itself; a release copies it to the
 * collection's name with "_res" and, once per version, to the name with "_his". Earlier states of the working copy are
 * kept too, because the steps of a process show documents as they stood then.
 */
import { forbidden, inSpace, spaceOf, unprocessable } from '@backend/server/calls';
import type { FieldsIn, Store, Stored, StoredIn, WrittenIn } from '@backend/server/contract';
import { get, set } from 'lodash-es';
import type { SubObject } from '@/core/documents/types';
import { newId } from './store';

/** Declared, not assigned: areas ask for it while they load, and some of them load before this module has run. */
export function releasedOf<C extends string>(collection: C): `${C}_res` {
  return `${collection}_res`;
}
export const historyOf = (collection: string) => `${collection}_his`;
const pastOf = (collection: string) => `_past:${collection}`;

/** Stores a new document, or a new state of one whose `id` is given. */
export function save<C extends string>(store: Store, collection: C, document: WrittenIn<C>, by?: string): Stored {
  // Released and historic copies carry their version already.
  if (/_(res|his)$/.test(collection)) return store.put(collection, document, by);
  return store.together(() => {
    const before = findGiven(store, collection, document);
    const id = before?.id ?? (document.id || document.uniqueId || newId());
    if (before) keepPast(store, collection, before);
    const last = before ?? document;
    const isReopened = last.status === 'RELEASE';
    // Records that come from outside may name their version in a text.
    let version = Number(last.version ?? 1) + (isReopened ? 1 : 0);
    // What comes back under its id after a deletion goes on behind its history.
    while (!before && store.releases.find(historyOf(collection), `${id}_${version}`)) version += 1;
    const state: Partial<Stored> = {
      version,
      commitId: `${id}_${version}`,
      status: isReopened ? 'MODIFIED' : (last.status ?? 'NEW'),
    };
    return store.put(collection, { ...before, ...document, id, ...state }, by);
  });
}

export function remove(store: Store, collection: string, ids: readonly string[]): number {
  return store.together(() => {
    for (const id of ids) {
      const before = store.find(collection, id);
      if (before) keepPast(store, collection, before);
    }
    return store.remove(collection, ids);
  });
}

/** Removes a document together with its released copy. Its history stays. */
export function erase(store: Store, collection: string, id: string): void {
  remove(store, collection, [id]);
  store.releases.remove(releasedOf(collection), [id]);
}

interface ReleaseOrder {
  collection: string;
  id?: string;
  /** The state to release; without it the working copy is released as it stands. */
  content?: Stored['content'];
  schemaUniqueCode?: string;
  subObjs?: readonly SubObject[];
  by?: string;
}

/** Releases a document together with the sub-documents that hang on it, or nothing of it at all. */
export function release(store: Store, order: ReleaseOrder): Stored {
  const { collection, id, content, schemaUniqueCode, subObjs = [], by } = order;
  return store.together(() => {
    const before = id ? need(store.find(collection, id)) : undefined;
    const document = content
      ? save(store, collection, { ...before, content, ...(schemaUniqueCode && { schemaUniqueCode }) }, by)
      : need(before);
    const released = publish(store, collection, document, by);
    releaseSubDocuments(store, collection, released, subObjs, by);
    return released;
  });
}

/**
 * Releases what `subObjs` names (the main document under its own schema code) and adds an entry to the collection's
 * version table, which lists the commits of all documents that make up the version.
 */
export function releaseWithVersionTable(store: Store, order: ReleaseOrder & { id: string }): Stored {
  const { collection, id, schemaUniqueCode = '', subObjs = [], by } = order;
  return store.together(() => {
    const main = need(store.find(collection, id));
    const isMain = (entry: SubObject) => entry.subSchemaCode === schemaUniqueCode && !entry.relatedFieldName;
    const isMainReleased = !subObjs.length || subObjs.some(isMain);
    // What is still being changed in the main document belongs to no version yet.
    const standing = store.releases.all(releasedOf(collection)).find((one) => one.id === main.id) ?? main;
    const released = isMainReleased ? publish(store, collection, main, by) : standing;
    const commits: Record<string, { commitId?: string }[]> = isMainReleased
      ? { [schemaUniqueCode]: [{ commitId: released.commitId }] }
      : {};
    for (const entry of subObjs.filter((one) => !isMain(one))) {
      const children = releaseSubDocuments(store, collection, released, [entry], by);
      commits[entry.subSchemaCode] = children.map(({ commitId }) => ({ commitId }));
    }

    const table = `${collection}_version`;
    const latest = store.releases.all(table).findLast((entry) => entry.content.formData.uniqueId === main.uniqueId);
    const version = (latest?.version ?? 0) + 1;
    const sub = { ...(latest?.content.formData.sub as typeof commits | undefined), ...commits };
    const formData = { uniqueId: main.uniqueId, sub };
    return store.releases.put(table, { version, commitId: released.commitId, content: { formData } }, by);
  });
}

/**
 * Opens a released document, and its sub-documents, for changes. One that is open already stays as it is: opening it
 * twice must not cost anybody the changes made in between.
 */
export function newVersion(
  store: Store,
  collection: string,
  id: string,
  subObjs: readonly SubObject[] = [],
  by?: string,
): Stored {
  return store.together(() => {
    const released = need(store.find(releasedOf(collection), id));
    const working = store.find(collection, id);
    const opened = working && working.status !== 'RELEASE' ? working : save(store, collection, released, by);
    for (const { subSchemaCode, relatedFieldName = '', subObject } of subObjs) {
      const children = collectionOf(store, collection, subSchemaCode);
      for (const child of related(store, releasedOf(children), relatedFieldName, released)) {
        if (store.find(children, child.id)) newVersion(store, children, child.id, subObject, by);
      }
    }
    return opened;
  });
}

/** The released states of a document, oldest first. */
export const versionsOf = (store: Store, collection: string, id: string): Stored[] =>
  store
    .all(historyOf(collection))
    .filter(({ uniqueId }) => uniqueId === id)
    .sort((one, other) => (one.version ?? 0) - (other.version ?? 0));

/** A commit that isn't released yet is the working copy. */
export const findCommit = (store: Store, collection: string, commitId: string): Stored | undefined =>
  store.find(historyOf(collection), commitId) ??
  store.all(collection).find((document) => document.commitId === commitId);

/** The working copies as they stood at a time, deleted ones included. */
export function statesAt(store: Store, collection: string, time: string): Stored[] {
  const past = store.all(pastOf(collection)).filter(({ alteredTime = '' }) => alteredTime > time);
  const states = [...past.map(({ content }) => content.formData.state as Stored), ...store.all(collection)];
  return states.filter(({ alteredTime = '' }) => alteredTime <= time);
}

/** Who has made a document as it is now, and when, as far as `isSo` tells. */
export function originOf(store: Store, collection: string, now: Stored, isSo: (state: Stored) => boolean) {
  const past = store.all(pastOf(collection)).map(({ content }) => content.formData.state as Stored);
  const own = [...past.filter(({ id }) => id === now.id), now];
  const at = own.findLastIndex((state) => !isSo(state)) + 1;
  const { alteredUserId: by, alteredTime: time } = own[at] ?? now;
  return at ? { by, time } : { by: now.createdUserId, time: now.createdTime };
}

/** The collection beside `main` that holds the documents of a schema. */
function collectionOf(store: Store, main: string, schemaCode: string): string {
  const name = findTemplate(store, schemaCode)?.content.collectionName;
  if (typeof name === 'string' && name.startsWith('_')) throw forbidden();
  if (typeof name === 'string' && name) return inSpace(spaceOf(main), name);
  throw unprocessable(`没有编码为“${schemaCode}”的模板 / There is no template with the code "${schemaCode}"`);
}

export const findTemplate = (store: Store, code: string): Stored | undefined =>
  store.all('sys_template').find(({ uniqueCode }) => uniqueCode === code);

/** The document with other values in some of its fields, not saved yet. */
export const withFields = <T extends Stored>(document: T, fields: Partial<T['content']['formData']>): T => ({
  ...document,
  content: { ...document.content, formData: { ...document.content.formData, ...fields } },
});

/** Puts an earlier state of a document back. */
export function restore(store: Store, collection: string, state: Stored): void {
  const current = store.find(collection, state.id);
  if (current) keepPast(store, collection, current);
  store.put(collection, state);
}

/** Changes fields of a released document in all copies of its version; no new one comes of it. */
export function changeInPlace<C extends string>(
  store: Store,
  collection: C,
  id: string,
  change: FieldsIn<C> | ((copy: StoredIn<C>) => FieldsIn<C>),
  by?: string,
): void {
  const changed = (copy: Stored) =>
    withFields(copy, typeof change === 'function' ? change(copy as StoredIn<C>) : change);
  const working = need(store.find(collection, id));
  const released = store.find(releasedOf(collection), id);
  if (!released) throw unprocessable('单据尚未发布 / The document has not been released');
  const kept = need(store.find(historyOf(collection), String(released.commitId)));
  keepPast(store, collection, working);
  store.put(collection, changed(working), by);
  store.releases.put(releasedOf(collection), changed(released), by);
  store.releases.put(historyOf(collection), changed(kept), by);
}

/** Releases a document just as it was saved. */
export function publish(store: Store, collection: string, document: Stored, by?: string): Stored {
  if (document.status === 'RELEASE') return document;
  const released = store.put(collection, { ...document, status: 'RELEASE' }, by);
  // What was saved just now has not stood for any time.
  if (document.alteredTime !== released.alteredTime) keepPast(store, collection, document);
  store.releases.put(releasedOf(collection), released, by);
  store.releases.put(historyOf(collection), { ...released, id: released.commitId }, by);
  return released;
}

function releaseSubDocuments(
  store: Store,
  mainCollection: string,
  main: Stored,
  links: readonly SubObject[],
  by?: string,
): Stored[] {
  return links.flatMap(({ subSchemaCode, relatedFieldName = '', relatedCommitFieldName, subObject = [] }) => {
    const collection = collectionOf(store, mainCollection, subSchemaCode);
    const working = related(store, collection, relatedFieldName, main);
    const left = new Set(working.map(({ id }) => id));
    const gone = related(store, releasedOf(collection), relatedFieldName, main).filter(({ id }) => !left.has(id));
    store.releases.remove(
      releasedOf(collection),
      gone.map(({ id }) => id),
    );
    return working.map((child) => {
      const linked = relatedCommitFieldName
        ? save(store, collection, set(structuredClone(child), relatedCommitFieldName, main.commitId), by)
        : child;
      const released = publish(store, collection, linked, by);
      releaseSubDocuments(store, collection, released, subObject, by);
      return released;
    });
  });
}

function related(store: Store, collection: string, field: string, main: Stored): Stored[] {
  if (!field) throw unprocessable('子单据没有关联字段 / A sub-document has no field that names its main document');
  return store.all(collection).filter((document) => [main.uniqueId, main.id].includes(get(document, field)));
}

/** An earlier state stands until the time at which it was put away. */
function keepPast(store: Store, collection: string, state: Stored): void {
  store.put(pastOf(collection), { content: { formData: { state } } });
}

function findGiven(store: Store, collection: string, { id, uniqueId }: Partial<Stored>): Stored | undefined {
  const given = id || uniqueId;
  return given ? store.find(collection, given) : undefined;
}

/** For what a user has named: somebody else may have deleted it. */
export function need<D>(document: D | undefined): D {
  if (document) return document;
  throw unprocessable('单据不存在，可能已被删除 / The document does not exist, it may have been deleted');
}
