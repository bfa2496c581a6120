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
