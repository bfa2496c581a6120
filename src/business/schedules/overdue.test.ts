/*
 * Checks the figures for late rents: the days, the interest, how receipts are spread over charges,
 * and the range by days. The allocation cases set each charge through overdueAmt, so rate and
 * grace days have no part in the amounts they expect.
 */
import { expect, test } from 'vitest';
import { allocateOverdueInterest, getOverDays, getOverdueInterest, overdueAndDaysMapping } from './overdue';

test('days late and what they cost', () => {
  expect([
    getOverDays('2026-01-10', '2026-01-13'),
    getOverDays('2026-01-13', '2026-01-10'),
    getOverDays('', '2026-01-10'),
  ]).toEqual([3, 0, '']);
  // Three days are within the grace days and cost nothing. On the fourth all days count, not just
  // the one beyond: 0.0005 × 4 × 1000 = 2, taken from the second amount as the first is 0.
  expect([getOverdueInterest(0.0005, 3, 1000, 0, 3), getOverdueInterest(0.0005, 4, 0, 1000, 3)]).toEqual([0, 2]);
});

const terms = { date: '2026-01-20', rate: 0.0005, graceDays: 3 };
test.each<[string, number[], number[], [paid: number, open: number][]]>([
  [
    'several receipts',
    [100],
    [30, 20],
    [
      [30, 0],
      [20, 50],
    ],
  ],
  [
    'a receipt for two collections',
    [100, 80],
    [150],
    [
      [100, 0],
      [50, 30],
    ],
  ],
  [
    'an exact receipt, then none',
    [100, 80],
    [100],
    [
      [100, 0],
      [0, 80],
    ],
  ],
  ['an empty receipt before another', [100], [0, 40], [[40, 60]]],
  ['none', [100], [], [[0, 100]]],
])('late charges and %s', (_, charges, receipts, lines) => {
  const rent = {
    row: { term: 1 },
    rowIndex: 0,
    dueDate: '2026-01-10',
    collections: charges.map((overdueAmt) => ({ overdueAmt })),
    receipts: receipts.map((thisCollectAmount) => ({ thisCollectAmount, thisCollectDate: '2026-01-15' })),
  };
  const allocated = allocateOverdueInterest(rent, terms);
  expect(allocated.map((line) => [line.collectedOverdueInterest, line.upaidOverdueInterest])).toEqual(lines);
});

// The dates are equal throughout, which matters at 0 days alone: there the amount decides between
// "0" and "00".
test.each([
  [0, 5, '0'],
  [0, 0, '00'],
  [1, 5, '1'],
  [30, 5, '1'],
  [31, 5, '2'],
  [360, 5, '5'],
  [361, 5, '6'],
])('%d days late with an amount of %d is range "%s"', (days, amount, range) => {
  expect(overdueAndDaysMapping(days, '2024-02-29', '2024-02-29', amount)).toBe(range);
});
