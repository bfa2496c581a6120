// Measures screens against the same content written by hand, both built for production, and how the server's work grows
// with its records: npm run bench [name…]
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { chromium } from 'playwright-core';
import { build, createServer, preview } from 'vite';
import { findBrowser, provideBrowser } from './browser.mjs';

/**
 * Ends the run before the temporary folder and the server exist, so the exit leaves nothing behind
 * to clear.
 */
const lack = provideBrowser();
if (lack) {
  console.error(lack);
  process.exit(1);
}
/**
 * Names choose single benches, and "growth" the server's part at the end; without names everything
 * runs.
 */
const asked = process.argv.slice(2);
const PARTS = { open: 'opening', key: 'one key', tick: 'ticking a row', scroll: 'a frame scrolled' };
const outDir = mkdtempSync(join(tmpdir(), 'bench-'));
const options = { configFile: 'vite.config.ts', logLevel: 'warn' };
let server;
let browser;
try {
  // The folder lies outside the project, where Vite empties it only when told to.
  await build({
    ...options,
    build: { outDir, emptyOutDir: true, rolldownOptions: { input: 'e2e/bench/index.html' } },
  });
  // Port 0 takes any free port, which is why the address is read from resolvedUrls below.
  server = await preview({ ...options, build: { outDir }, preview: { port: 0 } });
  browser = await chromium.launch({ executablePath: findBrowser() });
  const page = await browser.newPage({ viewport: { width: 1440, height: 900 } });
  page.on('pageerror', (error) => console.error(error));
  await page.goto(new URL('e2e/bench/index.html', server.resolvedUrls.local[0]).href);
  // The page may have loaded before its script has set the list, so wait for the list itself.
  await page.waitForFunction('window.benches');
  const ms = (time) => `${time.toFixed(1)} ms`.padStart(10);
  for (const name of await page.evaluate('benches')) {
    if (asked.length && !asked.includes(name)) continue;
    const { parts } = await page.evaluate((one) => window.runBench(one), name);
    // With 12 ms for ours and 8 ms by hand the line ends in "1.50 times"; above 1 the screen is
    // slower.
    const line = (what, { ours, byHand }) =>
      console.log(
        `${`${name}: ${what}`.padEnd(28)}${ms(ours)}   by hand ${ms(byHand)}   ${(ours / byHand).toFixed(2)} times`,
      );
    for (const [part, times] of Object.entries(parts)) line(PARTS[part], times);
  }
  if (!asked.length || asked.includes('growth')) {
    // This server listens on no port: it only compiles the TypeScript module so that Node can run
    // it here.
    const loader = await createServer({ ...options, server: { middlewareMode: true, hmr: false, watch: null } });
    const { growth, lists } = await loader.ssrLoadModule('/e2e/bench/growth.ts');
    for (const { name, small, large } of growth()) {
      const times = `${ms(small)}   of 10,000 ${ms(large)}   ${(large / small).toFixed(1)} times`;
      console.log(`${`${name}, of 1,000`.padEnd(32)}${times}`);
    }
    for await (const { name, first, later, others } of lists()) {
      const times = `${ms(later)}   the first time ${ms(first)}   others wait ${ms(others)}`;
      console.log(`${`${name}, of 10,000`.padEnd(32)}${times}`);
    }
    await loader.close();
  }
} finally {
  // Either is still undefined when an earlier step threw, and the folder has to go all the same.
  await browser?.close();
  await server?.close();
  rmSync(outDir, { recursive: true, force: true });
}
