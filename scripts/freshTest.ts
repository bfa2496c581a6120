/**
 * Runs before each file of unit tests. The files share their workers, so that the libraries are loaded once for all of
 * them; of everything else none finds what the last one has left.
 */
import { afterAll, vi } from 'vitest';

vi.resetModules();
vi.restoreAllMocks();
vi.unstubAllGlobals();
vi.useRealTimers();

// A part that is still loading would join the next file's modules, which don't know it.
afterAll(() => vi.dynamicImportSettled());

// So is the page: what the modules of a file listen to there would answer in the next file, too.
const { addEventListener: listen, removeEventListener: leave } = globalThis;
if (globalThis.window) {
  const heard: Parameters<typeof listen>[] = [];
  globalThis.addEventListener = (...asked: Parameters<typeof listen>) => {
    heard.push(asked);
    listen(...asked);
  };
  afterAll(() => {
    globalThis.addEventListener = listen;
    for (const asked of heard) leave(...asked);
  });
}
