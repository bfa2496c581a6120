/**
 * Lets chosen requests fail, to see how the client takes it: PUT /api/_faults with a list of faults, DELETE to end them.
 * Only there when the setting FAULTS is "1".
 *
 *   curl -X PUT localhost:8000/api/_faults -d '[{ "path": "/document$", "method": "PUT", "status": 500, "times": 1 }]'
 *
 * A sign-in from another place is the status 401 with the body { "code": 401003 }.
 */
import type { ServerResponse } from 'node:http';
import { setTimeout as wait } from 'node:timers/promises';

export interface Fault {
  /** Text of a regular expression for the path, with or without its query. */
  path: string;
  method?: string;
  status?: number;
  body?: unknown;
  /** Milliseconds to wait; a fault that says nothing else is answered normally afterwards. */
  delay?: number;
  /** Breaks the connection instead of answering, so that the client hears of a failure. */
  drop?: boolean;
  /** Ends the connection without a word, as a network does: a browser then sends the request again by itself. */
  cut?: boolean;
  /** Does the work first, so that only the answer is lost. */
  after?: boolean;
  /** How often it happens; without it, until the faults are ended. */
  times?: number;
}

export class Faults {
  #list: (Fault & { shape: RegExp })[] = [];

  set(list: readonly Fault[]): void {
    this.#list = list.map((fault) => ({ ...fault, shape: new RegExp(fault.path) }));
  }

  next(method: string, address: string): Fault | undefined {
    const [path = ''] = address.split('?');
    const fault = this.#list.find(
      ({ shape, method: own, times = 1 }) =>
        times > 0 && (!own || own === method) && (shape.test(path) || shape.test(address)),
    );
    if (fault?.times) fault.times -= 1;
    return fault;
  }
}

/** What no browser takes for an answer, nor for a connection that merely ended. */
const BROKEN_ANSWER = 'HTTP/1.1 200 OK\r\ncontent-length: 1\r\ncontent-length: 2\r\n\r\n';

/** True when the fault took the place of an answer. */
export async function happen({ delay, drop, cut, status, body }: Fault, response: ServerResponse): Promise<boolean> {
  if (delay) await wait(delay);
  if (drop) {
    response.socket?.end(BROKEN_ANSWER);
    return true;
  }
  if (cut) {
    response.socket?.destroy();
    return true;
  }
  if (!status) return false;
  response.writeHead(status, { 'content-type': 'application/json; charset=utf-8' });
  response.end(JSON.stringify(body ?? { code: status, message: `tried on purpose: ${status}` }));
  return true;
}
