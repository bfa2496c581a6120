/*
 * Hands the clock one fixed time, so ids can differ only by the stamp that counts on by itself and
 * by the row's index.
 */
import { expect, test } from 'vitest';
import { setDeviceTime } from './clock';
import { generateId, resetInnerListId } from './ids';

test('ids differ for rows and lists that are filled within one millisecond', () => {
  setDeviceTime(() => 1_700_000_000_000);
  const [first, second] = resetInnerListId([
    { id: 'old', amount: 1 },
    { id: '', amount: 2 },
  ]);
  expect(first).toMatchObject({ amount: 1, id: expect.stringMatching(/_0$/), uniqueId: first?.id });
  expect(second?.id).toBe(first?.id.replace(/0$/, '1'));
  const [other] = resetInnerListId([{ id: '' }]);
  // All four end in index 0, so only the stamp, one higher with each call, keeps them apart.
  expect(new Set([first?.id, other?.id, generateId('u', 'charge', 0), generateId('u', 'charge', 0)]).size).toBe(4);
  expect(resetInnerListId('no list')).toBe('no list');
  setDeviceTime();
});
