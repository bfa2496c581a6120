/** Installs the packages that package-lock.json asks for, if they aren't there. Needs nothing but Node and npm. */
import { spawnSync } from 'node:child_process';
import { readFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';

const root = fileURLToPath(new URL('..', import.meta.url));

const [major = 0, minor = 0] = process.versions.node.split('.').map(Number);
if (major < 20 || (major === 20 && minor < 19)) {
  console.error(`This project needs Node.js 20.19 or later; this is ${process.version}.`);
  process.exit(1);
}

if (!isInstalled()) {
  console.info('Installing the packages…');
  // Within "npm start" npm says where it is; otherwise the shell finds it.
  const npm = process.env.npm_execpath;
  const { status } = npm?.endsWith('.js')
    ? spawnSync(process.execPath, [npm, 'ci', '--loglevel=error'], { cwd: root, stdio: 'inherit' })
    : spawnSync('npm ci --loglevel=error', { cwd: root, stdio: 'inherit', shell: true });
  if (status !== 0) process.exit(status ?? 1);
}

/** npm notes what it installed in the form of package-lock.json; packages for other platforms aren't in it. */
function isInstalled() {
  const wanted = Object.entries(packagesIn('package-lock.json'));
  const installed = packagesIn('node_modules/.package-lock.json');
  return wanted.every(([path, { version, optional }]) => !path || optional || installed[path]?.version === version);
}

function packagesIn(file) {
  try {
    return JSON.parse(readFileSync(`${root}/${file}`, 'utf8')).packages;
  } catch {
    return {};
  }
}
