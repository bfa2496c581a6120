/**
 * "npm test": every check there is. Types, lint and build count as one each, tests by their number. What failed is
 * printed; the last line is the sum.
 */
import './ready.mjs';
import { spawn } from 'node:child_process';
import { mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { provideBrowser } from './browser.mjs';

process.chdir(fileURLToPath(new URL('..', import.meta.url)));
const results = mkdtempSync(join(tmpdir(), 'tests-'));
const sum = { passed: 0, failed: 0 };

function note(name, { passed, failed, output = '' }) {
  sum.passed += passed;
  sum.failed += failed;
  if (failed) console.log(`\n${output.trim()}\n`);
  console.log(`${name}: ${passed} passed${failed ? `, ${failed} failed` : ''}`);
}

/** Runs a package's command; resolves with its exit code and all it printed. */
function run(script, ...args) {
  return new Promise((resolve) => {
    const child = spawn(process.execPath, [join('node_modules', script), ...args], {
      env: { ...process.env, FORCE_COLOR: '0' },
    });
    let output = '';
    for (const stream of [child.stdout, child.stderr]) stream.on('data', (text) => (output += text));
    child.on('close', (code) => resolve({ code, output }));
  });
}

async function check(name, ...commands) {
  for (const command of commands) {
    const { code, output } = await run(...command);
    if (code !== 0) return note(name, { passed: 0, failed: 1, output });
  }
  note(name, { passed: 1, failed: 0 });
}

/** A file that crashed has no tests to count, and a skipped test hasn't passed. */
async function tests(name, project) {
  const file = join(results, `${project}.json`);
  const reporters = ['--reporter=dot', '--reporter=json', `--outputFile.json=${file}`];
  const { code, output } = await run('vitest/vitest.mjs', 'run', '--project', project, ...reporters);
  const { numPassedTests: passed = 0, numFailedTests = 0, testResults = [] } = read(file);
  const crashed = testResults.filter(
    ({ status, assertionResults }) => status === 'failed' && !assertionResults.some(hasFailed),
  );
  const failed = numFailedTests + crashed.length;
  note(name, { passed, failed: failed || (code === 0 ? 0 : 1), output });
}

const hasFailed = ({ status }) => status === 'failed';

function read(file) {
  try {
    return JSON.parse(readFileSync(file, 'utf8'));
  } catch {
    return {};
  }
}

const VITE = ['vite/bin/vite.js', 'build', '--logLevel', 'warn'];
await Promise.all([
  check('types', ['typescript/bin/tsc', '--noEmit']),
  check('lint', ['@biomejs/biome/bin/biome', 'check', '--error-on-warnings', '.']),
  check('build', VITE, [...VITE, '--config', 'vite.backend.config.ts']),
]);
await tests('unit tests', 'unit');

const lack = provideBrowser();
if (lack) note('journeys', { passed: 0, failed: 1, output: lack });
else await tests('journeys', 'journeys');

rmSync(results, { recursive: true, force: true });
process.exitCode = sum.failed ? 1 : 0;
console.log(`\n${sum.passed} passed, ${sum.failed} failed`);
