/** The store as the signed-in user may use it, by the rules of the collections. */
import { joinable, runPipeline } from '@backend/store/pipelines';
import { releasedOf } from '@backend/store/versions';
import { isDecidedOn } from '@backend/workflow/definitions';
import { type Acting, waitsWith } from '@backend/workflow/people';
import { changedUnseen, decidedIn, isInProcess, mayFillIn, processOn } from '@backend/workflow/subjects';
import { omit, once } from 'lodash-es';
import { forbidden, ofOtherRoles, unprocessable } from './calls';
import {
  type CollectionRule,
  isAmong,
  isCopy,
  isIdOfAnother,
  mayChangeCopy,
  mayRemove,
  mayWrite,
  mayWriteByHand,
  type Owned,
  originalOf,
  ruleOf,
} from './collectionRules';
import type { Call, Store, Stored } from './contract';
import { customersIn, customersOfPartner, isLinked } from './customers';
import { demandRoom } from './partnerDrafts';
import { demandShape, withoutEmptyTexts } from './shapes';
import { inBoth } from './texts';

const IN_PROCESS = '此单据只能由审批流程的当前岗位修改 / Only whoever has the step of its process can change this';

/** By which screens save whatever their forms hold. Other services say themselves what they write. */
const DOCUMENT_SERVICE = /\/(documents?(\/(import|upsert|updateFields|release|release\/version))?|sql\/commonUpdate)$/;

/** Who changes a document that processes decide on. Of several processes about the same thing only one does. */
function whose({ store, user }: Pick<Acting, 'store' | 'user'>, collection: string, document: Owned) {
  // Partners get the general refusal, which names neither the process nor the people it waits
  // with. So does everybody when no process with a name is found.
  if (!isDecidedOn(collection)) return undefined;
  const process = user.isPartner ? undefined : processOn(store, collection, document);
  if (typeof process?.content.flowName !== 'string') return IN_PROCESS;
  const [name, english] = inBoth(process.content.flowName);
  const who = waitsWith(store, process.id);
  return `此单据正在“${name}”中，只能由其当前岗位（${who}）修改 / “${english}” decides on this: only whoever has its step can change it (${who})`;
}

/**
 * Wraps the store for one call. Reads go through `seen`, writes through the demands below, and
 * both take their rules from `ruleOf`. The wrapper has state: the first states of what it wrote,
 * and the customers as last looked up. One that served several calls would judge the later ones by
 * old states.
 */
export function visibleTo(call: Pick<Call, 'user' | 'method' | 'path'>, store: Store): Store {
  const { user } = call;
  const isByHand = DOCUMENT_SERVICE.test(call.path);
  const own = once(() => customersOfPartner(store, user.id));
  // Replaced whenever a checked put or remove is about to write, because a write may change whom
  // documents belong to.
  let customersOf = customersIn(store);
  /** What a call writes first doesn't open, or close, what it writes next. */
  const asItStood = beforeWrites(store);
  // Stands in for a missing `takes` where processes decide: `mayFillIn` then says whether the user
  // may write. A collection with its own `takes` is judged by that alone.
  const takesDecided = (collection: string): CollectionRule['takes'] =>
    isDecidedOn(collection) && !ruleOf(collection)?.takes
      ? (document) => mayFillIn({ store: asItStood, user }, collection, document, ruleOf(collection)?.write)
      : undefined;
  /** An approval alone brings into force what processes decide on; between them, some of it is kept up by hand. */
  const mayRelease = (collection: string, document: Owned): boolean => {
    // Without `takes`, nobody releases a decided document through `put`. With it,
    // `isReleasedByHand` opens every release; otherwise the document must have been released
    // before and must not have been in a process when the call began.
    const { takes, isReleasedByHand } = ruleOf(collection) ?? {};
    if (!isDecidedOn(collection) || (takes && isReleasedByHand)) return true;
    const wasReleased = store.find(releasedOf(collection), document.id ?? '');
    return Boolean(takes && wasReleased) && !isInProcess(asItStood, collection, document);
  };

  /** Whether a document belongs to the signed-in partner's customer: among others, or to nobody else. */
  const isPartners = (collection: string, document: Owned, which: 'some' | 'every'): boolean => {
    // A rule's own `isOf` settles the matter before customers are looked at. For a document with
    // customers A and B and a partner who has only A, "some" holds and "every" doesn't: the
    // partner sees it but can't change it. Without any customer it belongs to whoever created it.
    const { isOf } = ruleOf(collection) ?? {};
    if (isOf) return isOf(document, user, store);
    if (!isLinked(collection)) return false;
    const customers = customersOf(collection, document);
    return customers.length ? customers[which]((id) => own().includes(id)) : document.createdUserId === user.id;
  };

  /** The document as the user sees it, or nothing. */
  const seen = (collection: string, document: Stored): Stored | undefined => {
    // The order counts. An owner's collection is settled first, for staff as well, and no other
    // rule is asked. Hidden documents go next, for everybody. Only then do staff and partners
    // part: staff lose the personal fields, except on the record under their own id, and partners
    // need an open document or one of their customers'.
    const { owner, read, isHidden, isShownToAll, toPartners, personal } = ruleOf(collection) ?? {};
    if (owner) return document.content.formData[owner] === user.id ? document : undefined;
    if (isHidden?.(document, user, store)) return undefined;
    if (!user.isPartner) return personal && document.id !== user.id ? without(personal, document) : document;
    const isOpen = read === 'everybody' || isShownToAll?.(document);
    if (!isOpen && !isPartners(collection, document, 'some')) return undefined;
    return toPartners ? toPartners(document, user) : document;
  };
  const demandRead = (collection: string) => {
    // Partners aren't stopped here, since `seen` decides for them document by document. Others are
    // refused the whole collection; without a `read` rule it is for the staff.
    if (!user.isPartner && !isAmong(user, ruleOf(collection)?.read ?? 'staff')) throw forbidden();
  };
  /** Whether the user sees the documents just as they are. */
  const seesWhole = (collection: string): boolean => {
    // Must name every rule by which `seen` hides or trims something for people who aren't
    // partners. A new one that is missing here would have no effect on lists, because `all` then
    // skips `seen`.
    const { owner, isHidden, personal } = ruleOf(collection) ?? {};
    return !user.isPartner && !owner && !isHidden && !personal;
  };
  const all = (collection: string): readonly Stored[] => {
    if (isServers(collection)) return store.all(collection);
    demandRead(collection);
    // The same list as long as nothing changes: what was found out about it counts here, too.
    if (!isPast(collection) && seesWhole(collection)) return store.all(collection);
    if (!isPast(collection)) return store.all(collection).flatMap((document) => seen(collection, document) ?? []);
    // An earlier state is judged as the document it was. The entry is rebuilt with that state
    // alone, so nothing else in its form data gets out, and trimmed fields stay trimmed.
    return store.all(collection).flatMap((past) => {
      const state = seen(collection, past.content.formData.state as Stored);
      return state ? { ...past, content: { formData: { state } } } : [];
    });
  };

  const demandWrite = (collection: string) => {
    if (!mayWrite(call, collection)) throw ofOtherRoles();
  };
  /** Refuses what isn't the user's own, where that matters. */
  const demandOwn = (collection: string, document: Owned | undefined) => {
    if (!document) return;
    // The default applies only where the rule has no `takes`. This check holds for staff, too,
    // while the one on customers is for partners.
    const { owner, keepsOthers, takes = takesDecided(collection), refusal } = ruleOf(collection) ?? {};
    // With `keepsOthers`, a partner must also have created the document: sharing its customer
    // isn't enough.
    const isOwn = owner
      ? document.content.formData[owner] === user.id
      : !user.isPartner ||
        (isPartners(collection, document, 'every') && (!keepsOthers || document.createdUserId === user.id));
    if (!isOwn) throw forbidden();
    // Asks the store as it stood, so that a call which writes several documents isn't refused the
    // second because of the first.
    if (takes && !takes(document, user, asItStood))
      throw forbidden(refusal ?? whose({ store: asItStood, user }, collection, document));
  };
  /** A step writes what its page shows, not what else could be sent. */
  const demandShown = (collection: string, document: Owned, before: Stored | undefined) => {
    const unseen = changedUnseen({ store: asItStood, user }, collection, document, before);
    if (!unseen.length) return;
    const names = [...new Set(unseen)].join(', ');
    throw forbidden(`当前岗位的页面没有这些字段：${names} / The page of this step doesn’t have these fields: ${names}`);
  };
  const demandRemovable = (collection: string, document: Stored | undefined) => {
    demandOwn(collection, document);
    if (document && ruleOf(collection)?.isKept?.(document, user, asItStood)) {
      throw unprocessable('此记录不允许删除 / This record cannot be deleted');
    }
    // Its process would end without giving back what was taken for it.
    if (document && decidedIn(asItStood, collection, document.id)) {
      throw unprocessable('此单据正在流程中，不能删除 / A process is about this: it cannot be deleted');
    }
  };
  const withOwner = (collection: string, document: Owned): Owned => {
    // Whatever owner was sent is overwritten with the signed-in user. `put` checks the stored
    // document before this, as afterwards each document would look like the user's own.
    const owner = ruleOf(collection)?.owner;
    if (!owner) return document;
    const { content } = document;
    return { ...document, content: { ...content, formData: { ...content.formData, [owner]: user.id } } };
  };

  const find = (collection: string, id: string): Stored | undefined => {
    const found = store.find(collection, id);
    if (!found || isServers(collection)) return found;
    demandRead(collection);
    return seen(collection, found);
  };

  return {
    all: all as Store['all'],
    find: find as Store['find'],
    // Checks first what is stored, then what would be stored, and writes only when nothing
    // objects. Collections of the server and past states skip all of it, so their callers must
    // check for themselves.
    put(collection, document, by, at) {
      if (isServers(collection) || isPast(collection)) return store.put(collection, document, by, at);
      demandWrite(collection);
      // A document can be found by either identity, so both are looked up; otherwise one could
      // reach another's document through `uniqueId`.
      for (const id of [document.id, document.uniqueId]) {
        const there = id && store.find(collection, id);
        if (!there) continue;
        demandOwn(collection, there);
        // Under the identity of another document, it would be taken for that one.
        if (document.id && there.id !== document.id) throw forbidden();
      }
      const whole = withOwner(collection, document);
      const written = isByHand ? withoutEmptyTexts(store, collection, whole) : whole;
      const isNew = written.id && !store.find(collection, written.id);
      if (isNew && isIdOfAnother(store, collection, written.id ?? '')) throw forbidden();
      const before = written.id ? store.find(collection, written.id) : undefined;
      // Rules read it, too.
      if (user.isPartner) demandRoom(store, user, collection, written, !before);
      if (isByHand) demandShape(store, collection, written, before);
      if (written.status === 'RELEASE' && !mayRelease(collection, written)) throw forbidden(IN_PROCESS);
      // The new state must be the user's own as well: a partner can't move a document to a
      // customer of somebody else. `by` counts as creator only where the document doesn't name
      // one.
      demandOwn(collection, { createdUserId: by, ...written });
      if (!mayChangeCopy(collection, written, before)) throw forbidden();
      if (isByHand && !mayWriteByHand(collection, written, before)) throw forbidden();
      if (isByHand) demandShown(collection, written, before);
      const objection = ruleOf(collection)?.objection?.(written, store);
      if (objection) throw unprocessable(objection);
      customersOf = customersIn(store);
      // Must come before the write, since it records what the store holds at that moment.
      asItStood.keep(collection, written.id);
      const follow = isCopy(collection) ? undefined : ruleOf(collection)?.onChange;
      if (!follow) return store.put(collection, written, by, at);
      return store.together(() => {
        const now = store.put(collection, written, by, at);
        follow({ store, before, now, by });
        // Read again because `follow` may have changed the document; if it removed it, the state
        // just written is returned.
        return store.find(collection, now.id) ?? now;
      });
    },
    remove(collection, ids) {
      if (isServers(collection)) return store.remove(collection, ids);
      if (!mayRemove(call, collection)) throw forbidden();
      const gone = ids.flatMap((id) => store.find(collection, id) ?? []);
      // All are checked before the first is removed, so one refusal leaves every document in
      // place. Ids that find nothing were dropped above.
      for (const document of gone) demandRemovable(collection, document);
      customersOf = customersIn(store);
      for (const id of ids) asItStood.keep(collection, id);
      const follow = isCopy(collection) ? undefined : ruleOf(collection)?.onChange;
      return store.together(() => {
        const removed = store.remove(collection, ids);
        for (const before of gone) follow?.({ store, before, by: user.id });
        return removed;
      });
    },
    // The pipeline and what it joins both read through `all`, so an aggregate sees no more than a
    // list would.
    aggregate: (collection, stages) => runPipeline(all(collection), stages, joinable(collection, all)),
    together: (writes) => store.together(writes),
    nextNumber: (...how) => store.nextNumber(...how),
    releases: {
      all: (collection) => store.releases.all(collection),
      find: (collection, id) => store.releases.find(collection, id),
      put(collection, document, by) {
        demandWrite(originalOf(collection));
        // Judged by the release that is there already; a first release has none, and only the
        // right to write counts.
        if (document.id) demandOwn(collection, store.releases.find(collection, document.id));
        return store.releases.put(collection, document, by);
      },
      remove(collection, ids) {
        demandWrite(originalOf(collection));
        for (const id of ids) demandRemovable(collection, store.releases.find(collection, id));
        return store.releases.remove(collection, ids);
      },
    },
  };
}

const without = (fields: readonly string[], document: Stored): Stored => {
  const { content } = document;
  return { ...document, content: { ...content, formData: omit(content.formData, fields) } };
};

/** The store as it was before the documents that were kept in it changed. It is there to be read. */
function beforeWrites(store: Store): Store & { keep(collection: string, id: string | undefined): void } {
  // By collection and id. An undefined entry means that the document didn't exist yet, which
  // differs from having no entry.
  const kept = new Map<string, Map<string, Stored | undefined>>();
  const find = (collection: string, id: string): Stored | undefined => {
    const found = store.find(collection, id);
    const before = kept.get(collection);
    if (!before?.size) return found;
    // The id of the found document comes first, because the caller may have looked it up by its
    // other identity. Once it is removed, only the given id is left to go by.
    const key = found?.id ?? id;
    return before.has(key) ? before.get(key) : found;
  };
  const all = (collection: string): readonly Stored[] => {
    const before = kept.get(collection);
    if (!before?.size) return store.all(collection);
    // With 1 and 2 stored, a call that changes 2 and adds 3 still reads 1 and the old 2: the kept
    // ones replace their present states, and 3, kept as undefined, drops out. Kept documents move
    // to the end of the list.
    const others = store.all(collection).filter(({ id }) => !before.has(id));
    return [...others, ...[...before.values()].flatMap((one) => one ?? [])];
  };
  return {
    find: find as Store['find'],
    all: all as Store['all'],
    // Writes go to the real store and aren't recorded here: whoever writes has to call `keep`
    // first.
    put: (...how) => store.put(...how),
    remove: (...how) => store.remove(...how),
    aggregate: (...how) => store.aggregate(...how),
    together: (writes) => store.together(writes),
    nextNumber: (...how) => store.nextNumber(...how),
    releases: store.releases,
    keep(collection, id) {
      if (!id) return;
      const before = kept.get(collection) ?? new Map<string, Stored | undefined>();
      kept.set(collection, before);
      // Only the first state counts. If a call writes a document twice, a second `keep` would
      // otherwise record the result of the first write.
      if (!before.has(id)) before.set(id, store.find(collection, id));
    },
  };
}

/** The earlier states of documents, which are seen by whoever sees the documents. */
const isPast = (collection: string) => collection.startsWith('_past:');

/** What only services reach, which check who asks. */
const isServers = (collection: string) => collection.startsWith('_') && !isPast(collection);
