/*
 * Pins how months counted from 0 round down to a quarter: 11 gives 9, 12 is capped at 9, 'x'
 * counts as 0.
 */
import { expect, test } from 'vitest';
import { getQuarterStartDate, getQuarterStartMonth, quarterOf } from './quarter';

test('a quarter begins with its first day', () => {
  expect([4, 11, 0].map((month) => getQuarterStartDate(2024, month))).toEqual([
    '2024-04-01',
    '2024-10-01',
    '2024-01-01',
  ]);
  expect(['7', 'x', 12].map(getQuarterStartMonth)).toEqual([6, 0, 9]);
  expect(quarterOf('2026-12-31')).toBe('2026-10-01');
});
