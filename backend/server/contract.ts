/**
 * What a service of the local back end is made of. A file `services.ts` of any folder, or one in a folder `services`, exports
 * `routes`; standing there is all it takes to be served.
 */
import type { IncomingMessage, ServerResponse } from 'node:http';
import type { RecordIn } from '@/core/documents/records';
import type { BusinessDocument, DocumentContent, Page, QueryBody, Stage } from '@/core/documents/types';
import type { Files } from './files';
import type { Sessions } from './sessions';

export type Method = 'GET' | 'POST' | 'PUT' | 'DELETE';

/** The user whom the session token names; never what the client says of itself. */
export interface SignedIn {
  id: string;
  username: string;
  name: string;
  roleCodes: string[];
  /** The organisation that the session works in. */
  organizationId: string;
  /** A business partner, who sees what belongs to the own customer only. */
  isPartner: boolean;
  /** Whether the user holds the permission with this `functionString`. */
  may(functionString: string): boolean;
}

/**
 * Everybody who is signed in, the staff without the business partners, or whoever holds one of these role codes or
 * permission keys.
 */
export type Who = 'everybody' | 'staff' | 'nobody' | readonly string[];

export interface Call {
  method: Method;
  path: string;
  /** The named pieces of the route's pattern, decoded. */
  params: Record<string, string>;
  query: URLSearchParams;
  headers: IncomingMessage['headers'];
  /** The JSON body parsed, the text of a body that is no JSON, or nothing. */
  body: unknown;
  /** The body as it came, for uploads. */
  raw: Buffer;
  /** Throws a 401 refusal when nobody is signed in. */
  user: SignedIn;
  /** What the signed-in user may see and change, by the rules of the collections; all of it where nobody has to be signed in. */
  store: Store;
  now(): Date;
  response: ServerResponse;
  /** For the services that sign users in and administer them. */
  internals: Internals;
}

export interface Internals {
  /** The whole store, whoever is signed in. */
  store: Store;
  sessions: Sessions;
  /** The bytes of uploaded files by the id of their record. */
  files: Files;
  /** The key that enciphers passwords on their way here. */
  cipherKey: string;
  /** Hands over what the platform sends by mail or to a telephone. */
  deliver(to: string, text: string): void;
  /** The workflow engine answers with the fields that every installation's has, and nothing of its own. */
  isPlain?: boolean;
}

/** What a handler returns is sent as JSON with status 200; `undefined` is an empty body. */
export type Handler = (call: Call) => unknown | Promise<unknown>;

/** "POST /api/:service/documents/example" to its handler. A named piece matches one segment; ":service+" several. */
export type Routes = Partial<Record<`${Method} /${string}`, Handler>>;

export interface ServiceModule {
  routes: Routes;
  /** Who may call them: for all routes, or by route as written in `routes`, the others under "others". */
  callers?: Who | Readonly<Record<string, Who>>;
  /** Routes that answer without a session, written as in `routes`. */
  open?: readonly string[];
  /** Routes that the phone's downloader opens with POST: like a browser's, its addresses carry the session token. */
  downloads?: readonly string[];
  /** What has to be put in order before the first call. */
  atStart?: (store: Store) => void;
}

/** What runs by night and on demand, by its id: a file `jobs.ts` exports those of its area as `jobs`. */
export type Jobs = Record<
  string,
  { name: string /** Answers in a sentence what it has done. */; run: (call: Call) => string }
>;

/** Answers with a failure status and a body, from anywhere below a handler. */
export class Refusal extends Error {
  constructor(
    readonly status: number,
    readonly body: unknown = undefined,
  ) {
    super(`refused with ${status}`);
  }
}

/** Answers with something that isn't JSON: a file, a page. */
export class Bytes {
  constructor(
    readonly content: Buffer | string,
    readonly type: string,
    readonly headers: Record<string, string> = {},
  ) {}
}

/** The reply envelope that most services speak. */
export const ok = (data?: unknown, message = '操作成功') => ({ code: 200, message, data });
export const refuse = (code: number, message: string, data?: unknown) => ({ code, message, data });

export type Stored = BusinessDocument & {
  /** The document's id, "_" and the number of the version that it belongs to. */
  commitId?: string;
  version?: number;
  schemaUniqueCode?: string;
  /** The code of a template. */
  uniqueCode?: string;
};

/** A document of this collection, with the fields that its area has declared in `Records`. */
export type StoredIn<C extends string> = Omit<Stored, 'content'> & { content: DocumentContent<Plain<RecordIn<C>>> };

/** What is written to it: its fields and no others. Their values often come from where nobody knows their types. */
export type WrittenIn<C extends string> = Partial<Omit<Stored, 'content'>> & {
  content: { formData: FieldsIn<C>; [more: string]: unknown };
};
export type FieldsIn<C extends string> = { readonly [F in keyof RecordIn<C>]?: unknown };

/** Spelt out like this, a record can be handed on as one of which nobody knows the fields. */
type Plain<T> = { [F in keyof T]: T[F] };

/**
 * The collections. Everything a call wrote is on disk before its answer leaves. A collection whose name begins with "_"
 * is the server's own and out of reach of the document service.
 */
export interface Store {
  /** The documents themselves, which can only be read: to change one, `put` another state of it (`withFields`). */
  all<C extends string>(collection: C): readonly StoredIn<C>[];
  /** Looks among `id` and `uniqueId`. */
  find<C extends string>(collection: C, id: string): StoredIn<C> | undefined;
  /**
   * Adds the document, or replaces the one with the same id. What it returns can only be read. `at` is the time of its last
   * change where that isn't now.
   */
  put<C extends string>(collection: C, document: WrittenIn<C>, by?: string, at?: string): Stored;
  remove(collection: string, ids: readonly string[]): number;
  aggregate(collection: string, stages: readonly Stage[]): Record<string, unknown>[];
  /** Several writes that stand or fall together. */
  together<T>(writes: () => T): T;
  /** Counts on, but not below `least`; with a step of 0 it raises the counter at most. */
  nextNumber(key: string, least?: number, step?: number): number;
  /** The same for the copies that releases write, and nobody by hand. */
  readonly releases: Pick<Store, 'all' | 'find' | 'put' | 'remove'>;
}

/** A query that the server keeps under a code: the stages for the bound values, or the rows themselves. */
export type StoredQuery = (
  values: Record<string, unknown>,
  call: Call,
) => { collection?: string; stages: Stage[] } | Record<string, unknown>[] | Page<Record<string, unknown>>;

/** What the rows that were found come to, where that is more than their sums. */
export type TotalsOfQuery = (rows: readonly Record<string, unknown>[], call: Call) => Record<string, unknown>;

export type { QueryBody, Stage };
