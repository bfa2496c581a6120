import { expect, test, vi } from 'vitest';
import type { FormValues } from '@/core/documents';
import type { PluginServices, ProcessorCall } from '@/engine/rules/pluginContract';
import { linkCalc as dates } from './computedDates';
import { linkCalc as plans } from './payoutPlans';

const rules = { ...dates, ...plans };
const run = (name: string, call: object, services: object = {}) =>
  rules[name]?.({ params: {}, formData: {}, ...call } as ProcessorCall, services as PluginServices);

const TWO = { startDateFieldName: 'a', endDateFieldName: 'b' };
const TERM = { DateCode: 'a', numberCode: 'n', unitCode: 'u' };
const MONTHS = { startDateFieldName: 'a', monthsFieldName: 'n' };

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
      now: () => new Date('2024-03-05T12:00:00'),
      get: async () => [{ name: '01', shortName: '3' }],
      workingDays: async () => (worked instanceof Error ? Promise.reject(worked) : worked),
      message: { warning },
      tellFailure,
    };
    expect(await run('checkMonthWindow', { changedValue }, services)).toBe(isRefused);
    expect(warning.mock.calls.length + tellFailure.mock.calls.length).toBe(isRefused ? 1 : 0);
  },
);

const GRANTS = {
  grantPlan: [
    { payDate: '2024-03-10', payAmount: 600000 },
    { payDate: '2024-02-20', payAmount: '400000' },
  ],
  leaseType: '1',
  payTag: '1',
  assetsAmount: 1200000,
  leasePeriod: 36,
};
const [DAY, END] = ['2024-02-20', '2027-02-20'];

test.each<[FormValues, unknown[]]>([
  [{}, [DAY, DAY, END, 1200000, 1000000, expect.closeTo(16.6667, 4), 200000]],
  [
    { payTag: '0', preRentPeriod: 2, repaymentDate: 31 },
    ['2024-04-30', DAY, END, 1200000, 1000000, expect.anything(), 200000],
  ],
  [{ assetsAmount: 5 }, [DAY, DAY, END, 1000000, 1000000, 0, 0]],
  [{ assetsAmount: '', leasePeriod: '' }, [DAY, DAY, '', undefined, 1000000, undefined, undefined]],
  [{ leaseType: '0', zeroRent: 7 }, [DAY, DAY, END, 1000000, 1000000, undefined, 7]],
  [{ grantPlan: [] }, []],
])('payouts with %j give %j', (changes, answer) =>
  expect(run('calGrantPlanDates', { params: { current: 'grantPlan' }, formData: { ...GRANTS, ...changes } })).toEqual(
    answer,
  ),
);

const RENTS = [
  { payStatus: '1', advPayDate: '2024-01-01' },
  { payStatus: '0', rentType: '-3', advPayDate: '2024-02-01', principal: 1 },
  { payStatus: '0', rentType: '1', advPayDate: '2024-03-01', principal: 100.1, interest: 0.2 },
];

test.each([
  [{}, '2024-03-01', 100.3],
  [{ rentType: '-3', adjustDate: '2024-02-01' }, '2024-02-01', 1],
  [{ rentType: '-3', adjustDate: '2024-02-02' }, undefined, undefined],
])('the rent that is due next for %j is that of %s', (form, day, realPayMoney) => {
  const formData = { ...form, rentList: RENTS, realRepayment: [{ id: 'r' }, {}] };
  expect(run('getNextAdvPayDate', { formData })).toBe(day);
  const filled = day && [expect.objectContaining({ id: 'r', realPayDate: day, realPayMoney })];
  expect(run('dateRangeProcessor', { formData })).toEqual(filled);
});

test('the rows of the two plans keep to one day', () => {
  const data: FormValues = {
    startDate: '2024-05-01',
    grantPlan: [{ payDate: 'a' }, { payDate: 'b' }],
    grantPlan2: [{ retsn: 1, payDate: 'c' }, { retsn: 2 }, { retsn: 3, payDate: 'own' }],
  };
  const formChangeHandler = (values: FormValues) => void Object.assign(data, values);
  const refData = { _rootComponent: { props: {}, getFormData: () => data, formChangeHandler } };
  const days = (name: string) => (data[name] as FormValues[]).map(({ payDate }) => payDate);
  run('syncGrantPlanPayDates', { formData: { retsn: 2, payDate: '2024-06-01' }, refData });
  expect(days('grantPlan2')).toEqual(['a', '2024-06-01', 'own']);
  run('setFirstGrantPayDate', { formData: data, refData });
  expect([days('grantPlan'), days('grantPlan2')]).toEqual([
    ['2024-05-01', 'b'],
    ['2024-05-01', '2024-06-01', 'own'],
  ]);
  run('setFirstGrantPayDate', { formData: { ...data, startDate: '' }, refData });
  expect(days('grantPlan')[0]).toBe('2024-05-01');
});
