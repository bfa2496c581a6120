/** How every request leaves: a write bears its mark, and nothing waits for ever. */
import { RequestFailure } from './failure';
import { markWrite } from './marks';

export interface Waiting {
  /**
   * What this write happens once for: the page that creates a document, the task that an operation ends. After a lost
   * answer the next try is answered with what the first has made, even if its content is another one by now. It also
   * tells a GET that does more than read, as those that run batch jobs.
   */
  once?: object | string;
  /** Milliseconds without a word from the server after which the request ends; a minute unless it is known to take long. */
  patience?: number;
}

const MINUTE = 60_000;
/** For exports, generated documents and batch jobs. */
export const SLOW = { patience: 15 * MINUTE };

/** The browser's `fetch`, with an answer that has arrived as a whole. Rejects when none did. */
export async function fetchWhole(
  url: string,
  { method = 'GET', headers, ...init }: RequestInit & { headers?: Record<string, string> },
  { once, patience }: Waiting = {},
): Promise<Response> {
  // The same content for another state of a document is another write.
  const address = `${method} ${url} ${headers?.['If-Match'] ?? ''}`;
  const write = method === 'GET' && once === undefined ? undefined : markWrite(address, init.body, once);
  const silence = new Silence(patience);
  const { signal } = silence;
  try {
    const how = { ...init, ...keepingToServer(url), method, headers: { ...headers, ...write?.headers }, signal };
    const response = await fetch(url, how);
    const answer = await readWhole(response, silence);
    if (isFromServer(answer)) write?.settle();
    else write?.lose();
    return answer;
  } catch (error) {
    write?.lose();
    throw error instanceof RequestFailure ? error : new RequestFailure('offline');
  } finally {
    silence.end();
  }
}

/** A redirect takes the header with the session token along, so it is followed within the own origin only. */
const keepingToServer = (url: string): RequestInit =>
  url.startsWith('/') || url.startsWith(`${globalThis.location?.origin}/`)
    ? { mode: 'same-origin' }
    : { redirect: 'error' };

/** A gateway that gave up on the server, or answers with a page of its own, says nothing about the work. */
export const isFromServer = ({ status, headers }: Response) =>
  status !== 502 && status !== 504 && !headers.get('content-type')?.includes('html');

async function readWhole(response: Response, silence: Silence): Promise<Response> {
  if (!response.body) return response;
  const parts: Uint8Array<ArrayBuffer>[] = [];
  for (const reader = response.body.getReader(); ; ) {
    silence.broken();
    const { done, value } = await reader.read();
    if (done) return new Response(new Blob(parts), response);
    parts.push(value);
  }
}

/** Ends what it watches when nothing was heard for too long. */
export class Silence {
  readonly #controller = new AbortController();
  readonly #patience: number;
  #timer: ReturnType<typeof setTimeout> | undefined;

  constructor(patience = MINUTE) {
    this.#patience = patience;
    this.broken();
  }

  get signal(): AbortSignal {
    return this.#controller.signal;
  }

  broken(): void {
    this.end();
    this.#timer = setTimeout(() => this.#controller.abort(new RequestFailure('silent')), this.#patience);
  }

  end(): void {
    clearTimeout(this.#timer);
  }
}
