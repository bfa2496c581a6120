/** Finds the browser for the journeys, and gets one where there is none. */
import { spawnSync } from 'node:child_process';
import { accessSync, constants } from 'node:fs';
import { delimiter, join } from 'node:path';

/** The one without a window comes first: journeys take half the time in it. */
const NAMES = ['chromium-headless-shell', 'chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable'];
const PACKAGES = ['chromium-headless-shell', 'fonts-noto-cjk'];

/** CHROMIUM_PATH, else the first one on the PATH. Without any the driver starts the one that it has downloaded. */
export function findBrowser() {
  const { CHROMIUM_PATH, PATH = '' } = process.env;
  if (CHROMIUM_PATH) return CHROMIUM_PATH;
  const places = PATH.split(delimiter).flatMap((folder) => NAMES.map((name) => join(folder, name)));
  return places.find(isExecutable);
}

function isExecutable(path) {
  try {
    accessSync(path, constants.X_OK);
    return true;
  } catch {
    return false;
  }
}

/** Answers why there is no browser, if it could not get one. */
export function provideBrowser() {
  const isRoot = process.getuid?.() === 0;
  if (findBrowser() || (isRoot && installPackages())) return undefined;
  // Says what it downloads, and to where; nothing when it is there already.
  const download = ['node_modules/playwright-core/cli.js', 'install', '--only-shell', 'chromium'];
  const { status } = spawnSync(process.execPath, isRoot ? [...download, '--with-deps'] : download, {
    stdio: 'inherit',
  });
  if (status === 0) return undefined;
  return `There is no Chromium on this machine, and none could be installed. Install one (Debian: apt-get install ${PACKAGES.join(' ')}) or name it in CHROMIUM_PATH.`;
}

function installPackages() {
  const aptGet = (...args) =>
    spawnSync('apt-get', args, {
      stdio: ['ignore', 'ignore', 'inherit'],
      env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' },
    }).status === 0;
  console.info(`There is no Chromium on this machine. Installing Debian's packages ${PACKAGES.join(' and ')}…`);
  return aptGet('update') && aptGet('install', '-y', '--no-install-recommends', ...PACKAGES);
}
