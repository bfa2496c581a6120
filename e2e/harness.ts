/**
 * Opens the built client in a real browser. Every test file has a back end of its own with the example data; every
 * `open` is a browser of its own, without anything that was stored before. The screens of all tabs stay mounted: what
 * several of them show is found with `.filter({ visible: true })`.
 */
import { mkdirSync } from 'node:fs';
import type { Fault } from '@backend/server/faults';
import { startBackend, type TestBackend } from '@backend/testing';
import { type Browser, chromium, type Locator, type Page } from 'playwright-core';
import { afterAll, beforeAll, onTestFinished } from 'vitest';
import { findBrowser } from '../scripts/browser.mjs';

interface Opening {
  /** An example user who is signed in already; without one the sign-in page comes. */
  user?: string;
  phone?: boolean;
  language?: 'zh-CN' | 'en-US';
  /** The screen's path, with its query. */
  path?: string;
  /** Where the browser finds the client and the back end, if something stands in between. */
  at?: string;
}

export interface Client {
  readonly backend: TestBackend;
  open(opening?: Opening): Promise<Page>;
  /** Lets requests fail until the end of the test, or until the next call. */
  fail(...faults: Fault[]): Promise<void>;
}

/** A button by its whole name. The kit puts a space between two characters on a button, and an icon has a name too. */
export const named = (name: string) => ({ name: new RegExp(`^([a-z-]+ )?${[...name].join('\\s*')}$`) });

/** A visible button by its whole name. */
export const button = (place: Page | Locator, name: string): Locator =>
  place.getByRole('button', named(name)).filter({ visible: true });

/** The box of a form's field. */
export const input = (place: Page | Locator, field: string): Locator =>
  place.locator(`[data-field="${field}"] input`).filter({ visible: true }).first();

/** Waits for a notice. */
export const said = (page: Page, text: string | RegExp): Promise<void> =>
  page.locator('.ant-message-notice', { hasText: text }).first().waitFor();

/** Leads to another screen, as a link would. */
export const goTo = (page: Page, path: string): Promise<void> =>
  page.evaluate((address) => {
    window.location.hash = address;
  }, `#${path}`);

/** The list of what there is to do. */
export const TASKS = '/taskguide/workList';

/** Opens a task from its list, by what its row says. Who begins there spares the home page. */
export async function openTask(page: Page, name: string | RegExp): Promise<void> {
  await goTo(page, TASKS);
  await button(page, '查询').click();
  const row = page.getByRole('row', { name }).filter({ visible: true });
  await row.getByRole('link').or(row.getByRole('button')).first().click();
  await page.locator('article footer').filter({ visible: true }).first().waitFor();
}

const DESKTOP = { viewport: { width: 1440, height: 900 } };
const PHONE = { viewport: { width: 390, height: 844 }, isMobile: true, hasTouch: true };

/** Call it at the top of a test file. */
export function startClient(): Client {
  let backend: TestBackend;
  let browser: Browser;

  beforeAll(async () => {
    backend = await startBackend({ client: `${process.cwd()}/dist/client`, isPlain: true });
    browser = await chromium.launch({ executablePath: findBrowser() });
  });
  afterAll(async () => {
    await browser?.close();
    await backend?.stop();
  });

  return {
    get backend() {
      return backend;
    },
    fail: (...faults) => backend.fail(...faults),
    async open({ user, phone, language = 'zh-CN', path = '/', at = backend.url } = {}) {
      const context = await browser.newContext({
        ...(phone ? PHONE : DESKTOP),
        // A dialog stands in its place for some frames before it zooms in; a click that begins in these is lost.
        reducedMotion: 'reduce',
      });
      // On a busy machine a page takes its time.
      context.setDefaultTimeout(30_000);
      const page = await context.newPage();
      const errors: Error[] = [];
      page.on('pageerror', (error) => errors.push(error));
      page.on('console', (entry) => {
        if (/Content Security Policy/.test(entry.text())) errors.push(new Error(entry.text()));
      });
      onTestFinished(async ({ task }) => {
        if (task.result?.state === 'fail') await takePicture(page, `${task.name} ${user ?? ''}`);
        await context.close();
        await backend.fail();
        if (errors.length) throw new AggregateError(errors, `the page reported: ${errors.join('; ')}`);
      });

      // Any small file of the client's origin serves to fill its storage.
      await page.goto(`${at}/settings.js`);
      const session = user ? { ...(await backend.startSession(user)), lastActiveTime: Date.now() } : {};
      await page.evaluate(
        ([values, chosen]) => {
          localStorage.setItem('language', chosen);
          for (const [key, value] of Object.entries(values)) sessionStorage.setItem(key, String(value));
        },
        [session, language] as const,
      );
      await page.goto(`${at}/main.html#${path}`);
      await page.locator('.starting').waitFor({ state: 'detached' });
      return page;
    },
  };
}

async function takePicture(page: Page, test: string): Promise<void> {
  mkdirSync('test-results', { recursive: true });
  await page.screenshot({ path: `test-results/${test.replace(/[^\p{L}\p{N}]+/gu, '-')}.png` });
}
