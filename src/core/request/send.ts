/** Sends one request below the server's base address and says what came of it; it always settles. */
import { settings } from '@/core/settings';
import { RequestFailure, withWords } from './failure';
import { fetchWhole, isFromServer, type Waiting } from './fetching';
import { isReading } from './reading';
import { noteWrite } from './renewal';
import { failureOfStatus, forcedSignOut, routeFailure } from './routing';
import { keepSession, noteActivity, sessionValue } from './session';
import { tellActivity } from './windows';

export interface RequestOptions extends Waiting {
  method?: 'GET' | 'POST' | 'PUT' | 'DELETE';
  headers?: Record<string, string>;
  /** A record goes as JSON, a text unchanged, form data as a multipart form. */
  body?: unknown;
  /** Another name for `body`. */
  data?: unknown;
  /** The caller tells the user itself, as the sign-in page does: no notice and no dialog. */
  quiet?: boolean;
  /** The caller tells the failure in its own place; only a session that has ended is still told here. */
  stays?: boolean;
}

/** With the revision that a change was made from, the server refuses it when somebody else was faster. */
export const madeFrom = ({ revision }: { revision?: string }): Pick<RequestOptions, 'headers'> =>
  revision ? { headers: { 'If-Match': `"${revision}"` } } : {};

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
  const isWrite = !path.startsWith('/user') && !isReading(path, options.method);
  if (isWrite) noteWrite();
  // Without a network nothing has left.
  const isLost = isWrite && globalThis.navigator?.onLine !== false;
  const lost = ({ kind, details }: RequestFailure) => new RequestFailure(kind, { ...details, isLost });
  let response: Response;
  try {
    response = await fetchWhole(
      settings.nginxAddress + path,
      { method: options.method, ...contentOf(options) },
      options,
    );
  } catch (failure) {
    return { ok: false, failure: tell(lost(failure as RequestFailure)) };
  }
  noteActivity();
  if (!response.ok) {
    const failure = failureOfStatus(response.status);
    if (failure?.kind === 'session' && isLate()) return { ok: false, failure };
    // Whose it is to do this stands in the answer.
    if (failure?.kind === 'forbidden') return { ok: false, failure: tell(await withWords(failure, response)) };
    if (failure?.kind === 'server' && !isFromServer(response)) return { ok: false, failure: tell(lost(failure)) };
    if (failure) return { ok: false, failure: tell(failure, response) };
    return { ok: false, failure: new RequestFailure('refused', { status: response.status }), response };
  }
  try {
    const body = await bodyOf(response);
    const isForgotten = path === '/user/token' && isLate();
    if (path.startsWith('/user') && !isForgotten && keepSession(body)) forcedSignOut.cancel();
    tellActivity();
    return { ok: true, body };
  } catch {
    // A gateway answered with a page of its own.
    return { ok: false, failure: tell(lost(new RequestFailure('offline', { status: response.status }))) };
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
