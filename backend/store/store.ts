import { randomUUID } from 'node:crypto';
import type { Store, Stored, StoredIn } from '@backend/server/contract';
import dayjs from 'dayjs';
import type { Stage } from '@/core/documents/types';
import type { Journal, Write } from './journal';
import { joinable, runPipeline } from './pipelines';

/** How every time of a document is written. */
export function timeText(date: Date): string {
  const second = Math.floor(date.getTime() / 1000);
  // Many documents are written in the same second.
  if (second !== last.second) last = { second, text: dayjs(date).format('YYYY-MM-DD HH:mm:ss') };
  return last.text;
}
let last = { second: Number.NaN, text: '' };

/** Commit ids join an id and a number with "_", so ids hold none. */
export const newId = () => randomUUID().replaceAll('-', '');

type Collection = Map<string, Stored>;

/** Keeps the collections in memory, and in the journal if there is one. */
export class MemoryStore implements Store {
  readonly #collections = new Map<string, Collection>();
  /** By `uniqueId`, the ids of documents that have another one. Documents that are gone keep their place here. */
  readonly #otherIds = new Map<string, Set<string>>();
  /** The contents that documents here have: a released copy shares that of its document. */
  readonly #contents = new WeakSet<object>();
  /** The collections as they were listed last, until they change: what is found out about a list is good for as long. */
  readonly #lists = new Map<string, readonly Stored[]>();
  readonly #numbers = new Map<string, number>();
  readonly #journal: Journal | undefined;
  readonly #now: () => Date;
  /** How many writes there have been since the start. */
  writes = 0;
  /** The writes of the running group and how to take them back. */
  #group: { writes: Write[]; undo: (() => void)[] } | undefined;

  constructor({ journal, now = () => new Date() }: { journal?: Journal; now?: () => Date } = {}) {
    this.#now = now;
    this.#journal = journal;
    if (!journal) return;
    for (const write of journal.past()) this.#replay(write);
    journal.begin([...this.#state()]);
  }

  get releases(): this {
    return this;
  }

  all<C extends string>(collection: C): readonly StoredIn<C>[] {
    const list = this.#lists.get(collection) ?? Object.freeze([...(this.#collections.get(collection)?.values() ?? [])]);
    this.#lists.set(collection, list);
    return list as readonly StoredIn<C>[];
  }

  find<C extends string>(collection: C, id: string): StoredIn<C> | undefined {
    return this.#at(collection, id) as StoredIn<C> | undefined;
  }

  put(collection: string, document: Partial<Stored> & Pick<Stored, 'content'>, by?: string, at?: string): Stored {
    const given = document.id || document.uniqueId;
    const before = given ? this.#at(collection, given) : undefined;
    const id = before?.id ?? (given || newId());
    const now = timeText(this.#now());
    return this.together(() =>
      this.#set(collection, {
        createdTime: before?.createdTime ?? now,
        createdUserId: before?.createdUserId ?? by,
        ...document,
        id,
        uniqueId: document.uniqueId || before?.uniqueId || id,
        alteredTime: at ?? now,
        alteredUserId: by ?? document.alteredUserId,
        revision: newId(),
      }),
    );
  }

  remove(collection: string, ids: readonly string[]): number {
    const known = [...new Set(ids.flatMap((id) => this.#at(collection, id)?.id ?? []))];
    if (!known.length) return 0;
    return this.together(() => {
      const before = this.#collections.get(collection) as Collection;
      const after = new Map(before);
      for (const id of known) after.delete(id);
      const replace = (documents: Collection) => {
        this.#collections.set(collection, documents);
        this.#lists.delete(collection);
      };
      replace(after);
      this.#note({ remove: collection, ids: known }, () => replace(before));
      return known.length;
    });
  }

  aggregate(collection: string, stages: readonly Stage[]): Record<string, unknown>[] {
    return runPipeline(
      this.all(collection),
      stages,
      joinable(collection, (name) => this.all(name)),
    );
  }

  together<T>(writes: () => T): T {
    if (this.#group) return writes();
    const group = { writes: [] as Write[], undo: [] as (() => void)[] };
    this.#group = group;
    try {
      const result = writes();
      if (result instanceof Promise) throw new TypeError('writes that belong together cannot wait for anything');
      if (group.writes.length) this.#journal?.append(group.writes);
      return result;
    } catch (error) {
      for (const undo of group.undo.reverse()) undo();
      throw error;
    } finally {
      this.#group = undefined;
    }
  }

  nextNumber(key: string, least = 1, step = 1): number {
    return this.together(() => {
      const before = this.#numbers.get(key) ?? 0;
      const value = Math.max(before + step, least);
      this.#numbers.set(key, value);
      this.#note({ number: key, value }, () => this.#numbers.set(key, before));
      return value;
    });
  }

  close(): void {
    this.#journal?.close();
  }

  #at(collection: string, id: string): Stored | undefined {
    const documents = this.#collections.get(collection);
    const byId = documents?.get(id);
    if (byId || !documents) return byId;
    for (const otherId of this.#otherIds.get(id) ?? []) {
      const document = documents.get(otherId);
      if (document?.uniqueId === id) return document;
    }
  }

  #set(collection: string, document: Stored): Stored {
    const { content, ...envelope } = document;
    const isKept = this.#contents.has(content);
    const kept = isKept ? freeze({ ...asRead(envelope), content }) : freeze(asRead(document));
    this.#contents.add(kept.content);
    const before = this.#collections.get(collection)?.get(kept.id);
    const documents = this.#keep(collection, kept);
    this.#note({ put: collection, document: kept }, () => {
      if (before) documents.set(kept.id, before);
      else documents.delete(kept.id);
      this.#lists.delete(collection);
    });
    return kept;
  }

  #keep(collection: string, document: Stored): Collection {
    const { id, uniqueId } = document;
    if (uniqueId !== id) this.#otherIds.set(uniqueId, (this.#otherIds.get(uniqueId) ?? new Set()).add(id));
    this.#lists.delete(collection);
    const documents = this.#collections.get(collection) ?? new Map<string, Stored>();
    this.#collections.set(collection, documents.set(id, document));
    return documents;
  }

  #note(write: Write, undo: () => void): void {
    this.writes += 1;
    this.#group?.writes.push(write);
    this.#group?.undo.push(undo);
  }

  #replay(write: Write): void {
    if ('put' in write) {
      this.#keep(write.put, freeze(write.document));
    } else if ('remove' in write) {
      for (const id of write.ids) this.#collections.get(write.remove)?.delete(id);
      this.#lists.delete(write.remove);
    } else {
      this.#numbers.set(write.number, write.value);
    }
  }

  *#state(): Generator<Write> {
    for (const [put, documents] of this.#collections)
      for (const document of documents.values()) yield { put, document };
    for (const [number, value] of this.#numbers) yield { number, value };
  }
}

/** Through JSON, so that a document reads the same now and after a restart. */
const asRead = <T>(value: T): T => JSON.parse(JSON.stringify(value)) as T;

/** A document changes through `put` alone; whoever writes into one by mistake hears of it at once. */
function freeze<T>(value: T): T {
  if (typeof value === 'object' && value !== null && !Object.isFrozen(value)) {
    Object.freeze(value);
    for (const member of Object.values(value)) freeze(member);
  }
  return value;
}
