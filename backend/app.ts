/** The back end as the settings of this process describe it. */
import type { IncomingMessage, ServerResponse } from 'node:http';
import { type Backend, startBackend } from './backend';

// While developing, this module is loaded afresh after every change; only one back end may hold the data.
const running = globalThis as { localBackend?: Backend };
running.localBackend?.stop();

const { DATA_DIR = 'data', CIPHER_KEY = 'local-dev', FAULTS } = process.env;

export const backend = startBackend({
  dataDir: DATA_DIR,
  cipherKey: CIPHER_KEY,
  faults: FAULTS === '1',
  deliver: (to, text) => console.info(`[${to}] ${text}`),
});
running.localBackend = backend;

export const handle = (request: IncomingMessage, response: ServerResponse): Promise<boolean> =>
  backend.handle(request, response);
