/*
 * Checks the order in which a delayed write, its follow-up and a save finish, holding the write
 * open until the test releases it.
 */
import { expect, test } from 'vitest';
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
    finishBeforeSave(follow());
  });
  void write.now();
  const saving = finishPendingWrites().then(() => steps.push('saved'));
  // Gives a save that doesn't wait the time to finish first, which the steps would show.
  await new Promise((resolve) => setTimeout(resolve));
  arrive();
  await saving;
  expect(steps).toEqual(['written', 'followed', 'saved']);
});
