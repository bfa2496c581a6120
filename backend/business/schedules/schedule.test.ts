/*
 * Checks the figures of whole schedules: terms go in, and the dates, rents, interest, yields and
 * ids that come out are compared with values that can be worked out by hand. Most cases spread
 * shared terms and change a few fields, so a new value in those moves the expected numbers of many
 * tests. Tests of later changes make a schedule first, mark some of its cells as paid, and hand
 * them back as what was there before, or to the functions that end or extend a loan. Refusals are
 * told apart by a piece of their Chinese message, so rewording one breaks its case here.
 */
import { expect, test } from 'vitest';
import { isRent, PAY_STATUS, RENT_TYPE, type RentCell } from '@/business/schedules/records';
import { ALGORITHM, type ScheduleTerms as Terms } from '@/business/schedules/terms';
import { sumOf } from '@/core/money';
import { lowerRents, scheduleOfPayouts } from './payouts';
import { extended, prepaid, settled } from './prepaidOrExtended';
import { scheduleFrom, scheduleOf } from './schedule';
import { rateOf } from './yields';

/**
 * Given alike to each call that makes a schedule, so that cases differ by their terms only. This
 * isn't the interest that a customer pays, which is the annualInterestRate of the terms.
 */
const LEASEBACK = { rate: 6, isOnPrincipal: false };

/**
 * It has neither a principal nor a term on purpose: planOf refuses terms without a principal, so
 * each case adds its own. The frequency is read as a number of months between two rents.
 */
const base = { startDate: '2026-01-15', algTemplate: '1', rentalFrequency: '1' };
/**
 * 36 months with a rent every 3 make 12 rents, which is why agreed rows up to term 11 leave just
 * one rent to take the rest.
 */
const quarterly = { ...base, rentalFrequency: '3', leasePeriod: 36 };

/**
 * Rows for the payout, charges and totals are left out, and so is interest from before the rent
 * starts. The first row is therefore term 1, and sums don't count a total twice.
 */
const rentsOf = (terms: Terms, before?: RentCell[]) =>
  scheduleOf(terms, LEASEBACK, { before }).rentCells.filter((cell) => isRent(cell) && cell.rentType === RENT_TYPE.rent);

/** Pay days that were agreed, so many days apart. */
const everyDays = (days: number, count: number) =>
  Array.from({ length: count }, (_, at) => {
    // A day beyond the end of the month rolls over into the next ones: 15 + 90 is the 105th of
    // January, which is the 15th of April. With local time instead of UTC, toISOString could give
    // the day before.
    const date = new Date(Date.UTC(2026, 0, 15 + days * (at + 1)));
    return { payDate: date.toISOString().slice(0, 10) };
  });

// Each case lists the first, second and last rent, then all interest. Equal principal: 9,600,000 /
// 24 = 400,000, and a month at 6 % costs 48,000, so 448,000 comes first. Days count against a year
// of 360 unless terms say otherwise: 2,400,000 × 7.2 % × 30 / 360 = 14,400 on top of 100,000.
// Rising rents start at about 26,380 − 1000 × 1.8101 = 24,570, and falling ones add the same 1,810
// instead.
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
  // The second rent shows the step between rents, and the last one what rounding leaves over.
  // Where there are only two rents, the second is also the last, so its amount is expected twice.
  expect([rows[0], rows[1], rows.at(-1)].map((row) => row?.currentRent)).toEqual(rents);
  // The principal has to add up to the cent, because the last rent repays whatever is left. Equal
  // rents: 9 × 1037.03 + 1037.07 = 10,370.34, which is 370.34 more than was lent.
  expect([sumOf(rows, 'interest'), sumOf(rows, 'principal')]).toEqual([interest, terms.principal]);
});

test('a published case of dated flows', () => {
  const days = [0, 60, 303, 411, 456];
  const amounts = [-10_000, 2750, 4250, 3250, 2750];
  // Times are given in years of 365 days, so the rate that comes back is a yearly one, here about
  // 37.3 %.
  expect(rateOf(days.map((day, at) => [day / 365, amounts[at] ?? 0]))).toBeCloseTo(0.373362535, 7);
});

test('a deposit that is more than the last rent leaves a yield', () => {
  const rents = Array.from({ length: 23 }, (_, at) => [at + 1, 5] as const);
  // The flows change their sign twice, so more than one rate solves them: besides the one near 1.5
  // % a period, there is another near −83 %. A search that starts badly could end there or find
  // nothing. Time counts in periods here, not in years.
  expect(rateOf([[0, -95], ...rents, [24, -1]])).toBeCloseTo(0.015, 2);
});

test('what a leaseback with fee and deposit yields', () => {
  // Each row covers a single term. The terms between them have no agreed principal and pay
  // interest only, and 6 × 750,000 repays the whole amount.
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
  // The last cell holds the totals. Interest is 22,500 a month at first and falls by a sixth after
  // each half year: 135,000 × (6 + 5 + 4 + 3 + 2 + 1) / 6 = 472,500. Fee and deposit together are
  // 270,000.
  expect(rentCells.at(-1)).toMatchObject({ currentRent: 4_972_500, interest: 472_500, chargeAmount: 270_000 });
  // The benefit is interest and fee, 472,500 + 45,000; the deposit isn't earned. The funds in use
  // are 4,500,000 − 270,000. The average return is 517,500 / 4,230,000 over three years, or 4.08 %
  // a year.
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

/**
 * Round numbers to reckon with: a month's interest on the whole is 6000, and a twelfth of the
 * principal is 100,000.
 */
const plain = { ...base, principal: 1_200_000, annualInterestRate: 6, leasePeriod: 12 };
const two = (terms: Terms) =>
  rentsOf(terms)
    .slice(0, 2)
    .map(({ payDate, principal, interest }) => [payDate, principal, interest]);

// In the moved first term, interest for 36 days is 7200, but the principal is the even rent of
// 103,279.72 less the 6000 of a usual month. After a month of grace, 1,200,000 is divided by the
// 11 terms that remain. By days, 31 of 365 cost 6115.07. A loan from the 31st returns to the 31st
// after a short February.
test.each<[string, Terms, ReturnType<typeof two>]>([
  [
    'the last days of months',
    { ...plain, startDate: '2028-01-31', algTemplate: '2' },
    [
      ['2028-02-29', 100_000, 6000],
      ['2028-03-31', 100_000, 5500],
    ],
  ],
  [
    // 36 days until the 20th of February; the principal is that of a month.
    'a first pay day that moves within its month',
    { ...plain, algTemplate: '1', repaymentDate: 20 },
    [
      ['2026-02-20', 97_279.72, 7200],
      ['2026-03-20', 97_766.12, 5513.6],
    ],
  ],
  [
    'interest by days',
    { ...plain, algTemplate: '2', chargeInterestType: '0', yearCountDays: 365 },
    [
      ['2026-02-15', 100_000, 6115.07],
      ['2026-03-15', 100_000, 5063.01],
    ],
  ],
  [
    'a month of grace',
    { ...plain, algTemplate: '2', gracePeriod: 1 },
    [
      ['2026-02-15', 0, 6000],
      ['2026-03-15', 109_090.91, 6000],
    ],
  ],
  ['one rent at the end', { ...plain, rentalFrequency: '101' }, [['2027-01-15', 1_200_000, 72_000]]],
])('terms with %s', (_, terms, rows) => expect(two(terms)).toEqual(rows));

test('terms that were paid stay, and the others repay the rest', () => {
  const before = scheduleOf({ ...plain, algTemplate: '2' }, LEASEBACK).rentCells.map((cell) =>
    cell.term === 2 ? { ...cell, payStatus: '2' } : cell,
  );
  // The new rate and the shorter term apply to what is left only. Two terms keep their old
  // amounts, although just the second was marked; 1,000,000 remains for five terms of 200,000, and
  // the first of those costs 1 %, or 10,000.
  const rents = rentsOf({ ...plain, algTemplate: '2', annualInterestRate: 12, leasePeriod: 7 }, before);
  expect(rents.map(({ principal, interest }) => [principal, interest])).toEqual([
    [100_000, 6000],
    [100_000, 5500],
    ...[10_000, 8000, 6000, 4000, 2000].map((interest) => [200_000, interest]),
  ]);
});

test('where the last term was paid ahead, the last open one repays the rest, and more time moves it behind that', () => {
  const agreed = (agreedPrincipal: number) => ({
    ...{ ...plain, algTemplate: ALGORITHM.agreed },
    agreedRepayMent: [{ startTerm: 1, endTerm: 11, agreedPrincipal }],
  });
  // The agreed rows end at term 11, so term 12 took the remaining 100,000, and it alone is paid.
  const before = scheduleOf(agreed(100_000), LEASEBACK).rentCells.map((cell) =>
    cell.term === 12 ? { ...cell, payStatus: PAY_STATUS.paid } : cell,
  );
  const principals = (rents: readonly RentCell[]) => rents.slice(-3).map(({ principal }) => principal);
  // Ten terms of 50,000 leave 700,000. Term 11 is the last open one, so it repays all but the
  // 100,000 that was paid with term 12.
  expect(principals(rentsOf(agreed(50_000), before))).toEqual([50_000, 600_000, 100_000]);
  // After ten terms of 105,000, 150,000 is owed and 100,000 of it is paid already. An agreed
  // amount above the other 50,000 is refused, not cut down to fit.
  expect(() => rentsOf(agreed(105_000), before)).toThrow('第11期本金[105000]不能小于零或大于剩余本金[50000]');
  // This day is later than the pay day of the open term, but not than that of the paid one, which
  // the message names.
  expect(() => extended(before, '2027-01-10')).toThrow('2027-01-15');
  // The moved rent goes behind the paid one, and both are numbered anew: the paid term 12 becomes
  // 11, and the balance after each is counted again.
  const later = extended(before, '2027-06-15').filter(isRent).slice(-2);
  expect(
    later.map(({ term, payDate, payStatus, remainingPrincipal }) => [term, payDate, payStatus, remainingPrincipal]),
  ).toEqual([
    [11, '2027-01-15', PAY_STATUS.paid, 100_000],
    [12, '2027-06-15', PAY_STATUS.open, 0],
  ]);
});

test('a loan ends early with the next rent that comes to something', () => {
  const agreedRepayMent = [{ startTerm: 2, endTerm: 12, agreedPrincipal: 100_000 }];
  // Without interest, and with principal agreed from term 2 on only, the first rent comes to
  // nothing. It has to be passed over and left as it is, or the loan would end with a rent that
  // nobody owes.
  const free = { ...plain, annualInterestRate: 0, algTemplate: ALGORITHM.agreed, agreedRepayMent };
  const ended = settled(scheduleOf(free, LEASEBACK).rentCells, { endDate: '2026-03-10' }).filter(isRent);
  expect(ended.map(({ payDate, principal }) => [payDate, principal])).toEqual([
    ['2026-02-15', 0],
    ['2026-03-10', 1_200_000],
  ]);
});

test('what was paid of charges and deposits is known when the schedule is made again', () => {
  const terms = {
    ...plain,
    algTemplate: '2',
    chargeList: [
      { chargeType: 'a', chargeAmount: 100 },
      { chargeType: 'b', chargeAmount: 200 },
    ],
    marginList: [{ marginCollectAmount: 300 }],
  };
  // This leaves only the charge of 100 unpaid among the three.
  const before = scheduleOf(terms, LEASEBACK).rentCells.map((cell) =>
    cell.chargeAmount && cell.chargeAmount > 100 ? { ...cell, payStatus: PAY_STATUS.paid } : cell,
  );
  // The 300 that came in for the deposit now covers just a part of 400, so its row must turn from
  // paid to partly paid.
  const raised = { ...terms, marginList: [{ marginCollectAmount: 400 }] };
  const rows = scheduleOf(raised, LEASEBACK, { before }).rentCells.slice(1, 4);
  expect(rows.map(({ chargeAmount, payStatus }) => [chargeAmount, payStatus])).toEqual([
    [100, undefined],
    [200, PAY_STATUS.paid],
    [400, PAY_STATUS.partlyPaid],
  ]);
});

test('a loan can be paid back early again while money stands on all of its rents: each stays a row of its own', () => {
  const before = scheduleOf({ ...base, principal: 300, leasePeriod: 3 }, LEASEBACK).rentCells.map((cell, at) => {
    return { ...cell, id: `${at}` };
  });
  // Money stands on each term whatever its id, so none is free to become the early payment, and
  // prepaid has to add a row with a new id.
  const paidOn = () => ({ principal: 10, interest: 0 });
  // Three terms end with 10 each, and the payment takes the other 270. The later day of decision
  // moves all of them past the end of January; without it, the second call would find no term
  // after that month.
  const once = prepaid(before, '2026-01-20', 270, paidOn, '2026-02-15');
  // Some of the money was booked back since.
  const partly = once.map((cell) => ({ ...cell, payStatus: PAY_STATUS.partlyPaid }));
  // Now four rows end with 10 each and 260 is left. The id that the first payment was given is
  // taken, so the new one needs another ending.
  const again = prepaid(partly, '2026-01-20', 260, paidOn).filter(isRent);
  expect(new Set(again.map(({ id }) => id)).size).toBe(5);
  expect(sumOf(again, 'principal')).toBe(300);
});

// The checks run in a fixed order and the first to fail gives the message, so each case should
// break one rule only. Too much principal shows in term 2, as 700,000 fits into 1,200,000 once but
// not into the 500,000 after it.
test.each<[string, Terms, string]>([
  [
    'more principal than is left',
    { ...plain, algTemplate: '0', agreedRepayMent: [{ startTerm: 1, endTerm: 12, agreedPrincipal: 700_000 }] },
    '第2期本金',
  ],
  ['no pay days', { ...plain, algTemplate: '2', rentalFrequency: '100' }, '约定还款'],
  ['agreed days that can’t be', { ...plain, rentalFrequency: '100' }, '约定支付日'],
  ['no segments', { ...plain, algTemplate: '8' }, '灵活报价'],
  ['a term beyond all reason', { ...plain, leasePeriod: 1_200_000 }, '1200期'],
  ['rents that fall due all the time', { ...plain, rentalFrequency: '0.000001' }, '整月'],
  [
    'a customer who is paid interest',
    { ...plain, algTemplate: '0', agreedRepayMent: [{ startTerm: 1, agreedInterest: -1 }] },
    '第1期利息',
  ],
  ['a rent that starts in the far future', { ...plain, onHireStartDate: '9999-12-31' }, '1200期'],
  ['a payout at the end of all years', { ...plain, startDate: '9999-12-31' }, '放款日'],
  ['another way of making it', { ...plain, algTemplate: '9' }, '导入'],
])('no schedule comes of %s', (_, terms, reason) => expect(() => rentsOf(terms)).toThrow(reason));

test('a segment ends with a whole term, or interest would be lost between it and the next', () => {
  const segments = (...months: number[]) => ({
    ...base,
    ...{ principal: 120_000, annualInterestRate: 6, algTemplate: ALGORITHM.segments, leasePeriod: 12 },
    algorithmItemInfo: months.map((leasePeriod) => ({ leasePeriod, algTemplate: '3', rentalFrequency: '3' })),
  });
  // Nothing is repaid before the end, so each quarter costs 120,000 × 6 % / 4 = 1800, also across
  // the border of the segments.
  expect(rentsOf(segments(6, 6)).map(({ interest }) => interest)).toEqual([1800, 1800, 1800, 1800]);
  expect(() => rentsOf(segments(7, 5))).toThrow('整倍数');
  // These add up to 12 and are multiples of 3, so only the check that a segment ends after it
  // starts can refuse them.
  expect(() => rentsOf(segments(-12, 24))).toThrow('整月');
});

test('whatever takes its place, a schedule keeps the purchase price, and the repayment of the funding', () => {
  const terms = {
    ...{ ...base, principal: 120_000, annualInterestRate: 6, leasePeriod: 12, purchasePrice: 100 },
    ...{ ifFinancing: '1', financeAmount: 90_000, financeRetDate: '2026-01-15', financePeriod: 6 },
    ...{ financeRepayMethod: '01' },
  };
  const made = scheduleOf(terms, LEASEBACK);
  // Without its last two rows, the last rent and the totals, the schedule ends with term 11, and
  // the purchase price has to move there. The funding must come out the same although rents are
  // missing.
  const imported = scheduleFrom(made.rentCells.slice(0, -2), LEASEBACK, terms);
  expect(imported.rentCells.filter(({ purchasePrice }) => purchasePrice)).toMatchObject([{ term: 11 }]);
  expect(imported.financeRentCells).toEqual(made.financeRentCells);
  expect(made.financeRentCells).toMatchObject([
    { term: -1, remainingPrincipal: 90_000 },
    { term: 1, payDate: '2026-07-15', principal: 90_000, remainingPrincipal: 0 },
    { term: -2, principal: 90_000 },
  ]);
});

test('what is paid out in two parts is owed, and costs interest, from two days on', () => {
  const terms = { ...base, algTemplate: ALGORITHM.principalAtEnd, annualInterestRate: 12, leasePeriod: 3 };
  const payouts = [
    { payDate: '2026-01-15', payAmount: 600_000 },
    { payDate: '2026-02-15', payAmount: 400_000 },
  ];
  // Each payout runs for three months of its own at 1 % a month, and rents of the same day become
  // one row. The second term pays 6000 + 4000; the third repays 600,000 with that interest, and
  // the fourth the other 400,000 with 4000.
  const { rentCells } = scheduleOfPayouts(terms, payouts, LEASEBACK);
  const rows = rentCells.filter(isRent);
  expect(rows.map((row) => [row.term, row.payDate, row.currentRent, row.remainingPrincipal])).toEqual([
    [1, '2026-02-15', 6000, 1_000_000],
    [2, '2026-03-15', 10_000, 1_000_000],
    [3, '2026-04-15', 610_000, 400_000],
    [4, '2026-05-15', 404_000, 0],
  ]);
});

test('rents that are lowered never repay less than nothing, however small the last one is', () => {
  // Half of 1.01 is 0.505. Rounded up one by one, three of them would make 1.53, more than the
  // 1.52 wanted, and the last would have to be −0.01.
  const cells = [1.01, 1.01, 1.01, 0.01].map((principal, at) => ({ term: at + 1, principal, interest: 0 }));
  expect(lowerRents(cells, 1.52).map(({ principal }) => principal)).toEqual([0.5, 0.51, 0.5, 0.01]);
});

test('a single rent needs no segments, and agreed rents need none either', () => {
  // With one rent, the way by segments is reckoned as principal at the end: 1,200,000 and a year's
  // 72,000.
  const once = { ...plain, rentalFrequency: '101', algTemplate: ALGORITHM.segments };
  expect(rentsOf(once)).toMatchObject([{ currentRent: 1_272_000 }]);
  const agreedRepayMent = [{ startTerm: 1, endTerm: 11, agreedRent: 100_000 }];
  // The terms ask for several rates but list no segments, which would be refused if agreed rents
  // didn't switch segments off.
  const agreed = { ...plain, algTemplate: ALGORITHM.agreedRents, rateSubsection: '1', agreedRepayMent };
  expect(rentsOf(agreed)).toHaveLength(12);
});
