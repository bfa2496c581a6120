/*
 * Runs linkCalc rules by name against a fake server and checks what would land in their target
 * fields. Each call goes through run, which builds the services, calls the rule and passes a
 * promised answer through written, where functions among the values are worked out. Rules that
 * answer at once are compared directly, the others awaited. The cases cover found rates, missing
 * rates, a failed request and one that never ends.
 */
import { expect, test, vi } from 'vitest';
import type { FormValues } from '@/core/documents';
import { finishBeforeSave, finishPendingWrites } from '@/engine/pendingWrites';
import type { PluginServices, ProcessorCall, Rules } from '@/engine/rules/pluginContract';
import { tables } from '@/engine/rules/pluginTables';

/**
 * Taken from the tables by name, so rules from other modules can be tested here too.
 */
const rules = Object.fromEntries(tables.get('linkCalc')?.entries() ?? []) as Rules['linkCalc'];

/** A server that answers every question alike, and what it was asked. */
function server(answer: unknown) {
  const post = vi.fn(async (_path: string, _body: unknown) => {
    // An Error becomes a rejected promise. A promise given as the answer is adopted, so one that
    // never settles keeps the question open.
    if (answer instanceof Error) throw answer;
    return answer;
  });
  // All three ways of asking end in post, so its calls record every question.
  const baseRate = (question: unknown) => post('', question);
  const strict = { getDocumentsBySqlCodeAndNotPage: (question: unknown) => post('', question) };
  const tellFailure = vi.fn();
  return { post, tellFailure, all: { post, baseRate, strict, tellFailure } as unknown as PluginServices };
}

/** What arrives in the targets. */
function written(answer: unknown, formData: FormValues): unknown {
  if (!Array.isArray(answer)) return answer;
  // A function gets the raw value before it, not a written one: in ['2', 4, ofYear, '1'] it
  // receives 4 and the form.
  return answer.map((value, at) => (typeof value === 'function' ? value(answer[at - 1], formData) : value));
}

const run = (name: string, given: object, answer: unknown = undefined) => {
  const { all, post, tellFailure } = server(answer);
  const call = { params: {}, formData: {}, ...given } as ProcessorCall;
  const found = rules[name]?.(call, all);
  const result = found instanceof Promise ? found.then((one) => written(one, call.formData)) : found;
  return { result, post, tellFailure };
};

const FLOAT = { baseRate: 4.35, rateType: '1' };

// Kind 0 adds a percentage of the rate, 4.35 × 1.10 = 4.785, and kind 2 adds hundredths of a
// point, 4.35 + 0.50 = 4.85. The other rows keep the base: kind 1, a rate that isn't floating, a
// missing float.
test.each<[FormValues, unknown]>([
  [{ ...FLOAT, rateFloatType: '0', rateFloatValue: '10' }, 4.785],
  [{ ...FLOAT, rateFloatType: '2', rateFloatValue: 50 }, 4.85],
  [{ ...FLOAT, rateFloatType: '1', rateFloatValue: 0.5 }, 4.35],
  [{ ...FLOAT, rateType: '0', rateFloatType: '0', rateFloatValue: 10 }, 4.35],
  [{ ...FLOAT, rateFloatType: '0' }, 4.35],
])('the rate of the year of %j is %j', (formData, rate) =>
  expect(run('calAnnualInterestRate', { formData }).result).toBe(rate),
);

// The changed value stands in for the one in the form: a float of 10 replaces 5, and kind 1
// replaces 0, giving 4.35 + 5 = 9.35. An unknown kind or an empty base gives an empty field.
test.each([
  ['rateFloatValue', 10, '0', 4.785],
  ['rateFloatValue', 10, '3', ''],
  ['rateFloatType', '1', '0', 9.35],
  ['baseRate', '', '0', ''],
])('after a change of %s to %j the float of the kind %s gives %j', (current, changedValue, kind, rate) => {
  const params = { totalMoneyKey: 'base', firstMoneyKey: 'float', rateType: 'kind', current };
  const formData = { base: 4.35, float: 5, kind };
  expect(run('calFloatRate', { changedValue, params, formData }).result).toBe(rate);
});

const LOAN = { referenceRate: '0', startDate: '2024-03-01' };
const PRIME = { referenceRate: '1', startDate: '2024-03-01', rateFloatType: '1', rateFloatValue: 0.5 };

// The longest term of a level still belongs to it: 60 months give 3, 61 give 4. The prime row has
// the level 3 by its term but asks for the LPR level 1, and its float makes 4.5 of 4.
test.each<[name: string, term: unknown, form: FormValues, answer: unknown[], asked?: string]>([
  ['queryRateByLeaseMonths', 6, LOAN, ['0', 4, 4, '0'], '0'],
  ['queryRateByLeaseMonths', '12', LOAN, ['1', 4, 4, '0'], '1'],
  ['queryRateByLeaseMonths', 13, LOAN, ['2', 4, 4, '1'], '2'],
  ['queryRateByLeaseMonths', 60, LOAN, ['3', 4, 4, '1'], '3'],
  ['queryRateByLeaseMonths', 61, LOAN, ['4', 4, 4, '1'], '4'],
  ['queryRateByLeasePeriod', 60, LOAN, ['2', 4, 4, '1'], '2'],
  ['queryRateByLeasePeriod', 61, PRIME, ['3', 4, 4.5, '1', '2024-01-02'], '1'],
  ['queryRateByLeasePeriod', 61, { ...LOAN, referenceRate: 'fixed' }, []],
  // Neither a missing term nor a missing day is asked for, and the former rate goes.
  ['queryRateByLeasePeriod', undefined, LOAN, [undefined, undefined, undefined, undefined]],
  ['queryRateByLeasePeriod', 12, { referenceRate: '0' }, ['1', undefined, undefined, '0']],
])('%s with %j months in %j: %j', async (name, leasePeriod, form, answer, asked) => {
  const found = { rateValue: 4, startDate: '2024-01-02' };
  const { result, post } = run(name, { changedValue: leasePeriod, formData: { ...form, leasePeriod } }, found);
  expect(await result).toEqual(answer);
  // An empty list proves that nothing was asked.
  expect(post.mock.calls.map(([, body]) => (body as FormValues).rateType)).toEqual(asked ? [asked] : []);
});

const refData = { account: { contract: { uniqueId: 'c' }, restRent: 1000 } };
const EARLY = {
  planCollectDateLast: '2024-01-01',
  endDate: '2024-02-01',
  annualInterestRate: 5,
  yearCountDays: 360,
  restPrincipal: 100,
  defaultRate: 1.5,
};
const EXCHANGE = [
  { startDate: '2024-01-02', middleRate: 7 },
  { startDate: '2024-07-01', middleRate: 7.1 },
];

// An answer without a rate gives 0, and the discount rate 3.1 replaces that 0 as the rate of the
// year. The Shibor rows expect the change, 2.5 − 2 = 0.5, and its share of the former rate, 0.5 /
// 2 = 0.25; against 0 the share is empty.
test.each<[name: string, call: object, found: unknown, answer: unknown]>([
  ['queryRateByStartDate', { changedValue: '3', formData: { ...LOAN, discountRate: 3.1 } }, undefined, [0, 3.1]],
  ['queryRateByStartDate', { changedValue: '3', formData: { ...LOAN, discountRate: 3.1 } }, { rateValue: 4 }, [4, 4]],
  ['queryRateByStartDate', { changedValue: '3' }, { rateValue: 4 }, [undefined]],
  [
    'queryReferenceRate',
    { params: 'referenceRate', changedValue: '1', formData: { ...LOAN, lprrateLevel: '0' } },
    { rateValue: 4, startDate: 'd' },
    [4, 'd'],
  ],
  [
    'queryBaseRate',
    { formData: { ...LOAN, referenceRate: 'libor', rateLevel: '1' } },
    {},
    ['1', undefined, undefined, undefined],
  ],
  ['queryBaseRate', { formData: { referenceRate: 'loan', rateType: '0' } }, {}, []],
  ['queryLprStartDate', { formData: { referenceRate: '1' } }, [{ startDate: 'newest' }, {}], 'newest'],
  [
    'calShiborRateChange',
    { formData: { rateType: '1', rateValue: 2.5 } },
    [{ rateValue: 2 }, { rateValue: 1 }],
    [0.5, 0.25],
  ],
  [
    'calShiborRateChange',
    { formData: { rateType: '1', rateValue: 2.5 }, refData: { id: 'x' } },
    [{}, { rateValue: 0 }],
    [2.5, ''],
  ],
  ['queryExchangeRate', { params: { currency: 'c' }, formData: { c: 'USD' } }, EXCHANGE, 7.1],
  ['calEarlyEndInterest', { formData: EARLY, refData }, 10.001, [10.01, 110.01, 15]],
  ['calTaxRates', { formData: { taxPlanType: '1', assetType: '1' } }, undefined, [undefined, '9', '9']],
])('%s of %j, when the server answers %j: %j', async (name, call, found, answer) =>
  expect(await run(name, call, found).result).toEqual(answer),
);

// Unlike an empty answer, a failure must not yield 0 or the discount rate. What needs no server
// stays, such as the levels 1 and 0.
test.each<[name: string, call: object, answer: unknown]>([
  ['queryRateByStartDate', { changedValue: '3', formData: { ...LOAN, discountRate: 3.1 } }, [undefined]],
  ['queryRateByLeaseMonths', { changedValue: 12, formData: LOAN }, ['1', undefined, undefined, '0']],
  ['queryExchangeRate', { params: { currency: 'c' }, formData: { c: 'USD' } }, ''],
  ['calShiborRateChange', { formData: { rateType: '1', rateValue: 2.5 } }, [undefined]],
  ['calEarlyEndInterest', { formData: EARLY, refData }, ['', '', 15]],
])('%s that could not be asked is no rate, and the user hears why', async (name, call, answer) => {
  const { result, tellFailure } = run(name, call, new Error('no connection'));
  expect(await result).toEqual(answer);
  expect(tellFailure).toHaveBeenCalledTimes(1);
});

test('a rate that keeps a save waiting is emptied before the save goes on', async () => {
  vi.useFakeTimers();
  const formData = { ...LOAN, leasePeriod: 60, baseRate: 3 };
  // This answer never settles, so the wait can end only by a time limit.
  const { result, tellFailure } = run('queryRateByLeasePeriod', { formData }, new Promise(() => {}));
  finishBeforeSave(result as Promise<void>);
  const saved = finishPendingWrites().then(() => 'saved');
  // The race shows the order: were the save let through first, it would yield 'saved' instead of
  // the emptied fields.
  const first = Promise.race([result, saved]);
  await vi.advanceTimersByTimeAsync(20_000);
  vi.useRealTimers();
  expect(await first).toEqual(['2', undefined, undefined, '1']);
  expect(tellFailure).toHaveBeenCalledOnce();
});

test('the level follows from the conditions that the settings keep', async () => {
  const calcLogic = { loan: { 'diff("months") <= 12': '1', 'diff("years") <= 3': '2', 'broken(': '9' } };
  const formData = {
    startDate: '2024-01-15',
    dueDate: '2025-01-16',
    referenceRate: 'loan',
    baseRate: 5,
    rateLevel: '7',
  };
  const find = (call: object) =>
    run('calRateLevel', { params: { calcLogic }, formData, ...call }, { rateValue: 4 }).result;
  // One year and a day is more than 12 months, so the second condition decides.
  expect(await find({})).toEqual(['2', 4, 4, undefined]);
  // The id names the field of the typed rate, so the level 7 and the 5 % of the form stay.
  expect(await find({ id: 'root_baseRate' })).toEqual(['7', 5, 5, undefined]);
});

test('an early payment bears interest up to its day', () => {
  const record = { remainingPrincipal: 100000, annualInterestRate: 3.6 };
  const pay = (changedValue: unknown) =>
    run('calPrepaymentInterest', { changedValue, formData: { lastPayDate: '2024-01-01' }, refData: { record } }).result;
  // 30 days in a year of 360: 100000 × 3.6 % × 30 / 360 = 300.
  expect(pay('2024-01-31')).toEqual([300, 100300]);
  expect(pay('')).toEqual(['', '']);
});
