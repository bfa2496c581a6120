/** Sends one request below the server's base address and says what came of it; it always settles. */
import { settings } from '@/core/settings';
import { RequestFailure } from './failure';
import { markWrite } from './marks';
import { failureOfStatus, forcedSignOut, routeFailure } from './routing';
import { keepSession, noteActivity, sessionValue } from './session';
import { tellActivity } from './windows';

export interface RequestOptions {
  method?: 'GET' | 'POST' | 'PUT' | 'DELETE';
  headers?: Record<string, string>;
  /** A record goes as JSON, a text unchanged, form data as a multipart form. */
  body?: unknown;
  /** Another name for `body`. */
  data?: unknown;
  /** The caller tells the user itself, as the sign-in page does: no notice, no dialog and no exception page. */
  quiet?: boolean;
  /**
   * The screen holds what the user typed, so no exception page takes its place: the caller tells the failure. Only a
   * session that has ended is still told here.
   */
  stays?: boolean;
  /**
   * What this write makes or completes, which happens once: a page its document, a work item its operation. After a lost
   * answer the next try is answered with what the first has made, even if its content is another one by now.
   */
  once?: object;
}

export const QUIET = { quiet: true };
export const STAYS = { stays: true };

export type Outcome = { ok: true; body: unknown } | { ok: false; failure: RequestFailure; response?: Response };

export async function send(path: string, options: RequestOptions = {}): Promise<Outcome> {
  if (!isBelowServer(path)) return { ok: false, failure: new RequestFailure('refused') };
  const tell = (failure: RequestFailure, response?: Response) =>
    options.quiet || (options.stays && failure.kind !== 'session') ? failure : routeFailure(failure, response);
  const token = sessionValue('currentToken');
  /** The session was given up meanwhile, or followed by a new one: what concerns it concerns nobody any more. */
  const isLate = () => token !== sessionValue('currentToken');
  const { method = 'GET', once } = options;
  const { headers, body: content } = contentOf(options);
  const write = method === 'GET' ? undefined : markWrite(`${method} ${path}`, once ?? content ?? '');
  if (write) headers['Idempotency-Key'] = write.mark;
  let response: Response;
  try {
    response = await fetch(settings.nginxAddress + path, { method, headers, body: content });
  } catch {
    write?.lose();
    return { ok: false, failure: tell(new RequestFailure('offline')) };
  }
  noteActivity();
  if (!response.ok) {
    // A gateway that gave up on the server says nothing about the work.
    if (response.status === 502 || response.status === 504) write?.lose();
    else write?.settle();
    const failure = failureOfStatus(response.status);
    if (failure?.kind === 'session' && isLate()) return { ok: false, failure };
    if (failure) return { ok: false, failure: tell(failure, response) };
    return { ok: false, failure: new RequestFailure('refused', { status: response.status }), response };
  }
  try {
    const body = await bodyOf(response);
    write?.settle();
    const isForgotten = path === '/user/token' && isLate();
    if (path.startsWith('/user') && !isForgotten && keepSession(body)) forcedSignOut.cancel();
    tellActivity();
    return { ok: true, body };
  } catch {
    // The connection broke within the answer, or a gateway answered with a page of its own.
    write?.lose();
    return { ok: false, failure: tell(new RequestFailure('offline', { status: response.status })) };
  }
}

/** The session token travels with every request, so an address from stored configuration must not lead elsewhere. */
export function isBelowServer(path: string): boolean {
  // Browsers leave out tabs and line ends: "/", a tab and "/" lead to another host as "//" does.
  const isBelow = /^\/(?![\t\r\n]*[/\\])/.test(path);
  if (!isBelow) console.error('an address must begin with exactly one "/"', path);
  return isBelow;
}

function contentOf({ headers, body, data }: RequestOptions): { headers: Record<string, string>; body?: BodyInit } {
  const content = body ?? data;
  const token = sessionValue('currentToken');
  const own: Record<string, string> = token ? { token } : {};
  if (content === undefined || content === null) return { headers: { ...own, ...headers } };
  if (content instanceof FormData) return { headers: { ...own, ...headers }, body: content };
  return {
    headers: { ...own, 'Content-Type': 'application/json', ...headers },
    body: typeof content === 'string' ? content : JSON.stringify(content),
  };
}

/** An empty body is no value, the honest "none found". */
async function bodyOf(response: Response): Promise<unknown> {
  const text = await response.text();
  if (!text) return undefined;
  try {
    return JSON.parse(text) as unknown;
  } catch (error) {
    if (response.headers.get('content-type')?.includes('html')) throw error;
    return text;
  }
}
