/*
 * Runs the date rules over tables of cases, with stubs in place of the server and the messages.
 * There is a table for validators that answer at once, one for those that ask the server, and one
 * for the processors that tell the user something. Each case builds its own services, so no count
 * of messages carries over to the next. The business date is fixed at 2024-06-10, which keeps
 * rules that compare with it independent of the clock.
 */
import { expect, test, vi } from 'vitest';
import type { FormValues } from '@/core/documents';
import type { PluginServices, ProcessorCall, ValidatorCall } from '@/engine/rules/pluginContract';
import { validators as comparisons } from './comparisons';
import { validators as dates, linkCalc } from './dates';

/**
 * One table covers the rules of both modules; compareDate and financingContractDateValidator come
 * from the comparisons. On an equal name the rule from dates would win.
 */
const validators = { ...comparisons, ...dates };

/** Whatever is asked for, the server holds these values. */
function services(held?: FormValues) {
  // Spies, so that the last table can count what was told.
  const message = { error: vi.fn(), warning: vi.fn() };
  // The two calls answer in different shapes, as the rules expect: the first wraps the record in
  // content.formData, the second gives it bare. Without a held record both resolve to an empty
  // list.
  const strict = {
    getDocuments: async () => (held ? [{ content: { formData: held } }] : []),
    getDocumentsBySqlCodeAndNotPage: async () => (held ? [held] : []),
  };
  return { message, all: { strict, message, businessDate: () => '2024-06-10' } as unknown as PluginServices };
}

/**
 * The row of 2024-05-10 is paid and must be passed over. Of the two unpaid ones, marked once as
 * text and once as number, the earlier stands last, so 2024-06-10 is the next payment day only if
 * the rule sorts.
 */
const PLAN = {
  pricipalList: [
    { payStatus: '1', planCollectDate: '2024-05-10' },
    { payStatus: '0', planCollectDate: '2024-07-10' },
    { payStatus: 0, planCollectDate: '2024-06-10' },
  ],
  collectedDate: '2024-05-10',
};
/**
 * The earlier grant stands second. Three months after 2024-03-31 is 2024-06-30, as June has no
 * 31st, so that day passes and 2024-07-01 is refused.
 */
const GRANTS = { grantPlan: [{ payDate: '2024-05-01' }, { payDate: '2024-03-31' }], rentalFrequency: '3' };
const ADJUSTED = { refData: { adjDate: '2024-06-10' } };
const TERM = { startField: 'from', endField: 'to' };
/**
 * One day short of a year, hence 11 whole months: a period of 11 divides them, while 12 and 0 do
 * not.
 */
const YEAR = { from: '2024-01-31', to: '2025-01-30' };

// A case without an answer expects the value to pass. The further object is laid over the call
// itself, for data that comes from outside the form.
test.each<[rule: string, value: unknown, settings: object, form: FormValues, further: object, answer?: string]>([
  ['loanLeaseDate', '2024-06-09 23:00', {}, {}, { refData: { DirectContract: { startDate: '2024-06-10' } } }, 'no'],
  ['loanLeaseDate', '2024-06-09', {}, {}, {}],
  [
    'prePaymentDateCompare',
    '2024-06-11',
    {},
    {},
    { auditFormData: { content: { formData: { nextPayDate: '2024-06-10' } } } },
    'no',
  ],
  ['contractAdjRentValidate', '2024-06-10', {}, {}, ADJUSTED, '调整后首期结息日应该大于调整日期'],
  ['contractAdjRentValidate', '', {}, {}, ADJUSTED],
  [
    'contractAdjAdvPayDate',
    '2024-06-09',
    {},
    { adjFirstResolutionDay: '2024-06-20' },
    ADJUSTED,
    '首期提前支付日应大于调整日',
  ],
  [
    'contractAdjAdvPayDate',
    '2024-06-21',
    {},
    { adjFirstResolutionDay: '2024-06-20' },
    ADJUSTED,
    '首期提前支付日应小于调整后首期结息日',
  ],
  ['earlyEndDateCompare', '2024-06-15', {}, PLAN, {}, '提前结清日期应早于下期支付日！2024-06-10'],
  ['earlyEndDateCompare', '2024-05-09', {}, PLAN, {}, '提前结清日期应晚于最后一期还款日！2024-05-10'],
  ['earlyEndDateCompare', '2024-06-10', {}, PLAN, {}],
  ['validateFirstDate', '2024-03-30', {}, GRANTS, {}, '首期提前支付日应晚于放款日！'],
  ['validateFirstDate', '2024-06-30', {}, GRANTS, {}],
  ['validateFirstDate', '2024-07-01', {}, GRANTS, {}, '首期提前支付日应早于等于系统计算首期放款日[2024-06-30]！'],
  ['financingJudgeDivisible', 12, { compareTo: 'every' }, { every: '3' }, {}],
  ['financingJudgeDivisible', 12, { compareTo: 'every' }, {}, {}, 'no'],
  ['financingJudgeDivisible', 11, TERM, YEAR, {}],
  ['financingJudgeDivisible', 12, TERM, YEAR, {}, 'no'],
  ['financingJudgeDivisible', 0, TERM, YEAR, {}, 'no'],
  ['validateSpecial', 12, { field: 'gracePeriod' }, { leasePeriod: '12' }, {}, '[宽限期期次]应小于总期数[12]'],
  [
    'validateSpecial',
    4,
    { field: 'gracePeriod' },
    { leasePeriod: 12, rentalFrequency: '3' },
    {},
    '宽限期不是租金收取频次的整倍数',
  ],
  ['validateSpecial', 3, { field: 'gracePeriod' }, { leasePeriod: 12, rentalFrequency: '3' }, {}],
  [
    'isNotEmpty',
    '2024-06-10',
    { field: 'withdrawalDate' },
    {},
    { refData: { _rootQueryListComponent: { queryFormData: {} } } },
    'no',
  ],
  ['isNotEmpty', '2024-06-10', { field: 'capitalPositionForecastDate' }, {}, {}],
  ['isNotEmpty', '2024-06-10', { field: 'other' }, {}, {}, 'no'],
  ['compareDate', '2024-06-10 09:00', { type: 'Newdata', operator: '<=' }, {}, {}],
  ['compareDate', '2024-06-11', { type: 'Newdata', operator: '<=', messagValue: 'late' }, {}, {}, 'late'],
  ['compareDate', '2024-06-10 09:00', { operator: '<=', date: '2024-06-10' }, {}, {}, 'no'],
  [
    'financingContractDateValidator',
    '2024-06-10 09:00',
    { operator: '==', compareTo: 'from' },
    { from: '2024-06-10' },
    {},
  ],
])('%s of %j with %j in %j, %j: %s', (name, value, settings, rootFormData, further, answer) => {
  // The settings come after the default message and can replace it or add to the rule.
  const call = { value, rule: { field: 'f', message: 'no', ...settings }, rootFormData, ...further } as ValidatorCall;
  // A passing validator may answer false, undefined or an empty text; all of them are levelled to
  // undefined before the comparison.
  expect(validators[name]?.(call, services().all) || undefined).toBe(answer);
});

// The same day as the held one is refused and a later day passes. A record that has an id is
// already stored, so its rate date is not checked again.
test.each<[rule: string, held: FormValues | undefined, further: object, isRefused: boolean]>([
  ['contractAjustDate', { onHireStartDate: '2024-06-10' }, {}, true],
  ['contractAjustDate', { onHireStartDate: '2024-06-09' }, {}, false],
  ['contractAjustDate', undefined, {}, false],
  ['shiborRateAdd', { startDate: '2024-06-10' }, {}, true],
  ['shiborRateAdd', { startDate: '2024-06-10' }, { refData: { id: 'stored' } }, false],
  ['shiborRateAdd', undefined, {}, false],
])('%s on 2024-06-10, beside %j, %j: refused %s', async (name, held, further, isRefused) => {
  // One form serves both rules: contractAjustDate needs loanNums and shiborRateAdd needs rateType.
  // Without them the rules would leave before they ask the server.
  const rootFormData = { loanNums: ['l'], rateType: '1' };
  const call = { value: '2024-06-10', rule: { field: 'f' }, rootFormData, ...further } as ValidatorCall;
  // Only the fact of a refusal is compared, not its text.
  expect(Boolean(await dates[name]?.(call, services(held).all))).toBe(isRefused);
});

// The last column is the number of messages. An empty end date must stay silent, and so must a
// first interest day equal to the start.
test.each([
  ['checkStartBeforeEnd', { startDate: '2024-06-11', to: '2024-06-10' }, undefined, 1],
  ['checkStartBeforeEnd', { startDate: '2024-06-11', to: '' }, undefined, 0],
  ['checkFirstInterestDate', { startDate: '2024-06-09' }, '', 1],
  ['checkFirstInterestDate', { startDate: '2024-06-10' }, undefined, 0],
])('%s in %j answers %j', (name, formData, answer, told) => {
  const { all, message } = services();
  // The end is kept in a field called "to", which shows that checkStartBeforeEnd finds its fields
  // through params.
  const params = { startDate: 'startDate', endDate: 'to' };
  const call = { changedValue: '2024-06-10', params, formData } as unknown as ProcessorCall;
  expect(linkCalc[name]?.(call, all)).toBe(answer);
  // Errors and warnings are added up, since one rule warns and the other reports an error.
  expect(message.error.mock.calls.length + message.warning.mock.calls.length).toBe(told);
});
