/*
 * Pins down money arithmetic at its edges: ties at half a cent, binary noise, empty values and
 * unreadable texts. The tables compare with `toBe`, which takes NaN for equal to NaN but tells -0
 * from 0.
 */
import { describe, expect, test } from 'vitest';
import { addAmounts, compareAmounts, multiply, numFormat, roundTo, sameAmount, subtractAmounts, sumOf } from './money';

// 1.005 is stored slightly below the tie; its fifteen digits read 1.00500000000000 and so round up
// to 1.01.
test.each([
  [1.005, 2, 1.01],
  [-1.005, 2, -1.01],
  [8.345 * 3, 2, 25.04],
  [1.15 * 2.5 * 10, 2, 28.75],
  [2.5, 0, 3],
  ['1,234.565', 2, 1234.57],
  [-0.001, 2, 0],
  [9_007_199_254.005, 2, 9_007_199_254.01],
  ['', 2, Number.NaN],
  ['1,23', 2, Number.NaN],
  [undefined, 2, Number.NaN],
  ['1e999999999', 2, Number.NaN],
])('%j to %d decimals is %d', (value, decimals, result) => expect(roundTo(value, decimals)).toBe(result));

describe('amounts', () => {
  test('add up to the cent, without the empty ones', () => {
    // The numbers add up as 80 plain cents, '0.2' goes through Big, and null is passed over.
    const rows = [{ principal: 0.1 }, { principal: '0.2' }, { principal: null }, { principal: 0.7 }];
    expect(sumOf(rows, 'principal')).toBe(1);
    expect(sumOf(undefined, 'principal')).toBe(0);
    expect([addAmounts(0.1, 0.2), subtractAmounts(0.3, 0.1, 0.2), multiply(1.1, 1.1)]).toEqual([0.3, 0, 1.21]);
  });

  test('that cannot be read spoil the result instead of passing for zero', () => {
    expect(sumOf([{ a: 1 }, { a: 'n/a' }], 'a')).toBeNaN();
    expect(multiply(2, undefined)).toBeNaN();
    expect([sameAmount(Number.NaN, Number.NaN), sameAmount(undefined, 0), sameAmount('', null)]).toEqual([
      false,
      false,
      true,
    ]);
    // `roundTo` makes NaN of an empty amount, and `Math.sign` passes it on.
    expect(compareAmounts(undefined, 1)).toBeNaN();
  });

  // 100.004 rounds to 100 before the comparison, so it equals '100.00'.
  test.each([
    [0.1 + 0.2, 0.3, 0],
    ['100.00', 100.004, 0],
    [100, 100.01, -1],
    [100.01, '100', 1],
  ])('%j against %j: %d', (one, other, order) => {
    expect(compareAmounts(one, other)).toBe(order);
    expect(sameAmount(one, other)).toBe(order === 0);
  });
});

// 1e21 needs Big's `toFixed`: the one of plain numbers would write an exponent from there on.
test.each([
  [1234567.005, 2, '1,234,567.01'],
  [-1234.5, 2, '-1,234.50'],
  [999, 0, '999'],
  ['0.12345', 4, '0.1235'],
  [1e21, 0, '1,000,000,000,000,000,000,000'],
  [null, 2, ''],
  [Number.NaN, 2, ''],
  ['见附件', 2, '见附件'],
])('%j with %d decimals reads %j', (value, decimals, text) => expect(numFormat(value, decimals)).toBe(text));
