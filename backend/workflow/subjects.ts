/**
 * The documents that processes decide on. Who writes them while a process runs, what a decision rests on and what an end
 * leaves behind follow from what the definition says of its subject.
 */
import { type Owned, ruleOf } from '@backend/server/collectionRules';
import type { Store, Stored, Who } from '@backend/server/contract';
import { mayChangeCustomerOf } from '@backend/server/customerRights';
import { sameBut } from '@backend/store/sameValues';
import { publish, releasedOf, remove, restore } from '@backend/store/versions';
import { get, isEmpty, omit, uniqBy } from 'lodash-es';
import type { FormValues } from '@/core/documents/types';
import type { ContextFacts } from '@/workflow/context';
import type { Pages, Part, ProcessDefinition, ProcessEnd, Subject } from './definition';
import { decidedDocuments, definitions, documentsOf, findDefinition } from './definitions';
import { EngineFailure } from './failure';
import { changedFields, isLink, writes } from './pageFields';
import { type Acting, nameRunning } from './people';
import { runningRecords } from './records';
import { said } from './said';
import { hasSentOn, pagesAt, worksOn } from './sight';

type Sees = Pick<Acting, 'store' | 'user'>;

/** The running process that decides on a document, with what its definition says of that. */
export function decidedIn(store: Store, collection: string, id: string): { process: Stored; as: Subject } | undefined {
  const isNamed = decidedDocuments().some((one) => one.collection === collection);
  if (!id || !isNamed) return undefined;
  for (const process of runningRecords(store)) {
    const { flowDefId, formData } = process.content;
    const definition = findDefinition(String(flowDefId));
    const as =
      definition && documentsOf(definition).find((one) => one.collection === collection && formData[one.key] === id);
    if (as) return { process, as };
  }
  return undefined;
}

interface Main {
  main: string;
  found: Owned;
  /** Where the document is a part with pages of its own. */
  part?: Part;
}

/** The running process that decides on a document, or on that to which it belongs. */
export const processOn = (store: Store, collection: string, document: Owned): Stored | undefined =>
  mainsOf(store, collection, document)
    .map(({ main, found }) => decidedIn(store, main, found.id ?? '')?.process)
    .find(Boolean);

export const isInProcess = (store: Store, collection: string, document: Owned): boolean =>
  Boolean(processOn(store, collection, document));

export const fieldOf = (part: string | Part): string => (typeof part === 'string' ? part : part.field);

/** The documents that processes decide on: this one, or those to which it belongs. */
export function mainsOf(store: Store, collection: string, document: Owned): Main[] {
  const decided = decidedDocuments();
  if (decided.some((one) => one.collection === collection)) return [{ main: collection, found: document }];
  return decided.flatMap(({ collection: main, parts = {} }) => {
    const part = parts[collection];
    // Leasing and factoring keep their projects apart, and the same collection holds what belongs to both.
    const found = part && store.find(main, String(get(document.content.formData, fieldOf(part)) ?? ''));
    return found ? { main, found, part: typeof part === 'string' ? undefined : part } : [];
  });
}

/**
 * Whether somebody writes, now, what a process decides on: whoever holds a step that fills it in. Outside of processes it is
 * for whom the collection's rule names, or else for whoever stored it or may change its customer. What was approved changes
 * by another process only.
 */
export function mayFillIn(sees: Sees, collection: string, document: Owned, whoElse: Who | undefined): boolean {
  const now = mainsOf(sees.store, collection, document);
  const before = sees.store.find(collection, document.id ?? '');
  // What is taken out of one document, and put into another, changes both.
  const left = (before ? mainsOf(sees.store, collection, before) : []).filter(
    ({ found }) => !now.some((one) => one.found.id === found.id),
  );
  const mains = [...now, ...left];
  // A part of nothing that is there is closed to those who only have it by a step.
  if (!mains.length) return Boolean(whoElse) || isEmpty(document.content.formData);
  return mains.every((one) => mayFillInOf(sees, collection, one, whoElse, document));
}

function mayFillInOf(
  sees: Sees,
  collection: string,
  { main, found, part }: Main,
  whoElse: Who | undefined,
  document: Owned,
): boolean {
  const { store, user } = sees;
  const { id = '', status, createdUserId, content } = found;
  const running = decidedIn(store, main, id);
  if (running) {
    const { process, as } = running;
    const own = as.parts?.[collection];
    if (worksOn(sees, process.id, typeof own === 'object' ? own.pages : as.pages)) return true;
    const before = main === collection && as.follows && store.find(main, id);
    return Boolean(
      before && sameBut(as.follows ?? [], content.formData, before.content.formData) && hasSentOn(sees, process.id),
    );
  }
  if (part?.isKeptUp) {
    return part.isKeptUp === true || part.isKeptUp(document, store.find(collection, document.id ?? ''), store);
  }
  if (status === 'RELEASE') return false;
  const begunOn = whoElse || isEmpty(content.formData) ? undefined : pagesOfPaper(main);
  if (begunOn) return runningRecords(store).some((process) => worksOn(sees, process.id, begunOn));
  if (whoElse || createdUserId === user.id) return true;
  return mayChangeCustomerOf(content.formData, user, store);
}

/**
 * The fields that somebody changes without having them on a page. `before` is missing for a new document, which also brings
 * what it belongs to.
 */
export function changedUnseen(sees: Sees, collection: string, document: Owned, before: Owned | undefined): string[] {
  const { store } = sees;
  const writing = writingPages(store, collection, document);
  const isSettled = Boolean(before && writing.length);
  const changed = changedFields(document, before?.content.formData).filter((name) => isSettled || !isLink(name));
  const unseenOn = (written: readonly Pages[string][]) => {
    const shows = written.map((one) => writes(store, one, document, before));
    return shows.length ? changed.filter((name) => !shows.some((isShown) => isShown(name))) : [];
  };
  if (!writing.length) return unseenOn(pagesOfDraft(store, collection, document));
  return writing.flatMap(({ process, pages }) =>
    unseenOn(pagesAt(sees, process.id).flatMap((page) => pages[page] ?? [])),
  );
}

/**
 * Pages make a document before its process knows it, and somebody could make one with all its parts before any process
 * begins. What else is in there would come along: until then it is held to the pages of the processes that take such drafts.
 */
function pagesOfDraft(store: Store, collection: string, document: Owned): Pages[string][] {
  const { filledIn, besides = [] } = ruleOf(collection) ?? {};
  const pages = mainsOf(store, collection, document).flatMap(({ main, found, part }) => {
    if (found.status !== 'NEW') return [];
    return (main === collection ? takingDrafts(main) : [part]).flatMap((one) => Object.values(one?.pages ?? {}));
  });
  const shown = pages.length ? pages : Object.values(filledIn?.pages ?? {});
  return shown.length ? [...shown, ...besides] : [];
}

/** Where the server names the document, nobody brings one. */
const takingDrafts = (collection: string): Subject[] =>
  [...definitions.values()].flatMap((definition) =>
    documentsOf(definition).filter((one) => one.collection === collection && definition.keeps?.[one.key] !== null),
  );

/** The processes that a document is in, with the pages that write it there. */
function writingPages(store: Store, collection: string, document: Owned): { process: Stored; pages: Pages }[] {
  const { filledIn } = ruleOf(collection) ?? {};
  const filling = filledIn?.at(document, store).map((process) => ({ process, pages: filledIn.pages })) ?? [];
  // Several definitions may name the same document as what a part belongs to: one of them is running.
  const mains = uniqBy(mainsOf(store, collection, document), ({ found }) => found.id);
  const deciding = mains.flatMap(({ main, found }) => {
    const { process, as } = decidedIn(store, main, found.id ?? '') ?? {};
    const part = main === collection ? as : as?.parts?.[collection];
    return process && typeof part === 'object' ? [{ process, pages: part.pages }] : [];
  });
  return [...filling, ...deciding];
}

/** Papers are written at a step for them: such a step finds what is there by its project, and takes that for its own. */
const pagesOfPaper = (collection: string): readonly string[] | undefined => {
  const papers = [...definitions.values()]
    .flatMap(({ papers = [] }) => papers)
    .filter((one) => one.collection === collection);
  return papers.length ? papers.flatMap(({ pages }) => Object.keys(pages)) : undefined;
};

/** Whether somebody may name a document as what a process decides on. */
export function mayBring({ store, user }: Sees, { collection, isChosen }: Subject, id: unknown): boolean {
  const document = store.find(collection, String(id));
  if (!document || decidedIn(store, collection, document.id)) return false;
  if (isChosen) return !user.isPartner;
  const isOwn = document.createdUserId === user.id;
  // Whoever looks after the customer by now goes on with what a colleague has begun.
  const isTaken = () => !user.isPartner && mayChangeCustomerOf(document.content.formData, user, store);
  return document.status === 'NEW' && (isOwn || isTaken());
}

/** A process begins with own drafts, not with what others decide on. */
export function withoutOthers(sees: Sees, definition: ProcessDefinition, context: ContextFacts): FormValues {
  const named = documentsOf(definition).filter(({ key }) => context[key]);
  const refused = named.filter((one) => !mayBring(sees, one, context[one.key]));
  const runningOn = ({ collection, key }: Subject) => decidedIn(sees.store, collection, String(context[key]));
  // Two colleagues may hand in the same draft: the second would begin a case about nothing.
  const chosen = refused.find((one) => one.isChosen || (!definition.onStart && runningOn(one)));
  if (chosen) {
    const { process } = runningOn(chosen) ?? {};
    if (!process) throw new EngineFailure(['没有找到所选单据', 'The chosen document was not found']);
    const [name, enName] = nameRunning(sees.store, process);
    throw new EngineFailure([`所选单据正在其他流程中：${name}`, `This document is in another process: ${enName}`]);
  }
  return omit(context, [...refused.map(({ key }) => key), ...Object.keys(definition.keeps ?? {})]);
}

/** What a decision rests on, to tell whether it still holds. */
export const restsOn =
  (definition: ProcessDefinition) =>
  (store: Store, context: ContextFacts): string =>
    JSON.stringify([
      said(definition.restsOn?.(store, context)),
      ...documentsOf(definition).map(({ key, collection, immaterial, parts = {} }) => {
        const id = String(context[key] ?? '');
        const main = said(store.find(collection, id)?.content.formData, immaterial);
        return [main, ...Object.entries(parts).map(([name, part]) => (id ? saidInParts(store, name, part, id) : []))];
      }),
    ]);

function saidInParts(store: Store, collection: string, part: string | Part, id: string): string[] {
  const own = store.all(collection).filter(({ content }) => get(content.formData, fieldOf(part)) === id);
  const immaterial = typeof part === 'string' ? [] : part.immaterial;
  return own.map(({ content }) => JSON.stringify(said(content.formData, immaterial))).sort();
}

/** A good end releases what was decided on. After any other, what had been released is again as it was. */
export function settle(definition: ProcessDefinition, end: ProcessEnd): void {
  const { outcome, context, record, store } = end;
  definition.onEnd?.(end);
  for (const { key, collection, parts = {} } of documentsOf(definition)) {
    const id = String(context[key] ?? '');
    const wasReleased = Boolean(store.find(releasedOf(collection), id));
    const all = [
      [collection, (document: Stored) => document.id === id],
      ...Object.entries(parts).map(
        ([name, part]) => [name, ({ content }: Stored) => get(content.formData, fieldOf(part)) === id] as const,
      ),
    ] as const;
    for (const [name, belongs] of id ? all : []) {
      if (outcome === 'approved') releaseAll(store, name, belongs, record.createdUserId);
      else if (wasReleased) restoreAll(store, name, belongs);
    }
  }
}

type Belongs = (document: Stored) => boolean;

function releaseAll(store: Store, collection: string, belongs: Belongs, by?: string): void {
  const working = store.all(collection).filter(belongs);
  for (const document of working.filter(({ status }) => status !== 'RELEASE')) {
    const released = publish(store, collection, document, by);
    ruleOf(collection)?.onRelease?.(store, released, by ?? '');
  }
  const left = new Set(working.map(({ id }) => id));
  const gone = store.all(releasedOf(collection)).filter((one) => belongs(one) && !left.has(one.id));
  store.releases.remove(
    releasedOf(collection),
    gone.map(({ id }) => id),
  );
}

function restoreAll(store: Store, collection: string, belongs: Belongs): void {
  const released = store.all(releasedOf(collection)).filter(belongs);
  for (const document of released) {
    if (store.find(collection, document.id)?.status !== 'RELEASE') restore(store, collection, document);
  }
  const kept = new Set(released.map(({ id }) => id));
  const added = store.all(collection).filter((one) => belongs(one) && !kept.has(one.id));
  remove(
    store,
    collection,
    added.map(({ id }) => id),
  );
}
