/*
 * Date processors are run by name against small forms, and their answers are compared with days
 * worked out beforehand. The first table needs no services, since those rules depend on params and
 * formData alone. The second fixes the clock and stubs the parameter list, the count of working
 * days and both ways of telling the user, to find out which days of a closed month are refused.
 * The rows concentrate on month ends, leap days, and missing or unreadable input.
 */
import { expect, test, vi } from 'vitest';
import type { FormValues } from '@/core/documents';
import type { PluginServices, ProcessorCall } from '@/engine/rules/pluginContract';
import { linkCalc as rules } from './computedDates';

/**
 * The call is spread over the defaults, so a row gives only what its rule reads.
 */
const run = (name: string, call: object, services: object = {}) =>
  rules[name]?.({ params: {}, formData: {}, ...call } as ProcessorCall, services as PluginServices);

/**
 * Settings name form fields and hold no dates themselves: here the start is read from field 'a'
 * and the end from 'b'.
 */
const TWO = { startDateFieldName: 'a', endDateFieldName: 'b' };
const TERM = { DateCode: 'a', numberCode: 'n', unitCode: 'u' };
const MONTHS = { startDateFieldName: 'a', monthsFieldName: 'n' };

// From 31 January to 1 March 2024 are 30 days, as February has 29 and the noon in the end date
// doesn't count. The 45 days from 1 January to 15 February make 1.5 months of thirty days. An
// answer inside an array differs from a bare one: it shows that the conditions held.
test.each<[name: string, params: object, formData: FormValues, answer: unknown]>([
  ['calDaysBetween', TWO, { a: '2024-01-31', b: new Date('2024-03-01T12:00:00') }, 30],
  ['calDaysBetween', TWO, { a: '2024-01-31' }, ''],
  ['calDateDiff', { ...TWO, type: 'months' }, { a: '2024-01-15', b: '2024-03-15' }, 2],
  ['calDateDiff', { ...TWO, type: 'months' }, { a: '2024-01-15', b: '2024-03-16' }, 3],
  ['calMonthsBetween', TWO, { a: '2024-01-01', b: '2024-02-15' }, 1.5],
  ['calMonthsBetween', TWO, { a: 'soon', b: '2024-02-15' }, ''],
  ['addPeriodToDate', TERM, { a: '2024-01-31', n: '1', u: '0' }, '2024-02-29'],
  ['addPeriodToDate', TERM, { a: '2024-02-29', n: 1, u: 1 }, '2025-02-28'],
  ['addPeriodToDate', TERM, { a: '2024-02-29', n: 1, u: '2' }, undefined],
  ['addPeriodToDate', TERM, { n: 1, u: '0' }, ''],
  ['calMonthEndAfterMonths', MONTHS, { a: '2024-01-31', n: 1 }, '2024-02-29'],
  ['calMonthEndAfterMonths', MONTHS, { a: '2024-01-15', n: '3' }, '2024-04-30'],
  ['calMonthEndAfterMonths', MONTHS, { a: '2024-01-15', n: '' }, '2024-01-31'],
  ['calMonthEndAfterMonths', MONTHS, { n: 1 }, ''],
  ['addThreeYears', { startDate: 'a' }, { a: '2024-02-29' }, '2027-02-28'],
  ['addThreeYears', { startDate: 'a' }, {}, ''],
  ['calBirthDateFromIdNum', {}, { certificateType: '10', idNum: '320102199001150012' }, '1990-01-15'],
  ['calBirthDateFromIdNum', {}, { certificateType: '10', idNum: '320102900115001' }, '1990-01-15'],
  ['calBirthDateFromIdNum', {}, { certificateType: '10', idNum: '320102199013150012' }, ''],
  ['calBirthDateFromIdNum', {}, { certificateType: '20', idNum: '320102199001150012' }, undefined],
  ['manuCreditDate', {}, { creditStartDate: '2024-01-31', creditPeriod: 1 }, ['2024-02-29']],
  ['manuCreditDate', { required: ['creditPeriod'] }, { creditStartDate: '2024-01-31' }, '2024-01-31'],
  [
    'manuInsuranceDate',
    { conditions: ['insurancePeriod > 1'] },
    { insuranceDateStart: '2024-01-31', insurancePeriod: 1 },
    '2024-01-31',
  ],
  [
    'conditionSetFiledValue',
    { conditions: ['formData.n > 1'], values: ["funs.addDate(formData.a, formData.n, 'days')", 'nowhere()'] },
    { a: '2024-01-31', n: 2 },
    ['2024-02-02', undefined],
  ],
  ['conditionSetFiledValue', { required: ['a', 'n'], defaultValues: ['no'] }, { a: 1, n: 0 }, ['no']],
])('%s with %j in %j: %j', (name, params, formData, answer) => expect(run(name, { params, formData })).toEqual(answer));

// The limit is three working days, so three worked days still leave February open and four close
// it. 31 January is refused even with days left, because only the month directly before can be
// open. An empty day passes whatever the count.
test.each<[day: string, worked: number | Error, isRefused?: true]>([
  ['2024-03-01', 2],
  ['2024-02-29', 2],
  ['2024-02-01', 3],
  ['2024-01-31', 2, true],
  ['2024-02-29', 4, true],
  ['2024-02-29', new Error('no connection'), true],
  ['', 4],
])(
  'on the fifth of March %s can be chosen after %s working days, or refused: %s',
  async (changedValue, worked, isRefused) => {
    const [warning, tellFailure] = [vi.fn(), vi.fn()];
    const services = {
      // The fixed clock makes March the current month and February the one before.
      now: () => new Date('2024-03-05T12:00:00'),
      get: async () => [{ name: '01', shortName: '3' }],
      // An Error in the row becomes a rejected request, which stands for a count that can't be
      // fetched.
      workingDays: async () => (worked instanceof Error ? Promise.reject(worked) : worked),
      message: { warning },
      tellFailure,
    };
    expect(await run('checkMonthWindow', { changedValue }, services)).toBe(isRefused);
    // The two counts are added because a refusal is announced in one of two ways, a warning or a
    // told failure, and should be announced exactly once.
    expect(warning.mock.calls.length + tellFailure.mock.calls.length).toBe(isRefused ? 1 : 0);
  },
);
