import { expect, test } from 'vitest';
import { DelayedWrite, finishPendingWrites } from './pendingWrites';

test('a save waits for a write that left before it', async () => {
  const steps: string[] = [];
  let arrive = () => {};
  const write = new DelayedWrite();
  write.later(() => new Promise<void>((resolve) => (arrive = resolve)).then(() => steps.push('written')));
  void write.now();
  const saving = finishPendingWrites().then(() => steps.push('saved'));
  await new Promise((resolve) => setTimeout(resolve));
  arrive();
  await saving;
  expect(steps).toEqual(['written', 'saved']);
});
