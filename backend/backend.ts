/** The local back end: answers what the platform's servers would, from a store in its data folder. */
import type { IncomingMessage, ServerResponse } from 'node:http';
import { promisify } from 'node:util';
import { gzip, type InputType, type ZlibOptions } from 'node:zlib';
import { forbidden, isWithin, unprocessable } from '@backend/server/calls';
import { isAmong } from '@backend/server/collectionRules';
import {
  Bytes,
  type Call,
  type Internals,
  type Method,
  Refusal,
  refuse,
  type ServiceModule,
  type SignedIn,
} from '@backend/server/contract';
import { type Fault, Faults, happen } from '@backend/server/faults';
import { filesIn } from '@backend/server/files';
import { Marks } from '@backend/server/marks';
import { protection } from '@backend/server/protection';
import { Router } from '@backend/server/routes';
import { Sessions, sessionLost } from '@backend/server/sessions';
import { visibleTo } from '@backend/server/visibility';
import { workAhead } from '@backend/server/workAhead';
import { Journal } from '@backend/store/journal';
import { MemoryStore } from '@backend/store/store';
import { loadExamples } from '@backend/story/loading';
import { EngineFailure } from '@backend/workflow/failure';
import { mapValues } from 'lodash-es';

export interface Settings {
  /** Where the data are kept; "memory" keeps nothing. */
  dataDir: string;
  /** The key that enciphers passwords on their way here. */
  cipherKey: string;
  faults?: boolean;
  now?: () => Date;
  /** Hands over what the platform would send by mail or telephone. */
  deliver?: (to: string, text: string) => void;
  isPlain?: Internals['isPlain'];
}

export interface Backend extends Internals {
  /** False when the address is none of the back end's. */
  handle(request: IncomingMessage, response: ServerResponse): Promise<boolean>;
  stop(): void;
}

const OWN_ADDRESSES = /^\/(api|user)\//;
const FAULTS = '/api/_faults';
const MB = 1024 * 1024;
/** Files go to the disk as they come. JSON is read in one piece, while nobody else is answered. */
const LARGEST = { file: 200 * MB, json: 20 * MB, withoutSession: MB };

const services = import.meta.glob<ServiceModule>(
  ['/backend/**/services.ts', '/backend/**/services/*.ts', '!/backend/**/*.test.ts'],
  { eager: true },
);

export function startBackend(settings: Settings): Backend {
  const { dataDir, cipherKey, now = () => new Date(), deliver = () => {} } = settings;
  const store = new MemoryStore({ now, journal: dataDir === 'memory' ? undefined : new Journal(dataDir) });
  loadExamples(store, now());
  for (const { atStart } of Object.values(services)) atStart?.(store);
  const internals: Internals = {
    store,
    sessions: new Sessions(store, now),
    files: filesIn(dataDir),
    cipherKey,
    deliver,
    isPlain: settings.isPlain,
  };
  const router = new Router(services);
  const marks = new Marks(store);
  const faults = settings.faults ? new Faults() : undefined;
  const endAhead = workAhead(store, now);

  async function answer(request: IncomingMessage, response: ServerResponse, url: URL): Promise<unknown> {
    const method = request.method as Method;
    if (faults && url.pathname === FAULTS) {
      return faults.set(method === 'PUT' ? (bodyOf(await read(request, LARGEST.json), request) as Fault[]) : []);
    }
    const match = router.match(method, url.pathname);
    if (!match) throw new Refusal(404, refuse(404, `没有这个服务 / Nothing answers ${method} ${url.pathname}`));

    let user: SignedIn | undefined;
    const signedIn = () => {
      user ??= internals.sessions.userOf(tokenOf(request, url, match.isDownload));
      return user;
    };
    const { callers } = match;
    const isOpen = callers === 'anybody';
    if (!isOpen && !isAmong(signedIn(), callers)) throw forbidden();
    const raw = await read(request, isOpen ? LARGEST.withoutSession : isText(request) ? LARGEST.json : LARGEST.file);
    const path = url.pathname;
    const call: Call = {
      method,
      path,
      params: mapValues(match.params, decodeURIComponent),
      query: url.searchParams,
      headers: request.headers,
      body: bodyOf(raw, request),
      raw,
      get user() {
        return signedIn();
      },
      store: isOpen ? store : visibleTo({ user: signedIn(), method, path }, store),
      now,
      response,
      internals,
    };
    const mark = request.headers['idempotency-key'];
    if (typeof mark !== 'string' || !mark) return match.handler(call);
    const work = () => match.handler(call);
    if (isOpen) return marks.onceInSecret(`${method} ${path} ${mark}`, work);
    // A mark is its sender's own: nobody gets an answer with the mark of somebody else.
    return marks.once(`${signedIn().id} ${method} ${path} ${mark}`, work);
  }

  return {
    ...internals,
    async handle(request, response) {
      const url = new URL(`http://local${request.url}`);
      const isOwn = OWN_ADDRESSES.test(url.pathname) || router.match(request.method ?? '', url.pathname);
      if (!isOwn) return false;

      const fault = url.pathname === FAULTS ? undefined : faults?.next(request.method ?? '', request.url ?? '');
      if (fault && !fault.after && (await happen(fault, response))) return true;
      let status = 200;
      const content = await answer(request, response, url)
        .then(written)
        .catch((thrown: unknown) => {
          // What a process refuses is refused alike where a page asks before.
          const error = thrown instanceof EngineFailure ? unprocessable(thrown.both) : thrown;
          if (error instanceof Refusal) {
            status = error.status;
            return written(error.body);
          }
          // Without the query, which can hold a session token.
          if (!response.destroyed) console.error(`${request.method} ${url.pathname}`, error);
          status = 500;
          return written(refuse(50001, '操作失败'));
        });
      if (fault?.after && (await happen(fault, response))) return true;
      const sent = await packed(content, request);
      if (!response.headersSent && !response.destroyed) send(response, status, sent);
      return true;
    },
    stop() {
      endAhead();
      store.close();
    },
  };
}

/** The answer as it is sent. JSON has a greatest length, which a query can exceed. */
function written(result: unknown): Bytes {
  if (result instanceof Bytes) return result;
  try {
    return new Bytes(result === undefined ? '' : JSON.stringify(result), JSON_TYPE);
  } catch (error) {
    if (error instanceof RangeError)
      throw unprocessable('结果过大，请缩小范围 / The answer is too large: please narrow it');
    throw error;
  }
}

const JSON_TYPE = 'application/json; charset=utf-8';
const gzipped = promisify<InputType, ZlibOptions, Buffer>(gzip);
/** What fits into one packet gains nothing. */
const SMALL = 1400;

/** Lists and templates shrink to a tenth. Files are compressed in themselves, or read by those who don't expect it. */
async function packed(bytes: Bytes, { headers }: IncomingMessage): Promise<Bytes> {
  const { content, type } = bytes;
  const isPacked = type.startsWith('application/json') && content.length > SMALL;
  if (!isPacked || !/\bgzip\b/.test(String(headers['accept-encoding']))) return bytes;
  return new Bytes(await gzipped(content, { level: 4 }), type, { ...bytes.headers, 'content-encoding': 'gzip' });
}

function send(response: ServerResponse, status: number, { content, type, headers }: Bytes): void {
  response.writeHead(status, {
    'content-type': type,
    'content-length': Buffer.byteLength(content),
    'cache-control': 'no-store',
    ...protection,
    ...headers,
  });
  response.end(content);
}

/** Addresses that the browser or the phone opens by itself carry the token in their query. */
function tokenOf({ headers, method }: IncomingMessage, url: URL, isDownload: boolean): string {
  const { token } = headers;
  if (typeof token === 'string' && token) return token;
  const inQuery = method === 'GET' || isDownload ? url.searchParams.get('token') : null;
  if (!inQuery) throw sessionLost();
  return inQuery;
}

async function read(request: IncomingMessage, largest: number): Promise<Buffer> {
  const chunks: Buffer[] = [];
  let length = 0;
  // What is too large is still received, or the sender would take the end of the connection for a failure of it.
  for await (const chunk of request as AsyncIterable<Buffer>) {
    length += chunk.length;
    if (length <= largest) chunks.push(chunk);
    else chunks.length = 0;
  }
  if (length <= largest) return Buffer.concat(chunks);
  const most = `${largest / MB} MB`;
  throw new Refusal(422, refuse(50001, `内容过大，最多${most} / This is too large: ${most} at most`));
}

const isText = ({ headers }: IncomingMessage) => /json|text|urlencoded/.test(headers['content-type'] ?? 'text');

function bodyOf(raw: Buffer, request: IncomingMessage): unknown {
  if (!raw.length || !isText(request)) return undefined;
  const text = raw.toString();
  let body: unknown;
  try {
    body = JSON.parse(text);
  } catch {
    return text;
  }
  if (!isWithin(body)) throw unprocessable('内容嵌套过深 / This is nested too deeply');
  return body;
}
