/**
 * Every call of the document service, one row each. `query` names the values that stand in the address, in this order:
 * "wire=argument.path" where both differ, "?" behind a name leaves it out when it has no value, "," joins a list that is
 * otherwise written as one pair for each member.
 */

import { isPlainObject, mapValues } from 'lodash-es';

/**
 * The kind chooses the check that `replyAs` makes on the strict face, and the result type that
 * callers see on both faces. A wrong kind in a row misleads the compiler as well as the check.
 */
export type ReplyKind = 'list' | 'record' | 'written' | 'page' | 'done';

/**
 * One row of the table. `prepare` in index.ts reads it and puts the address and the body together
 * from the arguments of the call. Each key of `Operations` needs a row here, or the types of the
 * two faces do not compile.
 */
export interface Endpoint {
  method: 'GET' | 'POST' | 'PUT' | 'DELETE';
  /** Below "/api/" and the service. */
  path: string;
  /** The service when the caller names none; without it the caller must. */
  service?: string;
  /**
   * `pairs` in index.ts looks the values up in the arguments. One that is missing without a "?" is
   * still sent, with nothing after its "="; only `dataProcessors` is left out without the mark.
   */
  query: readonly string[];
  /**
   * Gives the value that is sent as JSON. A row without this function, or a function that gives
   * `undefined`, makes a request without a body.
   */
  body?: BodyOf;
  reply: ReplyKind;
}

/**
 * The arguments of a call without their types. Callers see the precise shapes of `Operations`
 * through the faces, while the functions of the table cast the members that they read.
 */
export type Arguments = Record<string, unknown>;
type BodyOf = (args: Arguments) => unknown;

/**
 * `contentCondition` is spread last, so a `formData` of its own replaces the whole of `condition`
 * and does not join it. `{ condition: { a: 1 }, contentCondition: { creationId: 'x' } }` becomes
 * `{ content: { formData: { a: 1 }, creationId: 'x' } }`, without a pager if none was given.
 */
const example: BodyOf = ({ condition, contentCondition, pager }) => ({
  content: { formData: { ...(condition as object) }, ...(contentCondition as object) },
  pager,
});
/**
 * 'sys' is a default that a filled `serviceName` of the payload overrides. `withoutEmpty` has to
 * come first, since the spread would otherwise put an empty name over the default. `payLoad`
 * itself must be given.
 */
const payload: BodyOf = ({ payLoad }) => ({ serviceName: 'sys', ...withoutEmpty(payLoad as Arguments) });
/**
 * Without a `bodyObject` the server gets an empty `kvMap` and not a request without a body. Any
 * other value goes out as it was given, even an empty object.
 */
const boundValues: BodyOf = ({ bodyObject }) => bodyObject ?? { kvMap: {} };
/**
 * The result is an object in any case: missing content gives `{}`, so the write still has a body.
 */
const content: BodyOf = (args) => ({ ...(args.content as object) });
/** The history records whose named field holds the given commit. */
const ofCommit: BodyOf = ({ searchFactors, commitId, commitPropertyName }) => ({
  searchFactors: searchFactors ?? [
    { conditionKey: `content.formData.${commitPropertyName}`, conditionValue: commitId },
  ],
});
/**
 * The list goes out bare, with no object around it.
 */
const documents: BodyOf = (args) => args.documents;
/**
 * A list of stages is wrapped as `{ command: [...] }`; anything else is taken as the complete
 * body. The wrapping comes first, so that both forms run through `keepingConditions`.
 */
const pipeline: BodyOf = ({ command }) => keepingConditions(Array.isArray(command) ? { command } : command);

/**
 * A pipeline whose places were filled on the client may lack a value. JSON would drop the whole comparison, which then
 * finds every document; `null` finds only those without that value. A missing stage or condition is left out.
 */
function keepingConditions(part: unknown): unknown {
  // Only `undefined` is taken out of a list; a `null` written there stays. So `[undefined, {
  // $match: { a: undefined } }]` becomes `[{ $match: { a: null } }]`.
  if (Array.isArray(part)) return part.filter((one) => one !== undefined).map(keepingConditions);
  // Only plain objects are walked. A date or another instance of a class is returned as it is and
  // left to `JSON.stringify`. Because of `??`, the values `0`, `false` and `''` survive as
  // conditions.
  return isPlainObject(part) ? mapValues(part as object, (value) => keepingConditions(value) ?? null) : part;
}

/**
 * `{ serviceName: '', collectionName: 'a' }` becomes `{ collectionName: 'a' }`; a filled name
 * stays, and the other members are never touched.
 */
const withoutEmpty = ({ serviceName, ...rest }: Arguments) => (serviceName ? { serviceName, ...rest } : rest);

/**
 * Writes of a single document name their collection through the schema, so the value is read at
 * that path and sent under the short name.
 */
const OF_SCHEMA = 'collectionName=schema.content.collectionName';
/**
 * The calls by condition name their collection inside the payload. It goes into the address from
 * there and stays in the body as well.
 */
const OF_PAYLOAD = 'collectionName=payLoad.collectionName';
/**
 * Neither entry has a "?", so a call without `pagination` still sends both names, with empty
 * values.
 */
const PAGED = ['current=pagination.current', 'pageSize=pagination.pageSize'] as const;

// biome-ignore format: a table reads best with one row each
export const endpoints = {
  getDocuments: { method: 'POST', path: 'documents/example', service: 'archive', query: ['collectionName'], body: example, reply: 'list' },
  getReleasedDocuments: { method: 'POST', path: 'releasedDocuments/example', service: 'sys', query: ['collectionName'], body: ({ condition }) => example({ condition }), reply: 'list' },
  historyByExample: { method: 'POST', path: 'historyDocuments/example', service: 'sys', query: ['collectionName'], body: example, reply: 'list' },
  getDocumentsByCondition: { method: 'POST', path: 'documents/conditions', service: 'sys', query: [OF_PAYLOAD], body: payload, reply: 'list' },
  getReleasedDocumentsByCondition: { method: 'POST', path: 'releasedDocuments/conditions', service: 'sys', query: [OF_PAYLOAD], body: payload, reply: 'list' },
  historyByCondition: { method: 'POST', path: 'historyDocuments/conditions', service: 'sys', query: ['collectionName'], body: ofCommit, reply: 'list' },
  getDocumentsByFlowHistory: { method: 'POST', path: 'historyDocuments/flowHistory', service: 'sys', query: [], body: ({ serviceName: _, ...keys }) => keys, reply: 'list' },
  getDocumentById: { method: 'GET', path: 'document/id', query: ['id', 'collectionName'], reply: 'record' },
  getReleasedDocumentById: { method: 'GET', path: 'releasedDocument/id', query: ['id', 'collectionName'], reply: 'record' },
  getDocumentByUniqueId: { method: 'GET', path: 'document/uniqueId', query: ['collectionName', 'uniqueId=id'], reply: 'record' },
  getReleasedDocumentByUniqueId: { method: 'GET', path: 'releasedDocument/uniqueId', query: ['collectionName', 'uniqueId=id'], reply: 'record' },
  getDocumentsByIds: { method: 'GET', path: 'documents/ids', service: 'sys', query: ['ids', 'collectionName'], reply: 'list' },

  createDocument: { method: 'POST', path: 'document', query: [OF_SCHEMA, 'schemaUniqueCode=schema.uniqueCode'], body: content, reply: 'written' },
  createDocuments: { method: 'POST', path: 'documents', query: ['collectionName'], body: documents, reply: 'done' },
  updateDocument: { method: 'PUT', path: 'document', query: ['id', OF_SCHEMA], body: content, reply: 'written' },
  updateFields: { method: 'PUT', path: 'documents/updateFields', service: 'sys', query: ['collectionName'], body: ({ searchFactors, fieldFactors }) => ({ searchFactors, fieldFactors }), reply: 'done' },
  importDocuments: { method: 'POST', path: 'documents/import', service: 'archive', query: ['collectionName'], body: documents, reply: 'done' },
  upsertDocuments: { method: 'POST', path: 'documents/upsert', service: 'archive', query: ['collectionName'], body: documents, reply: 'done' },
  deleteDocument: { method: 'DELETE', path: 'document', service: 'sys', query: ['id', 'collectionName'], reply: 'done' },
  deleteDocuments: { method: 'DELETE', path: 'documents', service: 'sys', query: ['ids,', 'collectionName'], reply: 'done' },
  deleteDocumentsByCondition: { method: 'DELETE', path: 'documents/conditions', service: 'sys', query: [OF_PAYLOAD], body: payload, reply: 'done' },

  release: { method: 'PUT', path: 'document/release', service: 'sys', query: ['collectionName', 'schemaUniqueCode', 'id', 'dataProcessors'], body: ({ commitData, subObjs }) => ({ commitData, subObjs }), reply: 'written' },
  releaseWithVersionTable: { method: 'PUT', path: 'documents/release/version', service: 'archive', query: ['collectionName', 'schemaUniqueCode', 'id', 'dataProcessors'], body: ({ subObjs }) => ({ subObjs }), reply: 'done' },
  newVersion: { method: 'PUT', path: 'releasedDocument/modify', service: 'sys', query: ['collectionName', 'id'], body: ({ subObjs }) => subObjs ?? [], reply: 'written' },
  versions: { method: 'GET', path: 'historyDocuments/versions', service: 'sys', query: ['collectionName', 'id'], reply: 'list' },
  getDocumentByCommitId: { method: 'GET', path: 'historyDocument/historyVersion', service: 'sys', query: ['collectionName', 'commitId'], reply: 'record' },

  getDocumentsByMongoSql: { method: 'POST', path: 'data/page/command', service: 'archive', query: ['collectionName', ...PAGED], body: pipeline, reply: 'page' },
  getDocumentByMongoSql: { method: 'POST', path: 'data/single/command', service: 'archive', query: ['collectionName'], body: pipeline, reply: 'record' },
  getDocumentsBySchemaCode: { method: 'POST', path: 'data/page/query', service: 'archive', query: ['collectionName', 'schemaCode', ...PAGED, 'preloadPageCount', 'mode?'], body: ({ bodyObject }) => bodyObject, reply: 'page' },
  getDocumentsBySchemaCodeAndNotPage: { method: 'POST', path: 'data/query', service: 'archive', query: ['collectionName', 'schemaCode'], body: ({ bodyObject }) => bodyObject, reply: 'list' },
  getDocumentBySqlCode: { method: 'POST', path: 'data/single/config', service: 'archive', query: ['collectionName', 'configCode'], body: boundValues, reply: 'record' },
  getDocumentsBySqlCode: { method: 'POST', path: 'data/page/config', service: 'archive', query: ['collectionName', 'configCode', ...PAGED], body: boundValues, reply: 'page' },
  getDocumentsBySqlCodeAndNotPage: { method: 'POST', path: 'data/config', service: 'archive', query: ['collectionName', 'configCode'], body: boundValues, reply: 'list' },
  getDocumentByRefData: { method: 'POST', path: 'data/single/refData', service: 'archive', query: ['collectionName', 'schemaCode', 'key'], body: boundValues, reply: 'record' },
  getDocumentsByRefData: { method: 'POST', path: 'data/refData', service: 'archive', query: ['collectionName', 'schemaCode', 'key'], body: boundValues, reply: 'list' },
  getDocumentByHome: { method: 'POST', path: 'data/single/home', service: 'archive', query: ['collectionName', 'schemaCode', 'key'], body: boundValues, reply: 'record' },
  getDocumentsByHome: { method: 'POST', path: 'data/home', service: 'archive', query: ['collectionName', 'schemaCode', 'key'], body: boundValues, reply: 'list' },
  getDocumentsByFieldAndNotPage: { method: 'POST', path: 'data/field', service: 'archive', query: ['collectionName', 'schemaCode', 'field'], body: boundValues, reply: 'list' },
  getDocumentsByField: { method: 'POST', path: 'data/page/field', service: 'archive', query: ['collectionName', 'schemaCode', 'field', ...PAGED, 'mode?'], body: boundValues, reply: 'page' },
} as const satisfies Record<string, Endpoint>;
