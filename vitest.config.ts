import { availableParallelism } from 'node:os';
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
          // Some start a back end of their own or draw each example template, which takes its time on a busy machine.
          testTimeout: 120_000,
          hookTimeout: 120_000,
          expect: patient,
        },
      },
      {
        resolve: { alias },
        test: {
          name: 'journeys',
          include: ['e2e/**/*.test.ts'],
          environment: 'node',
          // The longest lead through five users' screens. Every single step has a limit of its own, see e2e/harness.ts.
          testTimeout: 300_000,
          hookTimeout: 120_000,
          expect: patient,
          // More browsers than cores would only keep each other waiting.
          maxWorkers: Math.min(4, availableParallelism()),
        },
      },
    ],
  },
});
