/*
 * Two calculations are checked with small figures: a repayment schedule that was changed by hand,
 * and the table of the capital position. Both derive sums from typed rows, so wrong typed sums
 * must be overwritten.
 */
import { expect, test } from 'vitest';
import type { RentCell } from '@/business/schedules';
import { faultOfRows, reckoned } from './adjustedPlan';
import { emptyPosition, withSums } from './capitalPosition';

const contract = { financingAmount: 1000, startDate: '2026-01-01', dueDate: '2026-12-31' };
const rows: RentCell[] = [
  { term: -1, payDate: '2026-01-01', remainingPrincipal: 1000 },
  { term: 1, payDate: '2026-06-30', principal: 400.01, interest: 18.2, currentRent: 0 },
  { term: 2, payDate: '2026-12-31', principal: 599.99, interest: 9.1 },
];

// 400.01 + 18.2 gives 418.21 in place of the typed 0, and 1000 − 400.01 leaves 599.99. Days count
// from the row before.
test('a changed schedule adds up by itself, and repays the whole amount in time', () => {
  const sums = reckoned(rows, contract).map((row) => [row.currentRent, row.remainingPrincipal, row.interestDays]);
  expect(sums).toEqual([
    [undefined, 1000, undefined],
    [418.21, 599.99, 180],
    [609.09, 0, 184],
  ]);
  // `with` copies the rows, so no change reaches the next check. A principal of 600 makes 1000.01
  // in all.
  const faultOf = (change: object) => faultOfRows(rows.with(2, { ...rows[2], term: 2, ...change }), contract)?.[0];
  expect(faultOf({})).toBeUndefined();
  expect(faultOf({ principal: 600 })).toBe('还本明细之和不等于融资金额');
  expect(faultOf({ payDate: '2027-01-01' })).toBe('支付日不能大于合同结束日!');
  expect(faultOf({ interest: -1 })).toBe('本金和利息不能小于零');
});

test('the capital position adds up once: rents are their parts, the opening position is no source', () => {
  const typed = emptyPosition().map((row, at) => ({
    ...row,
    sourceAmount: { 0: 10, 1: 100, 2: 999, 3: 60, 4: '40' }[at] ?? 0,
    useAmount: { 1: 50, 2: 30, 8: 7 }[at] ?? 0,
  }));
  // Rows 3 and 4 give 60 + 40 = 100, which replaces the typed 999. The total is 100 + 100 = 200,
  // without the opening 10; the closing row is 10 + 200 − 80 = 130.
  const summed = withSums(typed);
  expect([summed[2], summed[9], summed[10]].map((row) => [row?.sourceAmount, row?.useAmount])).toEqual([
    ['100.00', 30],
    [200, 80],
    [130, 0],
  ]);
  // With a row missing, nothing is added up.
  expect(withSums(typed.slice(1))).toEqual(typed.slice(1));
});
