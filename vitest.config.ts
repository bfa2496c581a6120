import { defineConfig } from 'vitest/config';
import { alias } from './vite.config.ts';

/** How long "expect.poll" waits: its one second is too short for a busy machine. */
const patient = { poll: { timeout: 20_000 } };

export default defineConfig({
  resolve: { alias },
  test: {
    projects: [
      {
        resolve: { alias },
        test: {
          name: 'unit',
          include: ['src/**/*.test.{ts,tsx}', 'backend/**/*.test.ts'],
          environment: 'node',
          isolate: false,
          setupFiles: ['scripts/freshTest.ts'],
          // Many start a back end of their own, which takes its time on a busy machine.
          testTimeout: 30_000,
          hookTimeout: 30_000,
          expect: patient,
        },
      },
      {
        resolve: { alias },
        test: {
          name: 'journeys',
          include: ['e2e/**/*.test.ts'],
          environment: 'node',
          testTimeout: 120_000,
          hookTimeout: 120_000,
          expect: patient,
          maxWorkers: 4,
        },
      },
    ],
  },
});
