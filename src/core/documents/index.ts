/**
 * The one way to business documents. `Document` is the loose face, for rows, labels and options whose absence harms
 * nobody; `strict` resolves with a checked success only and is for everything else (core/README.md).
 */
import { chunk, isEqual, get as valueAt } from 'lodash-es';
import {
  createOnce,
  type Loose,
  madeFrom,
  RequestFailure,
  type RequestOptions,
  request,
  strictRequest,
} from '@/core/request';
import { withPairs } from '@/core/routing/addresses';
import { trStr } from '@/core/utilsI18n';
import { isEmptyValue } from '@/core/values';
import { conditionWithoutValue } from './conditions';
import { type Arguments, type Endpoint, endpoints } from './endpoints';
import type { Operations } from './operations';
import type { DocumentIn, NamedIn } from './records';
import { isList, type Reply, replyAs, rowsOf } from './replies';
import type { BusinessDocument, DocumentContent } from './types';

export { formFields, released, where, whereForm } from './factors';
export type { Operations, SchemaAddress } from './operations';
export type { RecordIn, Records } from './records';
export { recordOf, replyAs, rowsOf } from './replies';
export * from './types';

/**
 * Keys of `Operations`, used to index `endpoints`: a call that has arguments there but no row in
 * the table is an error of types.
 */
type Name = keyof Operations;
type KindOf<K extends Name> = (typeof endpoints)[K]['reply'];

/** These answer whole documents of the collection that they name; a type is only given for one without a type of its own. */
type Whole =
  | 'getDocuments'
  | 'getReleasedDocuments'
  | 'historyByExample'
  | 'getDocumentsByCondition'
  | 'getReleasedDocumentsByCondition'
  | 'getDocumentById'
  | 'getReleasedDocumentById'
  | 'getDocumentByUniqueId'
  | 'getReleasedDocumentByUniqueId'
  | 'getDocumentsByIds'
  | 'getDocumentByCommitId'
  | 'versions';
/**
 * Ties `C` to the collection named in the arguments, so that the type of the answer can follow
 * from it. Calls with a `payLoad` carry the name in there.
 */
type Naming<K extends Name, C extends string> = Operations[K] &
  (Operations[K] extends { payLoad: unknown } ? { payLoad: { collectionName: C } } : NamedIn<C>);
/**
 * The brackets matter: a bare `T extends never` is distributed over no members and gives `never`,
 * so the default would never reach the type of the collection.
 */
type Answer<T, C extends string> = [T] extends [never] ? DocumentIn<C> : T;

/**
 * Results are wrapped in `Loose`, so a caller has to reckon with an answer that did not come.
 * There is no `how` here, as `loose` takes none.
 */
type LooseFace = {
  [K in Whole]: <T = never, C extends string = string>(
    args: Naming<K, C>,
  ) => Promise<Loose<Reply<Answer<T, C>, KindOf<K>>>>;
} & {
  [K in Exclude<Name, Whole>]: <T = BusinessDocument>(args: Operations[K]) => Promise<Loose<Reply<T, KindOf<K>>>>;
};
/** How a failure is told, and what happens once; see `RequestOptions`. */
export type Manner = Pick<RequestOptions, 'quiet'> & { once?: object };
type StrictFace = {
  [K in Whole]: <T = never, C extends string = string>(
    args: Naming<K, C>,
    how?: Manner,
  ) => Promise<Reply<Answer<T, C>, KindOf<K>>>;
} & {
  [K in Exclude<Name, Whole>]: <T = BusinessDocument>(
    args: Operations[K],
    how?: Manner,
  ) => Promise<Reply<T, KindOf<K>>>;
};

interface Prepared {
  path: string;
  options: RequestOptions;
}

/**
 * Turns a row of the table and the arguments into one request; both faces go through it.
 * `getDocumentById` with `{ id: '7', collectionName: 'a', serviceName: 'archive' }` gives the
 * address `/api/archive/document/id` and the pairs `id=7&collectionName=a`.
 */
function prepare(name: Name, args: Arguments): Prepared {
  const endpoint: Endpoint = endpoints[name];
  // The totals have to be in place before the query and the body are built, because both are read
  // from `given`.
  const given = name === 'getDocumentsBySchemaCode' ? withTotals(args) : args;
  // The service in the payload goes before the one in the arguments, and that before the default
  // of the row. With `||` an empty name falls through to the next.
  const service = valueAt(given, 'payLoad.serviceName') || given.serviceName || endpoint.service;
  // Rows such as `createDocument` have no default. The check stands before `url` is looked at, so
  // a caller with an address of its own must name a service for them too.
  if (!service) throw new Error(`${name} needs the name of a service`);
  const [prefix, path] = variantOf(given, endpoint.path);
  // A filled `url` replaces prefix, service and path together; the pairs of the row are still
  // added to it.
  const address =
    typeof given.url === 'string' && given.url ? given.url : `/api${prefix}${segments(String(service))}/${path}`;
  const query = endpoint.query.flatMap((part) => pairs(part, given)).join('&');
  return {
    path: withPairs(address, query),
    options: { method: endpoint.method, ...bodyOf(endpoint.body?.(given), given.revision as string | undefined) },
  };
}

/** The name of a service may hold a "/". */
export const segments = (service: string) => service.split('/').map(encodeURIComponent).join('/');

/**
 * `revision` travels in the headers beside a body, so a call without a body does not send it. Only
 * `undefined` counts as no body: `null` and an empty list are sent as JSON.
 */
const bodyOf = (body: unknown, revision?: string): RequestOptions =>
  body === undefined
    ? {}
    : {
        headers: { 'Content-Type': 'application/json', ...madeFrom({ revision }).headers },
        body: JSON.stringify(body),
      };

/** Totals need a body to travel in; without totals a missing body stays missing. */
const withTotals = ({ totalUpFields, bodyObject, preloadPageCount = 1, ...rest }: Arguments): Arguments => ({
  ...rest,
  preloadPageCount,
  bodyObject: totalUpFields ? { ...(bodyObject as object), totalUpFields } : bodyObject,
});

/**
 * `withSum` changes only a path that ends in "query": `data/page/query` becomes
 * `data/page/queryWithSum`, while `data/page/command` stays as it is.
 */
const variantOf = ({ bigQuery, withSum }: Arguments, path: string): [prefix: string, path: string] => [
  bigQuery ? '/bigquery/' : '/',
  withSum ? path.replace(/query$/, 'queryWithSum') : path,
];

function pairs(part: string, args: Arguments): string[] {
  // Splits an entry into the name on the wire, the path of the value and the mark. Without "=" the
  // name serves as the path too: `uniqueId=id` reads `id`, `mode?` reads `mode`.
  const [, wire = '', source = wire, mark] = part.match(/^([^=?,]+)(?:=([^?,]+))?([?,])?$/) ?? [];
  const value = valueAt(args, source) as unknown;
  if (isEmptyValue(value) && (mark === '?' || source === 'dataProcessors')) return [];
  const pair = (one: unknown) => `${wire}=${encodeURIComponent(String(one ?? ''))}`;
  if (!isList(value)) return [pair(value)];
  // `['1', '2']` under `ids` becomes `ids=1&ids=2`, and under `ids,` it becomes `ids=1%2C2`. An
  // empty list without a mark gives no pair at all.
  return mark === ',' ? [pair(value.join(','))] : value.map(pair);
}

/** Documents come back in the order in which they were asked for; strangers stand first. */
function inOrder(ids: unknown, documents: unknown): unknown {
  // On the loose face the reply may be missing; it then passes through unchanged.
  if (!isList(ids) || !isList(documents)) return documents;
  // The ids are compared with `uniqueId`, not with `id`. A document that was not asked for gets -1
  // and so sorts to the front.
  const place = (document: unknown) => ids.indexOf((document as BusinessDocument).uniqueId);
  return [...documents].sort((one, other) => place(one) - place(other));
}

/**
 * The loose face holds back only these two when a value is missing, and lets its reads go out.
 * `strictly` checks whatever the call is.
 */
const WRITES_BY_CONDITION = new Set<Name>(['updateFields', 'deleteDocumentsByCondition']);

async function loose(name: Name, args: Arguments): Promise<unknown> {
  const missing = WRITES_BY_CONDITION.has(name) && conditionWithoutValue(args);
  if (missing) {
    console.error(`${name} is not sent: the condition on "${missing}" has no value and would match every document`);
    // The caller gets no exception, only a missing answer; the reason stands in the console.
    return undefined;
  }
  const { path, options } = prepare(name, args);
  const reply = await request(path, options);
  return name === 'getDocumentsByIds' ? inOrder(args.ids, reply) : reply;
}

/** Ids travel in the address, and servers refuse a long one. */
const MOST_IDS = 100;

async function strictly(name: Name, args: Arguments, how?: Manner): Promise<unknown> {
  if (isList(args.ids) && args.ids.length > MOST_IDS) {
    const replies: unknown[] = [];
    // One part after the other: the results join in the order of the ids, and the first failure
    // rejects the whole call, with the parts before it already carried out. 250 ids make three
    // calls, of 100, 100 and 50.
    for (const ids of chunk(args.ids, MOST_IDS)) replies.push(await strictly(name, { ...args, ids }, how));
    return replies.flat();
  }
  const missing = conditionWithoutValue(args);
  if (missing) {
    const said = trStr(`查询条件缺少值: ${missing}`, `The condition "${missing}" has no value`);
    // Nothing has been sent at this point. The failure carries the name of the condition in its
    // text.
    throw new RequestFailure('refused', { said });
  }
  const { path, options } = prepare(name, args);
  const reply = replyAs(endpoints[name].reply, await strictRequest(path, { ...options, ...how }));
  return name === 'getDocumentsByIds' ? inOrder(args.ids, reply) : reply;
}

/**
 * This `createOnce` comes from the request module, not from createOnce.ts in this folder. It gets
 * one function that creates the document and one for a document that was already made, which is
 * changed to the present content.
 */
const createDocumentOnce = (args: Arguments, once: object, how: Manner): Promise<unknown> =>
  createOnce(
    once,
    args.content,
    () => strictly('createDocument', args, { ...how, once }) as Promise<BusinessDocument>,
    async (made) => {
      // Only `formData` is merged with what the server holds: `{ no: 7, a: 1 }` there and `{ a: 2
      // }` here give `{ no: 7, a: 2 }`. The other members are taken from the arguments alone.
      const { formData, ...more } = (args.content ?? {}) as Partial<DocumentContent>;
      // What the server has added stays, such as a number. A field that was cleared is there, without a value.
      const content = { ...more, formData: { ...made.content.formData, ...formData } };
      // The round trip through JSON drops members that are `undefined`, as sending them would;
      // otherwise they would count as a difference. Equal content needs no update.
      return isEqual(made.content, JSON.parse(JSON.stringify(content)))
        ? made
        : ((await strictly('updateDocument', { ...args, content, id: made.id }, how)) as BusinessDocument);
    },
  );

const names = Object.keys(endpoints) as Name[];
/**
 * Makes one function for each row, all alike but for the name. The result is cast to a face, so
 * the compiler does not compare the declared types with what `call` returns.
 */
const face = (call: (name: Name, args: Arguments, how?: Manner) => Promise<unknown>) =>
  Object.fromEntries(names.map((name) => [name, (args: Arguments, how?: Manner) => call(name, args, how)])) as unknown;

type Values = readonly unknown[] | Record<string, unknown>;
type Row = Record<string, unknown>;

/**
 * `kind` ends in the name of the query parameter: `sql/commonQuery?code` with the key `a b` gives
 * `/api/archive/sql/commonQuery?code=a%20b`. The result is a pair so that it can be spread into
 * `request` as its two arguments.
 */
const statement = (kind: string, key: string, values: Values, serviceName = 'archive') =>
  [`/api/${segments(serviceName)}/${kind}=${encodeURIComponent(key)}`, { method: 'POST', ...bodyOf(values) }] as const;

/** Statements that the server keeps under a key, with the values for their parameters. */
const statements = {
  userDefinedQuery: (key: string, values: Values) => request<Row[]>(...statement('userDefined/query?key', key, values)),
  userDefinedUpdate: (key: string, values: Values) => request(...statement('userDefined/update?key', key, values)),
  commonQuery: ({ code, values, serviceName }: { code: string; values: Values; serviceName?: string }) =>
    request<Row[]>(...statement('sql/commonQuery?code', code, values, serviceName)),
  commonUpdate: ({ code, values, serviceName }: { code: string; values: Values; serviceName?: string }) =>
    request<boolean>(...statement('sql/commonUpdate?code', code, values, serviceName)),
  // The name of the table serves as the code of a stored statement, and the condition as its
  // values; no query is written here.
  async getTableRows(table: string, condition: Record<string, unknown>): Promise<Row[]> {
    return rowsOf<Row>(await statements.commonQuery({ code: table, values: condition }));
  },
  /** Rejects when it could not ask: nobody must create a table that is there. */
  async isTableExist(table: string): Promise<boolean> {
    // Asked through `strict`, since a loose failure would leave no row and pass for a table that
    // is not there. `strict` is declared further down, which works because it is read only when
    // the method runs.
    const [first] = await strict.userDefinedQuery('isTableExist', [table]);
    return Number(first?.tableCount ?? 0) > 0;
  },
  getFileList: ({ example, collectionName }: { example: object; collectionName: string }) =>
    request<BusinessDocument[]>(...fileDocuments('example', collectionName, example)),
  getFileListsByCondition: ({ condition, collectionName }: { condition: object; collectionName: string }) =>
    request<BusinessDocument[]>(...fileDocuments('conditions', collectionName, condition)),
};

/**
 * These calls have no row in the table. `kind` becomes the last step of the path, and the given
 * object is the whole body.
 */
const fileDocuments = (kind: string, collectionName: string, body: object) =>
  [
    `/api/webfs/documents/${kind}?collectionName=${encodeURIComponent(collectionName)}`,
    { method: 'POST', ...bodyOf(body) },
  ] as const;

/**
 * Sends what `statement` has prepared, but through `strictRequest` and the check of `replyAs`, so
 * a failure rejects here.
 */
const askStatement = async (kind: 'list' | 'done', [path, options]: ReturnType<typeof statement>, how?: Manner) =>
  replyAs(kind, await strictRequest(path, { ...options, ...how }));

const strictStatements = {
  // `T` is a cast: this method does not look at the columns of the rows.
  async commonQuery<T = Row>({ code, values, serviceName }: CommonCall): Promise<T[]> {
    return (await askStatement('list', statement('sql/commonQuery?code', code, values, serviceName))) as T[];
  },
  // Resolves without a value: that it resolves at all is the confirmation.
  async commonUpdate({ code, values, serviceName }: CommonCall, how?: Manner): Promise<void> {
    await askStatement('done', statement('sql/commonUpdate?code', code, values, serviceName), how);
  },
  async userDefinedQuery<T = Row>(key: string, values: Values): Promise<T[]> {
    return (await askStatement('list', statement('userDefined/query?key', key, values))) as T[];
  },
  async userDefinedUpdate(key: string, values: Values, how?: Manner): Promise<void> {
    await askStatement('done', statement('userDefined/update?key', key, values), how);
  },
};

interface CommonCall {
  code: string;
  values: Values;
  serviceName?: string;
}

/**
 * Only `createDocument` takes the special way with `once`; for other calls it travels on as an
 * option of the request. It is split from `how` first, so an update that follows a found document
 * goes out without it.
 */
export const strict = {
  ...(face((name, args, { once, ...how } = {}) =>
    once && name === 'createDocument' ? createDocumentOnce(args, once, how) : strictly(name, args, { ...how, once }),
  ) as StrictFace),
  ...strictStatements,
};

export const Document = { ...(face(loose) as LooseFace), ...statements };
