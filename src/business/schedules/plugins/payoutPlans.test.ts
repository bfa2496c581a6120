/*
 * Runs the rules for payout plans directly, without a form or a server. The first two tables
 * compare answers: the days and amounts derived from a plan, and the unpaid rent that is picked as
 * the next one. The last test is about writing, so it keeps a small document in memory that the
 * rules change through refData. Its steps build on each other and their order matters.
 */
import { expect, test } from 'vitest';
import type { FormValues } from '@/core/documents';
import type { PluginServices, ProcessorCall } from '@/engine/rules/pluginContract';
import { linkCalc as rules } from './payoutPlans';

/**
 * The services are an empty object, so only rules that don't call them can run here.
 */
const run = (name: string, call: object) =>
  rules[name]?.({ params: {}, formData: {}, ...call } as ProcessorCall, {} as PluginServices);

/**
 * The earlier payout stands second and its amount is a string, so the cases also show that days
 * are not taken by position and that text amounts are summed.
 */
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

// Each case lists start, day paid out, end, assets, sum granted, rate and rent. In the second one
// two months lead from 20 February to April, where day 31 becomes 30. Assets of 5 lie below the
// 1000000 granted and are raised to it.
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

/**
 * The first row is paid and must be passed over. The second is an adjustment, found only when its
 * kind and day are asked for.
 */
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
  // Without a matching rent both rules must answer undefined. Otherwise one row comes back, with
  // the id of the first repayment.
  const filled = day && [expect.objectContaining({ id: 'r', realPayDate: day, realPayMoney })];
  expect(run('dateRangeProcessor', { formData })).toEqual(filled);
});

test('the rows of the two plans keep to one day', () => {
  const data: FormValues = {
    startDate: '2024-05-01',
    grantPlan: [{ payDate: 'a' }, { payDate: 'b' }],
    grantPlan2: [{ retsn: 1, payDate: 'c' }, { retsn: 2 }, { retsn: 3, payDate: 'own' }],
  };
  // Writes straight into data, and the checks read it without waiting, so the rules have to make
  // their change at once.
  const formChangeHandler = (values: FormValues) => void Object.assign(data, values);
  const refData = { _rootComponent: { props: {}, getFormData: () => data, formChangeHandler } };
  const days = (name: string) => (data[name] as FormValues[]).map(({ payDate }) => payDate);
  run('syncGrantPlanPayDates', { formData: { retsn: 2, payDate: '2024-06-01' }, refData });
  // Row 1 follows the first plan, row 2 is the edited one, and row 3 has no partner in the first
  // plan and keeps its day.
  expect(days('grantPlan2')).toEqual(['a', '2024-06-01', 'own']);
  run('setFirstGrantPayDate', { formData: data, refData });
  expect([days('grantPlan'), days('grantPlan2')]).toEqual([
    ['2024-05-01', 'b'],
    ['2024-05-01', '2024-06-01', 'own'],
  ]);
  // An empty start date must leave the day set before in place.
  run('setFirstGrantPayDate', { formData: { ...data, startDate: '' }, refData });
  expect(days('grantPlan')[0]).toBe('2024-05-01');
});
