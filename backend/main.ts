/** Serves the built client and the back end together. */
import { createReadStream } from 'node:fs';
import { stat } from 'node:fs/promises';
import { createServer, type ServerResponse } from 'node:http';
import { extname, join, normalize, sep } from 'node:path';
import { fileURLToPath } from 'node:url';
import { EXAMPLE_PASSWORD } from './examples';

const CLIENT = fileURLToPath(new URL('../client', import.meta.url));
const { PORT, HOST = '127.0.0.1' } = process.env;

const { backend } = await import('./app').catch((error: Error) => {
  console.error(error.message);
  process.exit(1);
});

const server = createServer(async (request, response) => {
  try {
    if (!(await backend.handle(request, response))) await serveFile(request.url ?? '/', response);
  } catch (error) {
    console.error(`${request.method} ${request.url}`, error);
    response.destroy();
  }
});

server.on('error', (error: NodeJS.ErrnoException) => {
  if (error.code === 'EADDRINUSE' && !PORT) return listen(port + 1);
  console.error(error.code === 'EADDRINUSE' ? `Port ${port} is taken; choose another with PORT.` : error.message);
  process.exit(1);
});

server.on('listening', () => {
  console.info(`
  http://localhost:${port}

  Example sign-ins, all with the password ${EXAMPLE_PASSWORD}
    admin      administrator
    zhangwei   client manager
    lina       risk management, works in two organisations
    partner    business partner
    BP1001     business partner without a password: the code sent to the telephone appears here
`);
});

let port = Number(PORT) || 8000;
function listen(on: number): void {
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

const TYPES: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.css': 'text/css; charset=utf-8',
  '.json': 'application/json; charset=utf-8',
  '.svg': 'image/svg+xml',
  '.png': 'image/png',
  '.jpg': 'image/jpeg',
  '.gif': 'image/gif',
  '.ico': 'image/x-icon',
  '.woff2': 'font/woff2',
  '.woff': 'font/woff',
  '.ttf': 'font/ttf',
  '.wasm': 'application/wasm',
  '.pdf': 'application/pdf',
};

async function serveFile(address: string, response: ServerResponse): Promise<void> {
  const path = address.split(/[?#]/)[0] ?? '/';
  const file = normalize(join(CLIENT, decode(path.endsWith('/') ? `${path}index.html` : path)));
  const found = file.startsWith(CLIENT + sep) ? await stat(file).catch(() => undefined) : undefined;
  if (!found?.isFile()) {
    response.writeHead(404, { 'content-type': 'text/plain; charset=utf-8' }).end('找不到页面 / Not found');
    return;
  }
  response.writeHead(200, {
    'content-type': TYPES[extname(file)] ?? 'application/octet-stream',
    'content-length': found.size,
    // The names of built files change with their content.
    'cache-control': path.startsWith('/assets/') ? 'max-age=31536000, immutable' : 'no-cache',
  });
  createReadStream(file).pipe(response);
}

function decode(path: string): string {
  try {
    return decodeURIComponent(path);
  } catch {
    return '';
  }
}
