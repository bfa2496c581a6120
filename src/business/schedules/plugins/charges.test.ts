/*
 * Checks the rules that calculate charges, margins, payouts and ranges of terms. Rules that answer
 * directly are run from tables of input and result. Rules that write into the document get a page
 * object, and the test looks at its data after pending writes are finished. All of them are called
 * by name through run.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { FormValues } from '@/core/documents';
import { finishPendingWrites } from '@/engine/pendingWrites';
import type { PluginServices, ProcessorCall } from '@/engine/rules/pluginContract';
import { linkCalc as conversions } from '@/forms/plugins/conversions';
import { linkCalc as charges } from './charges';
import { linkCalc as segments } from './termSegments';

/**
 * Where two sets share a name, the later one in this line wins.
 */
const rules = { ...charges, ...conversions, ...segments };
/**
 * A call may override the empty params and formData. A misspelt name gives undefined instead of an
 * error, so a case that expects undefined can't tell the two apart.
 */
const run = (name: string, call: object) =>
  rules[name]?.({ params: {}, formData: {}, ...call } as ProcessorCall, {} as PluginServices);

/** A page that holds a document, as rules see it. */
function page(data: FormValues) {
  // Hands out the live object, so a rule that runs later sees what an earlier one wrote.
  const getFormData = () => data;
  // Values are merged at the top level: a written list replaces the old list as a whole. The mock
  // also counts the writes.
  const formChangeHandler = vi.fn((values: FormValues) => void Object.assign(data, values));
  return { data, formChangeHandler, refData: { _rootComponent: { props: {}, getFormData, formChangeHandler } } };
}

/**
 * The field named by currentKey takes its value from changedValue; the other one is read from the
 * form.
 */
const keys = (currentKey: string) => ({ totalMoneyKey: 'total', firstMoneyKey: 'first', currentKey });
const TWO = { minuendFieldName: 'a', subtractorFieldName: 'b' };
/**
 * The rows add up to 300: the string counts as a number and the empty row as nothing.
 */
const BORROWED = [{ borrowAmount: 100 }, { borrowAmount: '200' }, {}];
/**
 * With the borrowed 300 the results are 50 + 300 = 350, 1000 + 300 = 1300, 1300 - 400 = 900, and
 * 900 - 100 = 800 available.
 */
const LIMIT = { borrowAmount: 50, totalLimitAmount: 1000, leasingAmount: 400, forfaitingUsedAmount: 100 };

// Rates are percentages: 100 of 800 gives 12.5, and 3 percent of 1000.5 is 30.015, rounded to
// 30.02. A missing or zero total gives an empty string, not a division by zero. Factoring fees
// also count months: 1000 at 0.5 percent for 12 months is 60. Rows without a rate keep the amount
// typed into them. For the repayment status, a difference of half a cent (100.005 against 100)
// still counts as equal, while 100.006 does not.
test.each<[name: string, changedValue: unknown, params: object, formData: FormValues, answer: unknown]>([
  ['calZeroRentRate', 800, keys('principal'), { first: 100 }, 12.5],
  ['calZeroRentRate', '', keys('zeroRent'), { total: 100 }, ''],
  ['calZeroRentRate', 5, keys('zeroRent'), { total: 0 }, ''],
  ['calZeroRentAndCharges', 1, keys('zeroRent'), { total: '3' }, 33.33],
  ['calZeroRentAndCharges', 3, keys('zeroRentRate'), { total: 1000.5 }, 30.02],
  [
    'calZeroRentAndCharges',
    200,
    keys('principal'),
    { chargeList: [{ chargeScale: 1.5 }, { chargeAmount: 5 }] },
    [{ chargeScale: 1.5, chargeAmount: 300 }, { chargeAmount: 5 }],
  ],
  ['calZeroRentAndCharges', 1, keys('other'), {}, ''],
  ['calRemainingAmount', 1, keys('zeroRent'), { total: 100, first: [{ payAmount: 70 }, { payAmount: 50 }] }, 0],
  ['calRemainingAmount', 100.3, keys('ContractPrincipal'), { first: [{ payAmount: 100.1 }] }, 0.2],
  ['calRemainingAmount', 120, keys('grantPlan'), { total: 100 }, -20],
  ['calLeaseholdNetValue', 10, keys('leaseholdOriginalValue1'), { first: 4 }, 6],
  ['calLeaseholdNetValue', 10, keys('confirmNet'), {}, ''],
  ['calPositiveDifference', 0, TWO, { a: 5 }, 5],
  ['calPositiveDifferencePair', 0, TWO, { a: '5', b: 7 }, [0, 0]],
  ['calPositiveDifferencePair', 0, TWO, { a: 1.1, b: 1 }, [0.1, 1000]],
  ['calBorrowAmounts', BORROWED, { current: 'borrowAmount' }, LIMIT, 350],
  ['calBorrowAmounts', BORROWED, { current: 'totalLimitAmount' }, LIMIT, 1300],
  ['calBorrowAmounts', BORROWED, { current: 'forfaitingAmount' }, LIMIT, 900],
  ['calBorrowAmounts', BORROWED, { current: 'forfaitingAvailableAmount' }, LIMIT, 800],
  ['calRepaymentStatus', 0, {}, { repayAmount: 100, leftAmount: 100.004, mountAmount: 0 }, '1'],
  ['calRepaymentStatus', 0, {}, { repayAmount: 100, leftAmount: 100.005, mountAmount: 0 }, '1'],
  ['calRepaymentStatus', 0, {}, { repayAmount: 100, leftAmount: 100.006, mountAmount: 0 }, '2'],
  ['calRepaymentStatus', 0, {}, { repayAmount: 100, mountAmount: 0 }, undefined],
  [
    'calMultipleRepayment',
    '2',
    { current: 'mutipleRepayment' },
    { repaymentStatus: '1', repayAmount: 5, leftAmount: 3, mountAmount: 1 },
    [0, 3],
  ],
  ['feeTypeToAccount', '4', {}, {}, ['', '']],
  ['feeTypeToAccount', 2, {}, {}, ['4788060020', '保理费']],
  [
    'calChargeBySoldReceivables',
    0,
    {},
    {
      selledReceivables: 1000,
      leasePeriod: 12,
      chargeList: [{ chargeType: '1', factoringFeeRate: 0.5 }, { chargeScale: 1.333 }],
    },
    [
      { chargeType: '1', factoringFeeRate: 0.5, chargeAmount: 60 },
      { chargeScale: 1.333, chargeAmount: 13.33 },
    ],
  ],
  [
    'calMarginByLoanAmount',
    0,
    {},
    { loanAmount: 100.01, marginList: [{ marginCollectScale: 3 }, { marginCollectAmount: 9 }] },
    [{ marginCollectScale: 3, marginCollectAmount: 3.0003 }, { marginCollectAmount: 9 }],
  ],
  [
    'principalShareProcessor',
    100_000,
    { firstList: 'chargeList', currentKey: 'principal' },
    { chargeList: [{ chargeScale: 1.3333 }, { chargeAmount: 5 }] },
    [{ chargeScale: 1.3333, chargeAmount: 1333.3 }, { chargeAmount: 5 }],
  ],
  ['principalShareProcessor', 1, { firstList: 'chargeList', currentKey: 'term' }, { chargeList: [{}] }, undefined],
  [
    'calListShares',
    0,
    { listFieldName: 'l', totalFieldName: 't', rateFieldName: 'r', amountFieldName: 'a', baseFieldName: 'a' },
    { t: 8, l: [{ a: 1 }, { a: '' }] },
    [{ a: 1, r: 12.5 }, { a: '' }],
  ],
])('%s of %j with %j in %j: %j', (name, changedValue, params, formData, answer) =>
  expect(run(name, { changedValue, params, formData })).toEqual(answer),
);

/**
 * Tells the rule under which names a row keeps its base and its scale; here the scale is found in
 * "scale".
 */
const ON_SCALE = { calculationBase: 'calculationBase', marginCollectScale: 'scale' };

// Either the scale or the base may be the field that changed. 3.333 percent of 2345678 is
// 78181.4477, rounded to 78181.45, and 10 percent of 1000 is 100. Without a base there is no
// answer, and a cleared scale clears the margin.
test.each([
  [3.333, { calculationBase: 'contractAmount' }, 78181.45],
  ['loanAmount', { scale: 10 }, 100],
  [3, {}, undefined],
  ['', { calculationBase: 'loanAmount' }, ''],
])('the margin after the change to %j in %j is %j', (changedValue, formData, margin) => {
  // The amounts belong to the parent document: the base contractAmount is read from principal, and
  // loanAmount from the field of that name.
  const parentFormData = { principal: 2345678, loanAmount: 1000 };
  expect(run('calMarginByBase', { changedValue, params: ON_SCALE, formData, parentFormData })).toBe(margin);
});

// Digits are grouped by four, and an empty group leaves no unit behind: 100000000 has no 万. Zeros
// inside a number are not written, as 1001 shows. Decimals go down to four places. Amounts that
// are too large, negative or empty give an empty string.
test.each([
  [1001, '壹仟壹元'],
  [10000, '壹万元'],
  [100000000, '壹亿元'],
  [100010000, '壹亿壹万元'],
  ['12.05', '壹拾贰元伍分'],
  [0.5, '伍角'],
  [20000000.3, '贰仟万元叁角'],
  [203040506.0789, '贰亿叁佰肆万伍佰陆元柒分捌毫玖厘'],
  [1e15, ''],
  [-3, ''],
  ['', ''],
])('%s in capitals is %s', (amount, text) => expect(run('amountToCapital', { changedValue: amount })).toBe(text));

test('an amount changes charges, margins and payouts at once, and the payouts add up to it', () => {
  // The page starts empty and the input comes in separately, so data holds nothing but what the
  // rule wrote.
  const { data, refData, formChangeHandler } = page({});
  const formData = {
    applicationAmount: 1000,
    leasePeriod: 12,
    startDate: '2024-03-01',
    chargeList: [
      { chargeType: '2', chargeScale: 1.5 },
      { chargeType: '1', factoringFeeRate: 0.5 },
      { chargeType: '3', chargeAmount: 7 },
    ],
    marginList: [],
    grantPlanSum: 900,
    grantPlan: [{ payDate: 'before' }, { payDate: 'typed' }, {}],
    grantPlan2: [{ payAmount: 300 }, { payAmount: 300 }, { payAmount: 300 }],
  };
  expect(run('chargeAmountProcessor', { formData, refData })).toBeUndefined();
  // 1000 at 1.5 percent is 15, and 1000 at 0.5 percent for 12 months is 60.
  expect(data.chargeList).toEqual([
    { chargeType: '2', chargeScale: 1.5, chargeAmount: 15 },
    { chargeType: '1', factoringFeeRate: 0.5, chargeAmount: 60 },
    // What was typed by hand stays.
    { chargeType: '3', chargeAmount: 7 },
  ]);
  // A third of 1000 is 333.33, and the last row takes the remaining 333.34. The split follows the
  // new amount, not the earlier sum of 900. The start date replaces the pay day of the first row
  // only.
  expect(data.grantPlan).toEqual([
    { payDate: '2024-03-01', payAmount: 333.33 },
    { payDate: 'typed', payAmount: 333.33 },
    { payAmount: 333.34 },
  ]);
  // Separate writes for charges and payouts would show here as more than one call.
  expect(formChangeHandler).toHaveBeenCalledTimes(1);
  // An empty list has nothing to recalculate and is left out of the write.
  expect(data).not.toHaveProperty('marginList');
});

// Faked timeouts don't run out by themselves, so a delayed write can't land before the test asks
// for it.
beforeEach(() => void vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] }));
afterEach(() => void vi.useRealTimers());

test('charges mirror amounts of the document when the user pauses; two quick changes both count', async () => {
  const { data, refData } = page({
    custName: '江南精机',
    serverAmount: 5,
    zeroRent: 9,
    marginCollectAmount: 3,
    chargeList: [
      { id: 'a', chargeType: '6', chargeAmount: 1 },
      { id: 'b', chargeType: '2' },
    ],
  });
  // The calls follow one another without waiting, and zeroRent comes twice, which must not add a
  // second row for it.
  for (const chargeType of ['assetsAmount', 'zeroRent', 'zeroRent'])
    void run('syncChargeAndMarginLists', { params: { chargeType }, refData: { ...refData, manufacturerName: '厂商' } });
  await finishPendingWrites();
  // The assets get a new row at the front with the 5 from serverAmount. The existing row 'a' keeps
  // its id and goes from 1 to 9, and row 'b' is kept although no call concerned it.
  expect(data.chargeList).toMatchObject([
    { chargeType: '3', collectOrExpend: '2', custName: '厂商', chargeAmount: 5 },
    { id: 'b' },
    { id: 'a', chargeAmount: 9 },
  ]);
  // The margin list is filled by the same calls; its row names the customer, where the new charge
  // names the manufacturer.
  expect(data.marginList).toMatchObject([{ chargeType: '1', custName: '江南精机', marginCollectAmount: 3 }]);
});

/**
 * Writes the ranges as one string, such as "1-12 13-24", so that a gap or overlap is easy to see.
 */
const terms = (rows: unknown) =>
  (rows as FormValues[]).map(({ startTerm, endTerm }) => `${startTerm}-${endTerm}`).join(' ');

// The same moves must give the same ranges whichever list the algorithm uses.
test.each([
  ['1', 'combinationRepaymentWay', 'setCombination'],
  ['3', 'fiexedCapital', 'setCombination'],
  ['2', 'fixedPayDetails', 'setPayDetail'],
])('with the algorithm %s the segments of %s stay without gaps', async (algTemplate, list, rule) => {
  const segment = (uniqueId: string, startTerm: number, endTerm: number) => ({ uniqueId, startTerm, endTerm });
  const rows = [segment('a', 1, 12), segment('b', 13, 24), segment('c', 25, 36)];
  const { data, refData } = page({ algTemplate, [list]: rows });
  // The rule's name is put together from its prefix and the end that moves, as in
  // setCombinationEndTerm. The row is found by its uniqueId.
  const move = (end: string, uniqueId: string, changedValue: unknown) =>
    run(`${rule}${end}Term`, { changedValue, refData, auditFormData: { uniqueId } });
  // No move waits for the one before, so each must build on changes still pending. The end of 'a'
  // finally lies at 10, given as a string, so 'b' begins at 11. The start of 'c' at 20 ends 'b' at
  // 19. Nothing follows 'c', so its end at 40 moves no other row.
  void move('End', 'a', 8);
  void move('End', 'a', '10');
  void move('Start', 'c', 20);
  void move('End', 'c', 40);
  // An empty id belongs to no row, so this move must change nothing.
  void move('Start', '', 5);
  await finishPendingWrites();
  expect(terms(data[list])).toBe('1-10 11-19 20-40');
});
