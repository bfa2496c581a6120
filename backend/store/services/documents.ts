/** The document service: reads, writes, versions and release of the documents of every collection. */
import { removeDocuments } from '@backend/files/fileRecords';
import {
  bodyOf,
  collection,
  DEEPEST,
  ids,
  isRecord,
  refuseOlder,
  unprocessable,
  value,
  writable,
} from '@backend/server/calls';
import { originalOf, ruleOf } from '@backend/server/collectionRules';
import type { Call, Routes, Stored } from '@backend/server/contract';
import { get, omit, set, toPath } from 'lodash-es';
import type { ConditionsPayload, FieldUpdate, SubObject } from '@/core/documents/types';
import { exampleStages, joinStages, searchStages, sortStages, strictStages } from '../conditions';
import {
  findCommit,
  historyOf,
  need,
  newVersion,
  release,
  releasedOf,
  releaseWithVersionTable,
  save,
  statesAt,
  versionsOf,
} from '../versions';

/**
 * One search serves three sets of documents: `byExample` and `byConditions` take a function that
 * turns the name of a collection into the name of the set to search. This one leaves the name as
 * it is, where `releasedOf` and `historyOf` put another in its place.
 */
const working = (name: string) => name;
type Copy = (collection: string) => string;

export const callers = 'everybody';

/**
 * Routes that only read take the name from `collection`, those that save or delete take it from
 * `writable`. Where a single document is sent to be created or changed, the body is the content
 * itself; in a list each member is a document with a `content` of its own.
 */
export const routes: Routes = {
  'POST /api/:service+/documents/example': (call) => byExample(call, working),
  'POST /api/:service+/releasedDocuments/example': (call) => byExample(call, releasedOf),
  'POST /api/:service+/historyDocuments/example': (call) => byExample(call, historyOf),
  'POST /api/:service+/documents/conditions': (call) => byConditions(call, working),
  'POST /api/:service+/releasedDocuments/conditions': (call) => byConditions(call, releasedOf),
  'POST /api/:service+/historyDocuments/conditions': (call) => byConditions(call, historyOf),
  'POST /api/:service+/historyDocuments/flowHistory': atStep,

  'GET /api/:service+/document/id': (call) => call.store.find(collection(call), value(call, 'id')),
  'GET /api/:service+/document/uniqueId': (call) => call.store.find(collection(call), value(call, 'uniqueId')),
  'GET /api/:service+/releasedDocument/id': (call) => call.store.find(releasedOf(collection(call)), value(call, 'id')),
  'GET /api/:service+/releasedDocument/uniqueId': (call) =>
    call.store.find(releasedOf(collection(call)), value(call, 'uniqueId')),
  'GET /api/:service+/documents/ids': (call) => ids(call).flatMap((id) => call.store.find(collection(call), id) ?? []),

  'POST /api/:service+/document': (call) =>
    save(call.store, writable(call), { ...ofSchema(call), content: contentOf(call.body) }, call.user.id),
  'PUT /api/:service+/document': change,
  'POST /api/:service+/documents': (call) => saveAll(call, created(call)),
  'POST /api/:service+/documents/import': (call) => saveAll(call, identified(call)),
  'POST /api/:service+/documents/upsert': (call) => saveAll(call, identified(call)),
  'PUT /api/:service+/documents/updateFields': (call) => updateFields(call, writable(call)),
  'PUT /api/:service+/releasedDocuments/updateFields': (call) =>
    updateFields(call, writable(call, releasedOf(value(call, 'collectionName')))),
  'DELETE /api/:service+/document': (call) => removeDocuments(call, writable(call), [value(call, 'id')]),
  'DELETE /api/:service+/documents': (call) => removeDocuments(call, writable(call), ids(call)),
  'DELETE /api/:service+/documents/conditions': (call) => {
    // The conditions are turned into ids first, so deleting by conditions ends in the same call as
    // deleting by id.
    const found = call.store.aggregate(writable(call), strictStages(bodyOf(call).searchFactors)) as unknown as Stored[];
    return removeDocuments(
      call,
      writable(call),
      found.map(({ id }) => id),
    );
  },

  'PUT /api/:service+/document/release': (call) => {
    const { commitData, subObjs } = bodyOf(call);
    // Missing and null `commitData` both mean that no new content was sent. Anything else has to
    // pass `contentOf`, which throws for what is no record.
    const content = commitData === undefined || commitData === null ? undefined : contentOf(commitData);
    const id = call.query.get('id') ?? undefined;
    if (!id && !content) throw unprocessable('没有要发布的内容 / There is nothing to release');
    // This comes before the group of writes is opened, so a refusal here leaves nothing to take
    // back.
    if (id) refuseOlder(call, call.store.find(writable(call), id));
    return releasing(call, () => release(call.store, { ...order(call, subObjs), id, content }));
  },
  'PUT /api/:service+/documents/release/version': (call) =>
    releasing(call, () =>
      releaseWithVersionTable(call.store, { ...order(call, bodyOf(call).subObjs), id: value(call, 'id') }),
    ),
  'PUT /api/:service+/releasedDocument/modify': (call) =>
    newVersion(call.store, writable(call), value(call, 'id'), links(call.body), call.user.id),
  'GET /api/:service+/historyDocuments/versions': (call) => versionsOf(call.store, collection(call), value(call, 'id')),
  'GET /api/:service+/historyDocument/historyVersion': (call) =>
    findCommit(call.store, collection(call), value(call, 'commitId')),
};

/** Releases a document together with what follows it. */
const releasing = (call: Call, write: () => Stored): Stored =>
  call.store.together(() => {
    const name = writable(call);
    // The release and the collection's `onRelease` run in one group: if the rule throws, the
    // release is undone as well.
    const result = write();
    const { store } = call.internals;
    // The id of the request comes first; content that was released without one is looked up by the
    // id of the result.
    const released = store.find(name, call.query.get('id') ?? result.id);
    if (!released) return result;
    ruleOf(name)?.onRelease?.(store, released, call.user.id);
    // What follows a release may write into the document itself.
    return (result.id === released.id && call.store.find(name, result.id)) || result;
  });

/**
 * Makes sure that `formData` is a record, so later code can read fields from it without a check. A
 * missing or malformed `formData` becomes an empty one, while content that is no record at all is
 * refused.
 */
function contentOf(given: unknown): Stored['content'] {
  if (!isRecord(given)) throw unprocessable('内容格式不正确 / The content is malformed');
  return { ...given, formData: isRecord(given.formData) ? given.formData : {} };
}

function ofSchema({ query }: Call): Partial<Stored> {
  const schemaUniqueCode = query.get('schemaUniqueCode');
  return schemaUniqueCode ? { schemaUniqueCode } : {};
}

/**
 * The page is cut from the rows after the search has run, so the pager does not make the search
 * itself smaller.
 */
function byExample(call: Call, copy: Copy): unknown[] {
  const found = call.store.aggregate(copy(collection(call)), exampleStages(call.body));
  return rowsOnPage(found, bodyOf(call).pager);
}

function byConditions(call: Call, copy: Copy): unknown[] {
  const { sortFactors, hierarchicalFactors, pager } = bodyOf(call) as Partial<ConditionsPayload>;
  // `searchFactors` steps in only when `filterCondition` is absent; a null one does not fall back
  // to it.
  const { searchFactors, filterCondition = searchFactors } = bodyOf(call);
  // The order matters: searching and sorting see the plain documents, and only those that were
  // found are joined with others.
  const stages = [...searchStages(filterCondition), ...sortStages(sortFactors), ...joinStages(hierarchicalFactors)];
  return rowsOnPage(call.store.aggregate(copy(collection(call)), stages), pager);
}

/**
 * Pages count from 1: page 3 with 20 rows gives `slice(40, 60)`. A page number that is missing, 0
 * or no number means the first page, and without a positive size all rows are returned.
 */
function rowsOnPage<T>(rows: T[], pager: unknown): T[] {
  if (!isRecord(pager)) return rows;
  const [current, size] = [Number(pager.current) || 1, Number(pager.pageSize)];
  return size > 0 ? rows.slice((current - 1) * size, current * size) : rows;
}

/** The documents as they stood at a step of a process. Whatever else the request names must equal their values. */
function atStep(call: Call): Stored[] {
  // The names taken out here are not compared as fields. `flowId` and `workItemId` are dropped
  // altogether, so they don't narrow the result.
  const {
    commitTime,
    collection: _,
    collectionName,
    flowId,
    workItemId,
    schemaCode,
    uniqueId,
    ...fields
  } = bodyOf(call);
  if (typeof commitTime !== 'string' || !commitTime)
    throw unprocessable('缺少提交时间 / The time of the step is missing');
  // A state without a `schemaUniqueCode` passes whatever `schemaCode` is asked for. The other
  // fields are looked up in `formData` first and in the content itself next, and compared
  // strictly: the text "1" does not match the number 1.
  return statesAt(call.store, collection(call), commitTime).filter(
    (state) =>
      (!uniqueId || state.uniqueId === uniqueId) &&
      (!schemaCode || !state.schemaUniqueCode || state.schemaUniqueCode === schemaCode) &&
      Object.entries(fields).every(
        ([name, wanted]) => (state.content.formData[name] ?? state.content[name]) === wanted,
      ),
  );
}

function change(call: Call): Stored {
  const before = need(call.store.find(writable(call), value(call, 'id')));
  refuseOlder(call, before);
  // Saved under the id of the stored document, not the one in the request, and with nothing from
  // the sender but the content.
  return save(call.store, writable(call), { id: before.id, content: contentOf(call.body) }, call.user.id);
}

/**
 * Decides which parts of a sent document reach `save`. `saveAll` calls it right before each save,
 * inside the group, so it already sees the earlier documents of the same list.
 */
type Keep = (document: Partial<Stored> & Pick<Stored, 'content'>) => Partial<Stored> & Pick<Stored, 'content'>;

function saveAll(call: Call, keep: Keep): Stored[] {
  if (!Array.isArray(call.body)) throw unprocessable('应为单据列表 / A list of documents is expected');
  // Missing and null ids count as empty text and pass; a number such as 7 does not. A null member
  // gets through here as well, but is refused by `contentOf` below.
  const isNamed = (one: Partial<Stored> | null) =>
    [one?.id ?? '', one?.uniqueId ?? ''].every((id) => typeof id === 'string');
  if (!call.body.every(isNamed)) throw unprocessable('单据编号应为文本 / The id of a document is a text');
  const documents = call.body.map((one) => ({
    // Who wrote a document, and when, is not for the sender to say.
    ...omit(one as object, ['createdUserId', 'createdTime']),
    content: contentOf((one as Stored | null)?.content),
  }));
  const name = writable(call);
  // One failure takes back the whole list. If a list to be created holds the same id twice, the
  // second finds the first already stored, throws, and neither remains.
  return call.store.together(() => documents.map((one) => save(call.store, name, keep(one), call.user.id)));
}

/** What is created may bring its identity, as long as nothing is there under it. */
function created(call: Call): Keep {
  const name = collection(call);
  return ({ content, schemaUniqueCode, id, uniqueId }) => {
    if ([id, uniqueId].some((one) => one && call.store.find(name, one))) {
      throw unprocessable('单据已存在 / The document exists already');
    }
    // Only these four go on. Whatever else was sent, such as a status or a version, is dropped.
    return { content, schemaUniqueCode, id, uniqueId };
  };
}

/** Documents that bring their identity replace the stored ones; a template's identity is its code. */
function identified(call: Call): Keep {
  const name = collection(call);
  return (given) => {
    const { uniqueCode, id, uniqueId } = given;
    const isHere = [id, uniqueId].some((one) => one && call.store.find(name, one));
    // Wherever it was released, here it is new, and a release of its own gives it a history.
    const document = isHere || name !== originalOf(name) ? given : omit(given, ['status', 'version', 'commitId']);
    // Asked for each, since the same code may stand in the list twice.
    const known = uniqueCode && call.store.all(name).find((one) => one.uniqueCode === uniqueCode);
    // The code outweighs the ids that were sent: if it is stored under id 5 and arrives with id 9,
    // document 5 is written. The lookup goes through the collection for each document with a code,
    // which adds up for long lists.
    return known ? { ...document, id: known.id, uniqueId: known.uniqueId } : document;
  };
}

/** What a document is, whose, and when it changed is not for the sender to say. */
const KEPT = /^(_?id|unique(Id|Code)|commitId|version|status|revision|(created|altered).*)$/;

/**
 * Checks all names and values before the group of writes begins, then changes each document that
 * the conditions find.
 */
function updateFields({ body, store, user }: Call, name: string): { count: number } {
  const { searchFactors, fieldFactors } = bodyOf({ body });
  const updates = Array.isArray(fieldFactors) ? (fieldFactors as FieldUpdate[]) : [];
  const isOpen = (update?: FieldUpdate) => {
    const path = toPath(update?.fieldName);
    // Only the first part of the path is held against `KEPT`: `status` is refused,
    // `content.formData.status` is open. A missing name gives an empty path and is refused too.
    return path[0] && path.length < DEEPEST && !KEPT.test(path[0]);
  };
  if (!updates.length || !updates.every(isOpen)) {
    throw unprocessable('没有要更改的字段 / No fields to change are named');
  }
  const values = updates.map((update) => [update.fieldName, typedValue(update)] as const);
  return store.together(() => {
    const found = store.aggregate(name, strictStages(searchFactors)) as unknown as Stored[];
    for (const { id } of found) {
      // `set` changes its target in place, so it gets a copy and the stored document stays as it
      // is until `save`.
      const document = structuredClone(store.find(name, id));
      if (!document) continue;
      for (const [fieldName, fieldValue] of values) set(document, fieldName, fieldValue);
      save(store, name, document, user.id);
    }
    return { count: found.length };
  });
}

/**
 * Null stays null whatever the type, and a type that is not listed leaves the value alone. As a
 * double, "12.5" becomes 12.5, an empty text becomes 0, and "abc" is refused. As a boolean, only
 * `true` and the text "true" are true.
 */
function typedValue({ fieldName, fieldValue = null, fieldType }: FieldUpdate): unknown {
  // Brings different spellings of a path to one form, so `content["formData"]` is recognised as
  // the whole form data too.
  const path = toPath(fieldName).join('.');
  const isWhole = path === 'content' || path === 'content.formData';
  const type = fieldType?.toLowerCase();
  const typed =
    fieldValue === null
      ? null
      : type === 'string'
        ? String(fieldValue)
        : type === 'double'
          ? Number(fieldValue)
          : type === 'boolean'
            ? String(fieldValue) === 'true'
            : fieldValue;
  // Replacing everything must leave a document with a `formData` record, so null is refused for
  // these two paths though other fields may be set to it.
  if (Number.isNaN(typed) || (isWhole && !isRecord(path === 'content' ? get(typed, 'formData') : typed))) {
    throw unprocessable(`“${fieldName}”的值不正确 / The value for "${fieldName}" is not right`);
  }
  return typed;
}

/**
 * The part that both ways of releasing share. Malformed sub-documents throw here, before the
 * release itself is called.
 */
const order = (call: Call, subObjs: unknown) => ({
  collection: writable(call),
  schemaUniqueCode: call.query.get('schemaUniqueCode') ?? undefined,
  subObjs: links(subObjs),
  by: call.user.id,
});

/**
 * Nothing sent means no sub-documents. Otherwise each member needs a text as `subSchemaCode`; its
 * other fields are not checked here.
 */
function links(subObjs: unknown): SubObject[] {
  if (subObjs === undefined || subObjs === null) return [];
  if (Array.isArray(subObjs) && subObjs.every((one) => typeof get(one, 'subSchemaCode') === 'string')) return subObjs;
  throw unprocessable('子单据格式不正确 / The sub-documents are malformed');
}
