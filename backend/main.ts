/** Serves the built client and the back end together. */
import { createServer } from 'node:http';
import { fileURLToPath } from 'node:url';
import { serveFile } from '@backend/server/staticFiles';
import { EXAMPLE_PASSWORD } from '@backend/story/loading';

/**
 * Found from the place of this module, so the folder from which the process is started doesn't
 * matter.
 */
const CLIENT = fileURLToPath(new URL('../client', import.meta.url));
/**
 * Unless HOST says otherwise, only this machine can connect.
 */
const { PORT, HOST = '127.0.0.1' } = process.env;

/**
 * Imported at run time so that a failure to start can be caught: it prints its message and ends
 * with code 1.
 */
const { backend } = await import('./app').catch((error: Error) => {
  console.error(error.message);
  process.exit(1);
});

const server = createServer(async (request, response) => {
  try {
    // The back end goes first; what it doesn't handle is looked for among the client's files.
    if (!(await backend.handle(request, response))) await serveFile(CLIENT, request, response);
  } catch (error) {
    console.error(request.method, request.url?.split('?')[0], error);
    // Part of the answer may already be sent, so the connection is cut instead of starting another
    // answer.
    response.destroy();
  }
});

server.on('error', (error: NodeJS.ErrnoException) => {
  // Without PORT the next number is tried, 8001 after 8000, until one is free. A port that was
  // asked for isn't replaced.
  if (error.code === 'EADDRINUSE' && !PORT) return listen(port + 1);
  console.error(error.code === 'EADDRINUSE' ? `Port ${port} is taken; choose another with PORT.` : error.message);
  process.exit(1);
});

server.on('listening', () => {
  console.info(`
  http://localhost:${port}

  Example sign-ins, all with the password ${EXAMPLE_PASSWORD}
    admin      administrator
    zhangwei   account manager of leases          huangbo    of factoring
    zhoumin    head of the division               lina       credit analyst
    hejun      chief risk officer, works in two organisations
    chenjing   operations                         gaofei     head of operations
    wangqiang  finance                            tangli     chief financial officer
    partner    business partner
    BP1001     business partner without a password: the code sent to the telephone appears here
`);
});

/**
 * An absent PORT, 0 or something that isn't a number gives 8000.
 */
let port = Number(PORT) || 8000;
function listen(on: number): void {
  // Kept for the message and for the next attempt.
  port = on;
  server.listen(port, HOST);
}
listen(port);

for (const signal of ['SIGINT', 'SIGTERM'] as const) {
  process.on(signal, () => {
    backend.stop();
    process.exit(0);
  });
}
