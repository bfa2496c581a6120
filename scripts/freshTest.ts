/**
 * Runs before each file of unit tests. The files share their workers, so that the libraries are loaded once for all of
 * them; of everything else none finds what the last one has left.
 */
import { vi } from 'vitest';

vi.resetModules();
vi.restoreAllMocks();
vi.unstubAllGlobals();
vi.useRealTimers();
