/** "npm start": installs and builds what is missing or out of date, then serves client and back end. */
import './ready.mjs';
import { spawnSync } from 'node:child_process';
import { readdirSync, statSync } from 'node:fs';
import { join } from 'node:path';
import { fileURLToPath, pathToFileURL } from 'node:url';

const root = fileURLToPath(new URL('..', import.meta.url));
// The paths in PARTS are relative, so the project's folder must be the current one before any is
// looked up.
process.chdir(root);

const TOOLS = ['package-lock.json', 'vite.config.ts'];
const PARTS = [
  {
    built: 'dist/client/index.html',
    sources: ['src', 'public', 'index.html', 'main.html', 'unsupported.html', ...TOOLS],
    options: [],
  },
  {
    built: 'dist/backend/main.js',
    sources: ['backend', 'src', 'vite.backend.config.ts', ...TOOLS],
    options: ['--config', 'vite.backend.config.ts'],
  },
];

// Builds a part when its newest source is later than its built file: built at 500, a source at 501
// builds; 500 and 500 doesn't. A missing built file counts as 0.
for (const { built, sources, options } of PARTS) {
  if (changed(built) >= Math.max(...sources.map(newest))) continue;
  console.info(`Building ${built.split('/')[1]}…`);
  const vite = join(root, 'node_modules', 'vite', 'bin', 'vite.js');
  const { status } = spawnSync(process.execPath, [vite, 'build', '--logLevel', 'warn', ...options], {
    stdio: 'inherit',
  });
  if (status !== 0) process.exit(status ?? 1);
}

// Comes after the loop, since the file may only just have been built; it runs within this process.
await import(pathToFileURL(join(root, 'dist/backend/main.js')).href);

/** A folder changes when something in it appears or goes. */
function newest(path) {
  // Stops at 0 for a missing path, on which the plain statSync would throw.
  const own = changed(path);
  if (!own || !statSync(path).isDirectory()) return own;
  return Math.max(own, ...readdirSync(path).map((name) => newest(join(path, name))));
}

function changed(path) {
  return statSync(path, { throwIfNoEntry: false })?.mtimeMs ?? 0;
}
