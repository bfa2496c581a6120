import { expect, test } from 'vitest';
import { unlessChanged } from './saving';

test('a dialog undoes nobody’s work, and is not stopped by its own', async () => {
  let stored = { valid: '1' };
  const read = async () => ({ ...stored });
  const [first, second] = [unlessChanged(stored, read), unlessChanged(stored, read)];
  await first();
  stored = { valid: '0' };
  await expect(second()).rejects.toThrow('已被他人修改');
  // The answer to its first write was lost, and it saves again.
  await first();
});
