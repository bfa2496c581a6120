/** Serves the files of the built client. */
import { createReadStream } from 'node:fs';
import { readFile, stat } from 'node:fs/promises';
import type { IncomingMessage, ServerResponse } from 'node:http';
import { extname, join, normalize, sep } from 'node:path';
import { promisify } from 'node:util';
import { gzip } from 'node:zlib';
import { pagePolicy, protection } from './protection';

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

/**
 * The anchor holds for "text" alone: json and svg count anywhere, so application/json and
 * image/svg+xml are compressed, while PNG, fonts and wasm go out as they are.
 */
const TEXTS = /^text|json|svg/;
const gzipped = promisify(gzip);

/** What was sent compressed once, by the file and its time. A built client is some megabytes. */
const compressed = new Map<string, Promise<Buffer>>();

/**
 * Answers with a file of the folder, or with 404. The folder must come normalized and without a
 * separator at its end, or the prefix check turns down every file.
 */
export async function serveFile(folder: string, request: IncomingMessage, response: ServerResponse): Promise<void> {
  const path = (request.url ?? '/').split(/[?#]/)[0] ?? '/';
  // Decoding comes before normalizing, so that encoded dots are resolved, too: /%2e%2e/x ends
  // outside the folder, fails the prefix check and gets a 404 before the disk is asked.
  const file = normalize(join(folder, decode(path.endsWith('/') ? `${path}index.html` : path)));
  const found = file.startsWith(folder + sep) ? await stat(file).catch(() => undefined) : undefined;
  if (!found?.isFile()) {
    response
      .writeHead(404, { ...protection, 'content-type': 'text/plain; charset=utf-8' })
      .end('找不到页面 / Not found');
    return;
  }
  const type = TYPES[extname(file)] ?? 'application/octet-stream';
  const isCompressed = TEXTS.test(type) && /\bgzip\b/.test(String(request.headers['accept-encoding']));
  const content = isCompressed ? await compress(file, found.mtimeMs) : undefined;
  // The page's own policy is spread after the common headers and replaces theirs; for other files
  // that spread adds nothing.
  response.writeHead(200, {
    ...protection,
    ...(extname(file) === '.html' && { 'content-security-policy': await policyOf(folder, file) }),
    'content-type': type,
    'content-length': content?.length ?? found.size,
    ...(content && { 'content-encoding': 'gzip' }),
    vary: 'accept-encoding',
    // The names of built files change with their content.
    'cache-control': path.startsWith('/assets/') ? 'max-age=31536000, immutable' : 'no-cache',
  });
  if (content) response.end(content);
  else createReadStream(file).pipe(response);
}

/**
 * Keeps the promise rather than the result, so requests that come while a file is being compressed
 * share that work. A changed time makes a new key, and with it a new compression.
 */
function compress(file: string, time: number): Promise<Buffer> {
  const key = `${file} ${time}`;
  const known = compressed.get(key) ?? readFile(file).then((content) => gzipped(content));
  compressed.set(key, known);
  return known;
}

async function policyOf(folder: string, file: string): Promise<string> {
  const settings = await readFile(join(folder, 'settings.js'), 'utf8').catch(() => '');
  return pagePolicy(await readFile(file, 'utf8'), settings);
}

function decode(path: string): string {
  try {
    return decodeURIComponent(path);
  } catch {
    return '';
  }
}
