/** What the client's unit tests share. Journeys in a real browser have `startClient` of e2e/harness.ts. */
import { startBackend, type TestBackend } from '@backend/testing';
import { afterAll, beforeAll, vi } from 'vitest';
import { keepSession } from '@/core/request/session';

/** A browser's storage, where a test runs without a browser. */
export function memoryStorage(): Pick<Storage, 'getItem' | 'setItem' | 'removeItem'> {
  const values = new Map<string, string>();
  return {
    getItem: (key) => values.get(key) ?? null,
    setItem: (key, value) => void values.set(key, value),
    removeItem: (key) => void values.delete(key),
  };
}

interface Server {
  /** There from the first test on, and in hooks that follow. */
  readonly backend: TestBackend;
  /** Goes on as this example user, or with a fresh session. */
  signIn(username?: string): Promise<void>;
}

/**
 * Call it at the top of a test file: requests reach a back end of the file's own, with the example data, and an example
 * user is signed in.
 */
export function startServer({ user = 'admin', now }: { user?: string; now?: () => Date } = {}): Server {
  let backend: TestBackend;
  const signIn = async (username = user) => {
    keepSession({ data: { session: await backend.startSession(username) } });
  };
  beforeAll(async () => {
    backend = await startBackend({ now });
    vi.stubGlobal('sessionStorage', memoryStorage());
    vi.stubGlobal('nginxAddress', backend.url);
    await signIn();
  });
  afterAll(async () => {
    vi.unstubAllGlobals();
    await backend.stop();
  });
  return {
    get backend() {
      return backend;
    },
    signIn,
  };
}
