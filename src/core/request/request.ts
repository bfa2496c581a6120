import { appendQueryString } from '@/core/routing/addresses';
import { isHeldBack } from './checks';
import { RequestFailure, withWords } from './failure';
import { checkConfigured, checkReading } from './reading';
import { type Outcome, type RequestOptions, STAYS, send } from './send';

/**
 * What the loose calls resolve with: the body; nothing after a failure that the user was told of, and for an empty
 * body; the raw reply for the statuses that nobody told of (400, 422 to 499, 505 and above).
 */
export type Loose<T> = T | Response | undefined;

async function exchange(path: string, options?: RequestOptions): Promise<Outcome> {
  if (await isHeldBack(path)) return { ok: false, failure: new RequestFailure('session', { told: true }) };
  return send(path, options);
}

async function loosely<T = unknown>(path: string, options?: RequestOptions): Promise<Loose<T>> {
  const outcome = await exchange(path, options);
  return outcome.ok ? (outcome.body as T) : outcome.response;
}

const by =
  (method: RequestOptions['method']) =>
  <T = unknown>(path: string, options?: RequestOptions) =>
    loosely<T>(path, { ...options, method });

export const get = by('GET');
export const post = by('POST');
export const put = by('PUT');
/** Called `delete` where modules allow it. */
export const remove = by('DELETE');

/** For calls whose empty answer harms nobody: rows, labels, options. */
export const request = Object.assign(loosely, { get, post, put, delete: remove });

/** Resolves with the body of a success only; rejects otherwise with a `RequestFailure`, which the caller tells. */
export async function strictRequest<T = unknown>(path: string, options?: RequestOptions): Promise<T> {
  const outcome = await exchange(path, { ...STAYS, ...options });
  if (outcome.ok) return outcome.body as T;
  if (!outcome.response) throw outcome.failure;
  throw await withWords(outcome.failure, outcome.response);
}

/**
 * Asks an address that stored configuration names: the values travel in the address of a GET, otherwise in the body.
 * The screen stays, so the caller tells the failure.
 */
export async function askConfigured(url: string, method: string, values: object): Promise<unknown> {
  checkConfigured(url, method);
  const verb = method.toUpperCase() as RequestOptions['method'];
  return verb === 'GET'
    ? strictRequest(appendQueryString(url, values))
    : strictRequest(url, { method: verb, body: values });
}

/** The same for what a screen shows: such an address must only read. */
export async function readConfigured(url: string, method: string, values: object): Promise<unknown> {
  checkReading(url, method);
  return askConfigured(url, method, values);
}

/** The reply envelope of the services that are not document stores. */
export interface Envelope<T = unknown> {
  code: number;
  message?: string;
  msg?: string;
  data: T;
}

/** The data of an envelope that reports success; a business refusal inside a 200 reply rejects like any other. */
export async function strictData<T = unknown>(path: string, options?: RequestOptions): Promise<T> {
  const reply = await strictRequest<Envelope<T> | undefined>(path, options);
  if (reply && reply.code === 200) return reply.data;
  throw new RequestFailure('refused', {
    status: 200,
    code: reply?.code,
    said: reply?.message ?? reply?.msg,
    body: reply,
  });
}
