/** Serves the files of the built client. */
import { createReadStream } from 'node:fs';
import { readFile, stat } from 'node:fs/promises';
import type { ServerResponse } from 'node:http';
import { extname, join, normalize, sep } from 'node:path';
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
 * Answers with one file of the folder or a 404. The folder must come normalized and without a
 * separator at its end, or no file would match.
 */
export async function serveFile(folder: string, address: string, response: ServerResponse): Promise<void> {
  // The query is cut off before decoding, so an encoded question mark stays part of a file's name.
  const path = address.split(/[?#]/)[0] ?? '/';
  const file = normalize(join(folder, decode(path.endsWith('/') ? `${path}index.html` : path)));
  // Checked after normalize has resolved the dots. The separator matters: /srv/app-old begins with
  // /srv/app but lies outside it.
  const found = file.startsWith(folder + sep) ? await stat(file).catch(() => undefined) : undefined;
  if (!found?.isFile()) {
    response
      .writeHead(404, { ...protection, 'content-type': 'text/plain; charset=utf-8' })
      .end('找不到页面 / Not found');
    return;
  }
  response.writeHead(200, {
    ...protection,
    ...(extname(file) === '.html' && { 'content-security-policy': await policyOf(folder, file) }),
    'content-type': TYPES[extname(file)] ?? 'application/octet-stream',
    'content-length': found.size,
    // The names of built files change with their content.
    'cache-control': path.startsWith('/assets/') ? 'max-age=31536000, immutable' : 'no-cache',
  });
  createReadStream(file).pipe(response);
}

/**
 * Reads page and settings anew for each page served, so the policy fits their present content.
 * Without settings.js it rests on the page alone.
 */
async function policyOf(folder: string, file: string): Promise<string> {
  const settings = await readFile(join(folder, 'settings.js'), 'utf8').catch(() => '');
  return pagePolicy(await readFile(file, 'utf8'), settings);
}

/**
 * A malformed escape such as %zz makes decodeURIComponent throw; caught here, the request ends in
 * the 404.
 */
function decode(path: string): string {
  try {
    return decodeURIComponent(path);
  } catch {
    return '';
  }
}
