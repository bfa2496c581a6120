/** Starts a back end of its own for a test: in this process, on a free port, with data that end with it. */
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import type { Store } from '@backend/server/contract';
import type { Fault } from '@backend/server/faults';
import { serveFile } from '@backend/server/staticFiles';
import { EXAMPLE_PASSWORD } from '@backend/story/loading';
import { encipher } from '@/core/cipher';
import type { SessionValues } from '@/core/request';
import { startBackend as start } from './backend';

const cipherKey = 'local-dev';
/** Tests may put something else in its place, to see what the client sends. */
const { fetch } = globalThis;

export interface TestBackend {
  url: string;
  store: Store;
  /** What was sent by mail or telephone. */
  sent: { to: string; text: string }[];
  /** A session of this example user, which ends the user's earlier one. */
  startSession(username: string): Promise<SessionValues>;
  /** The headers of such a session. */
  signIn(username: string): Promise<Record<string, string>>;
  /** Asks as this user, each time in the same session: `ask('lina', 'PUT /api/…', body)`, which is JSON or a form. */
  ask(username: string, request: string, body?: unknown): Promise<Response>;
  /** Lets requests fail until the next call; without faults all are answered again. */
  fail(...faults: Fault[]): Promise<void>;
  stop(): Promise<void>;
}

/** An upload with the values that its screen sends along. */
export function fileWith(links: object): FormData {
  const form = new FormData();
  for (const [name, value] of Object.entries(links)) form.set(name, value);
  form.set('file', new File(['?'], 'paper.pdf'));
  return form;
}

/**
 * How the processes of an area are tried (rights.test.ts), by their keys: the users through whose hands one goes until it
 * ends well, or with that what it needs besides. They stand in its `trials.ts`.
 */
export type Trials = Readonly<Record<string, string | Trial>>;

interface Trial {
  hands: string;
  /** What it is begun with. */
  given?: object | ((store: Store) => object);
  /** It begins on this, which is in force and stays so whatever comes of it. */
  chosen?: object;
  /** What its document has to say. */
  filledIn?: object;
  /** What was applied for in vain is gone. */
  leavesNothing?: true;
}

export async function startBackend({
  dataDir = 'memory',
  now,
  client,
  isPlain,
}: {
  dataDir?: string;
  now?: () => Date;
  /** The folder of a built client, which is then served beside. */
  client?: string;
  /** Its workflow engine sends no more than that of any installation. */
  isPlain?: boolean;
} = {}): Promise<TestBackend> {
  const sent: TestBackend['sent'] = [];
  const backend = start({
    dataDir,
    cipherKey,
    faults: true,
    now,
    isPlain,
    deliver: (to, text) => sent.push({ to, text }),
  });
  const server = createServer(async (request, response) => {
    if (await backend.handle(request, response)) return;
    if (client) await serveFile(client, request, response);
    else response.writeHead(404).end();
  });
  await new Promise<void>((listening) => server.listen(0, '127.0.0.1', listening));
  const url = `http://127.0.0.1:${(server.address() as AddressInfo).port}`;

  async function startSession(username: string): Promise<SessionValues> {
    const response = await fetch(`${url}/user/login?forceLogin=1`, {
      method: 'POST',
      body: JSON.stringify({ username, password: encipher(EXAMPLE_PASSWORD, cipherKey) }),
    });
    const reply = (await response.json()) as { message: string; data?: { session?: SessionValues } };
    if (!reply.data?.session) throw new Error(`${username} could not sign in: ${reply.message}`);
    return reply.data.session;
  }

  async function signIn(username: string): Promise<Record<string, string>> {
    const { currentToken } = await startSession(username);
    return { token: currentToken, 'Content-Type': 'application/json' };
  }
  const sessions = new Map<string, Promise<Record<string, string>>>();
  function sessionOf(username: string): Promise<Record<string, string>> {
    // Another sign-in would end the first.
    const session = sessions.get(username) ?? signIn(username);
    sessions.set(username, session);
    return session;
  }

  return {
    url,
    store: backend.store,
    sent,
    startSession,
    signIn,
    async ask(username, request, body) {
      const [method, path] = request.split(' ');
      const headers = await sessionOf(username);
      const sent =
        body instanceof FormData
          ? { headers: { token: headers.token ?? '' }, body }
          : { headers, body: JSON.stringify(body) };
      return fetch(`${url}${path}`, { method, ...sent });
    },
    async fail(...faults) {
      await fetch(`${url}/api/_faults`, { method: 'PUT', body: JSON.stringify(faults) });
    },
    async stop() {
      server.closeAllConnections();
      await new Promise((closed) => server.close(closed));
      backend.stop();
    },
  };
}
