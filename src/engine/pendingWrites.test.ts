/*
 * Tests the order in which a save and delayed writes finish, and that a save gives up waiting
 * after a while.
 */
import { expect, test, vi } from 'vitest';
import { DelayedWrite, finishBeforeSave, finishPendingWrites } from './pendingWrites';

test('a save waits for a write that left before it, and for what follows from it', async () => {
  const steps: string[] = [];
  let arrive = () => {};
  const write = new DelayedWrite();
  const follow = async () => {
    await new Promise((resolve) => setTimeout(resolve));
    steps.push('followed');
  };
  write.later(async () => {
    await new Promise<void>((resolve) => (arrive = resolve));
    steps.push('written');
    // Announced before this write ends, so finishPendingWrites finds it running on the next round
    // of its loop.
    finishBeforeSave(follow());
  });
  write.now();
  const saving = finishPendingWrites().then(() => steps.push('saved'));
  await new Promise((resolve) => setTimeout(resolve));
  arrive();
  await saving;
  expect(steps).toEqual(['written', 'followed', 'saved']);
});

test('a rule that never answers, or that saves by itself, holds no save up for good', async () => {
  vi.useFakeTimers();
  const saved = vi.fn();
  finishBeforeSave(new Promise(() => {}));
  // This work waits for all running work, itself included, so nothing but the time limit ends it.
  finishBeforeSave(Promise.resolve().then(finishPendingWrites));
  void finishPendingWrites().then(saved);
  await vi.advanceTimersByTimeAsync(10_000);
  vi.useRealTimers();
  expect(saved).toHaveBeenCalledOnce();
});
