/*
 * Recalculates the deals and compares them with fixed amounts: rents from `termsOf`, the use of
 * limits, late charges, an early closing and the prices of projects. A change to the terms of a
 * deal or to the rounding of schedules shows up here first.
 */
import { taxOf } from '@backend/business/receipts/examples/parts/rents';
import { scheduleOf } from '@backend/business/schedules/schedule';
import { withDates } from '@backend/exampleData/dates';
import { expect, test } from 'vitest';
import { isRent } from '@/business/schedules/records';
import { addAmounts, subtractAmounts, sumOf } from '@/core/money';
import { availableOf, find, limits, loans, usedOf } from './deals';
import { leases } from './leases';
import { projectQuotations } from './quotations';
import { closingFeeOf, duesOf, receipts, rentsOf } from './receipts';
import { termsOf } from './schedules';

// First, second and last rent, then the sum of all. With equal rents the last one takes up the
// rounding: for loan1, 11 × 726,604.23 + 726,604.25 = 8,719,250.78. With equal principal they fall
// evenly: loan2 by 2,000 a term, from 448,000 to 402,000 in 24 terms.
test.each([
  ['loan1', [726_604.23, 726_604.23, 726_604.25], 8_719_250.78],
  ['loan2', [448_000, 446_000, 402_000], 10_200_000],
  ['loan3', [21_600, 1_221_600, 1_221_600], 1_243_200],
  ['loan3b', [18_000, 1_018_000, 1_018_000], 1_036_000],
  ['loan4', [390_595.32, 390_595.32, 390_595.3], 1_562_381.26],
  ['loan5', [114_400, 113_800, 100_600], 2_580_000],
  ['loan5b', [53_600, 53_300, 50_300], 623_400],
  ['loan6', [106_369.46, 106_369.46, 106_369.58], 2_552_867.16],
  ['loan10', [273_756.65, 273_756.65, 273_756.61], 3_285_079.76],
])('the rents of %s are exact', (id, [first, second, last], total) => {
  const loan = find(loans, id);
  const schedule = termsOf(loan);
  expect([schedule[0]?.rent, schedule[1]?.rent, schedule.at(-1)?.rent]).toEqual([first, second, last]);
  expect([sumOf(schedule, 'rent'), sumOf(schedule, 'principal')]).toEqual([total, loan.principal]);
});

test('limits, delays and an early closing follow from the deals', () => {
  const use = limits.map((limit) => [limit.id, usedOf(limit), availableOf(limit)]);
  expect(use).toContainEqual(['limit3', 3_500_000, 2_500_000]);
  expect(use).toContainEqual(['limit4', 1_700_000, 100_000]);
  expect(use).toContainEqual(['limit6', 2_400_000, 0]);

  const late = (id: string) => {
    // A due that is not late has no days to count and drops out, so a punctual loan gives an empty
    // list and zeros.
    const dues = duesOf(find(loans, id)).filter(({ lateDays }) => lateDays);
    const unpaid = sumOf(dues, ({ rent, collected }) => subtractAmounts(rent, collected));
    return [dues.map(({ lateDays }) => lateDays), unpaid, sumOf(dues, 'lateCharge')];
  };
  // Even four of this loan's smallest rent, 100,600, would exceed 397,200, so part of what is late
  // has been collected.
  expect(late('loan5')).toEqual([[95, 65, 35, 5], 397_200, 9075]);
  // Four whole rents are open: 51,800, 51,500, 51,200 and 50,900. At 0.0005 a day, over 95, 65, 35
  // and 5 days, they cost 5157.5.
  expect(late('loan5b')).toEqual([[95, 65, 35, 5], 205_400, 5157.5]);
  expect(late('loan1')).toEqual([[], 0, 0]);

  const closed = find(loans, 'loan6');
  // The last rent of the closed loan is 1,342,269.1, no longer the 106,369.58 of its schedule; the
  // fee comes on top.
  const paid = addAmounts(rentsOf(closed).at(-1)?.rent, closingFeeOf(closed));
  expect([closingFeeOf(closed), paid]).toEqual([12_359, 1_354_628.1]);
  // The receipt is 1,000 more than what is verified against it.
  expect(receipts.find(({ id }) => id === 'inflow6term12')).toMatchObject({ amount: 1_355_628.1, verified: paid });
});

test('projects are priced as the loans that come of them, and what they lease is worth as much', () => {
  const leased = projectQuotations.filter(({ isLease }) => isLease);
  const priced = leased.map(({ id, project, terms }) => {
    // Terms hold days relative to today, which `withDates` must turn into dates before a schedule
    // can be calculated. A fixed day keeps the test repeatable.
    const { rentCells } = scheduleOf(withDates(terms, new Date(2026, 0, 15)), taxOf('leaseback'));
    const rents = rentCells.filter(isRent).map(({ currentRent }) => currentRent);
    const worth = sumOf(
      leases.filter((lease) => lease.project === project),
      'worth',
    );
    return [id, [rents[0], rents[1], rents.at(-1)], worth];
  });
  expect(priced).toContainEqual(['projectquotation7', [726_604.23, 726_604.23, 726_604.25], 8_000_000]);
  expect(priced).toContainEqual(['projectquotation8', [210_000, 209_062.5, 188_437.5], 4_500_000]);
  // Both lists come from `leased` in the same order, so each worth meets the principal of its own
  // project.
  expect(priced.map(([, , worth]) => worth)).toEqual(leased.map(({ terms }) => terms.principal));
});
