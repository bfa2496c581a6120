/*
 * Checks which rating counts beside those of guarantors, and how much of a row is still open.
 */
import { expect, test } from 'vitest';
import { backlogOf, combinedRating } from './backlog';

test.each([
  ['5', ['3', '4'], '3'],
  ['1', ['6'], '6'],
  ['4', ['2'], '4'],
  ['4', [''], '4'],
])('a debtor rated %s with guarantees of %j counts as %s', (debtor, guarantees, rating) => {
  const rated = guarantees.map((guaranteeRating) => ({ guaranteeRating }));
  expect(combinedRating(debtor, rated)).toBe(rating);
});

test('what is still to be paid out', () => {
  const row = { id: '1', accountsReceivableTransfer: 2000 };
  // The discount is a percentage: 5% of 1000 is 50, so 950 counts as paid and 2000 - 950 = 1050
  // stays.
  expect(backlogOf({ ...row, BizType: 'NCR', NowAmount1Sum: 1000, discount: 5 })).toBe(1050);
  expect(backlogOf(row)).toBe(2000);
  expect(backlogOf({ ...row, resInfoExists: '1' })).toBe(0);
});
