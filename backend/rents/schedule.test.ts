/*
 * Checks payment schedules and the yields drawn from them against figures that can be worked out
 * by hand. A table sends one set of terms after another through scheduleOf and compares the first,
 * second and last rent and the sums of interest and principal. Two further tests look at yields:
 * one gives dated flows straight to rateOf, the other reads the profit that scheduleOf returns
 * beside its cells. The cases share only constant terms, so their order doesn't matter.
 */
import { expect, test } from 'vitest';
import { isRent, RENT_TYPE, type RentCell } from '@/business/pricing/schedules';
import { ALGORITHM, type ScheduleTerms as Terms } from '@/business/pricing/terms';
import { sumOf } from '@/core/money';
import { scheduleOf } from './schedule';
import { rateOf } from './yields';

/**
 * The tax in percent that each case bears; it sets excludingTaxXIRR apart from xirr in the last
 * test.
 */
const LEASEBACK = { rate: 6, isOnPrincipal: false };

const base = { startDate: '2026-01-15', algTemplate: '1', rentalFrequency: '1' };
/**
 * Periods count in months: 36 of them with a rent every 3 make 12 rents.
 */
const quarterly = { ...base, rentalFrequency: '3', leasePeriod: 36 };

/**
 * The last cell holds the sums of the others. Unless it is filtered out, rows.at(-1) would be that
 * one and the sums would come out double.
 */
const rentsOf = (terms: Terms, before?: RentCell[]) =>
  scheduleOf(terms, LEASEBACK, { before }).rentCells.filter((cell) => isRent(cell) && cell.rentType === RENT_TYPE.rent);

/** Pay days that were agreed, so many days apart. */
const everyDays = (days: number, count: number) =>
  Array.from({ length: count }, (_, at) => {
    // Days past the end of a month roll over: 15 January and 90 days give 15 April 2026. Reckoning
    // in UTC keeps toISOString from slipping to a neighbouring day.
    const date = new Date(Date.UTC(2026, 0, 15 + days * (at + 1)));
    return { payDate: date.toISOString().slice(0, 10) };
  });

// The last rent takes up what rounding leaves: 9 × 1037.03 + 1037.07 = 10,370.34, which is
// principal and interest together. Terms by days reckon with a year of 360 days: 1,200,000 × 7.2 %
// × 90 / 360 = 21,600.
test.each<[string, Terms, rents: number[], interest: number]>([
  // Published: 10,000 at 8 % over 10 months, at the end and at the start of each.
  [
    'equal rents',
    { ...base, principal: 10_000, annualInterestRate: 8, leasePeriod: 10 },
    [1037.03, 1037.03, 1037.07],
    370.34,
  ],
  [
    'in advance',
    { ...base, principal: 10_000, annualInterestRate: 8, leasePeriod: 10, payTag: '1' },
    [1030.16, 1030.16, 1030.2],
    301.64,
  ],
  [
    'quarters',
    { ...quarterly, principal: 8_000_000, annualInterestRate: 5.4 },
    [726_604.23, 726_604.23, 726_604.25],
    719_250.78,
  ],
  [
    'equal principal',
    { ...base, principal: 9_600_000, annualInterestRate: 6, leasePeriod: 24, algTemplate: ALGORITHM.equalPrincipal },
    [448_000, 446_000, 402_000],
    600_000,
  ],
  [
    'flat rate',
    { ...base, principal: 120_000, annualInterestRate: 10, leasePeriod: 12, algTemplate: ALGORITHM.flatRate },
    [11_000, 11_000, 11_000],
    12_000,
  ],
  [
    'principal at the end, by days',
    {
      ...base,
      principal: 1_200_000,
      annualInterestRate: 7.2,
      rentalFrequency: '100',
      algTemplate: ALGORITHM.principalAtEnd,
      agreedRepayMent: everyDays(90, 2),
    },
    [21_600, 1_221_600, 1_221_600],
    43_200,
  ],
  [
    'equal principal, by days',
    {
      ...base,
      principal: 2_400_000,
      annualInterestRate: 7.2,
      rentalFrequency: '100',
      algTemplate: ALGORITHM.equalPrincipal,
      agreedRepayMent: everyDays(30, 24),
    },
    [114_400, 113_800, 100_600],
    180_000,
  ],
  [
    'agreed rents and a balloon',
    {
      ...quarterly,
      principal: 6_000_000,
      annualInterestRate: 5.7,
      algTemplate: ALGORITHM.agreedRents,
      agreedRepayMent: [
        { startTerm: 1, endTerm: 4, agreedRent: 350_000 },
        { startTerm: 5, endTerm: 11, agreedRent: 650_000 },
      ],
    },
    [350_000, 350_000, 691_861],
    641_861,
  ],
  [
    'two rates',
    {
      ...quarterly,
      principal: 6_000_000,
      annualInterestRate: 6,
      rateSubsection: '1',
      algorithmItemInfo: [
        { leasePeriod: 12, annualInterestRate: 6 },
        { leasePeriod: 24, annualInterestRate: 5.6 },
      ],
    },
    [550_079.96, 550_079.96, 547_686.17],
    581_809.2,
  ],
  // By the factors of textbooks: (A/P, 10 %, 5) = 0.26380 and (A/G, 10 %, 5) = 1.8101.
  [
    'rising',
    {
      ...base,
      rentalFrequency: '12',
      leasePeriod: 60,
      principal: 100_000,
      annualInterestRate: 10,
      algTemplate: ALGORITHM.rising,
      tolerance: 1000,
    },
    [24_569.62, 25_569.62, 28_569.64],
    32_848.12,
  ],
  [
    'falling',
    {
      ...base,
      rentalFrequency: '12',
      leasePeriod: 60,
      principal: 100_000,
      annualInterestRate: 10,
      algTemplate: ALGORITHM.falling,
      tolerance: 1000,
    },
    [28_189.87, 27_189.87, 24_189.89],
    30_949.37,
  ],
])('%s', (_, terms, rents, interest) => {
  const rows = rentsOf(terms);
  expect([rows[0], rows[1], rows.at(-1)].map((row) => row?.currentRent)).toEqual(rents);
  expect([sumOf(rows, 'interest'), sumOf(rows, 'principal')]).toEqual([interest, terms.principal]);
});

test('a published case of dated flows', () => {
  const days = [0, 60, 303, 411, 456];
  const amounts = [-10_000, 2750, 4250, 3250, 2750];
  // Times are in years of 365 days, and the rate is a fraction, whereas the rates in profit are
  // percentages.
  expect(rateOf(days.map((day, at) => [day / 365, amounts[at] ?? 0]))).toBeCloseTo(0.373362535, 7);
});

test('what a leaseback with fee and deposit yields', () => {
  const agreedRepayMent = [6, 12, 18, 24, 30, 36].map((term) => ({
    startTerm: term,
    endTerm: term,
    agreedPrincipal: 750_000,
  }));
  const { profit, rentCells } = scheduleOf(
    {
      ...base,
      startDate: '2026-04-10',
      principal: 4_500_000,
      annualInterestRate: 6,
      leasePeriod: 36,
      algTemplate: ALGORITHM.agreed,
      agreedRepayMent,
      chargeList: [{ chargeType: '1', chargeAmount: 45_000 }],
      marginList: [{ marginCollectAmount: 225_000 }],
    },
    LEASEBACK,
  );
  // The closing cell adds up: 4,500,000 + 472,500 = 4,972,500, and the fee of 45,000 with the
  // deposit of 225,000 makes 270,000.
  expect(rentCells.at(-1)).toMatchObject({ currentRent: 4_972_500, interest: 472_500, chargeAmount: 270_000 });
  // The benefit is interest and fee, 472,500 + 45,000. The funds in use are 4,500,000 − 270,000 =
  // 4,230,000, and 517,500 / 4,230,000 over three years gives 4.08 % a year.
  expect(profit).toMatchObject({
    xirr: 7.4539,
    excludingTaxXIRR: 7.0168,
    irr: 7.2195,
    excludingTaxIRR: 6.8091,
    projectBenefit: 517_500,
    actualUseFunds: 4_230_000,
    averageReturnRate: 4.08,
  });
});
