/*
 * Tables of cases pin down what the choice and identity validators answer, when the role reminder
 * appears, and which rate code follows from a rate type and its reference. Each validator is
 * looked up by name in one merged map and called directly with a call object built from the row,
 * so no form or rule engine is involved. An accepted value is expected as undefined and a refused
 * one as its exact message. The reminder is tested apart from the rest, because its effect is a
 * call on the message service and not an answer.
 */
import { expect, test, vi } from 'vitest';
import { validators as identity } from '@/business/customers/plugins/identity';
import type { FormValues } from '@/core/documents';
import type { PluginServices, ProcessorCall, ValidatorCall } from '@/engine/rules/pluginContract';
import { validators as choices, linkCalc } from './choices';

/**
 * The tables reach rules of both plugins by name alone. Where both defined the same name, the one
 * from identity would win, because it is spread last.
 */
const validators = { ...choices, ...identity };

/**
 * Eighteen characters long, so slice(1) yields seventeen and meets the length message, while the
 * lower-case form keeps the length and meets the other one.
 */
const OWN = '91320106MA3Q9L6T8B';
const CUSTOMER = { refData: { custBasicInfo: { custName: '启明精密' } } };

// Settings join the rule, form becomes rootFormData, and further is spread over the call itself,
// which is how refData and businessBack get in. A row without an answer expects the value to be
// accepted.
test.each<[rule: string, value: unknown, settings: object, form: FormValues, further: object, answer?: string]>([
  ['checkBirthday', '1990-01-15', { idType: 'true' }, { idNum: '110105199001151234' }, {}],
  ['checkBirthday', '1990-01-16', { idType: 'true' }, { idNum: '110105199001151234' }, {}, '校验失败'],
  ['checkBirthday', '1990-01-16', { idType: 'false' }, { idNum: '110105199001151234' }, {}],
  ['checkBirthday', '1990-01-15', { idType: true }, { idNum: '110105900115123' }, {}],
  ['checkBirthday', '1990-01-15', { idType: true }, {}, {}],
  ['shareInstituCreditCodeCompare', OWN.slice(1), {}, {}, {}, '机构信用代码输入长度应为18位！'],
  ['shareInstituCreditCodeCompare', OWN.toLowerCase(), {}, {}, {}, '请输入合规的机构信用代码！'],
  ['shareInstituCreditCodeCompare', OWN, {}, {}, {}],
  ['shareInstituCreditCodeCompare', 'x', {}, { businessBack: '05' }, {}],
  ['changeIdentNum', undefined, {}, { custNature: '1' }, {}, '请输入正确的纳税人识别号！'],
  ['changeIdentNum', undefined, {}, { custNature: '51' }, {}],
  ['idValidationgd', 'N/A', {}, {}, {}],
  ['idValidationgd', 'n/a', {}, {}, {}, '请输入正确的股东机构信用代码，例如：91320106MA3Q9L6T8B或N/A'],
  ['paymentValidate', ' 启明精密 ', { field: 'payingAgentName' }, {}, CUSTOMER, '代付人名称与客户名称相同,请重新输入!'],
  ['paymentValidate', '启明精密', {}, {}, CUSTOMER],
  ['paymentValidate', '', { field: 'payingAgentName' }, {}, {}],
  ['checkIsMultipleInUserDefineQuery', 'a,', { errorMessage: 'one' }, {}, {}],
  ['checkIsMultipleInUserDefineQuery', 'a,b', { errorMessage: 'one' }, {}, {}, 'one'],
  ['checkIsMultipleInUserDefineQuery', ['a', 'b'], { errorMessage: 'one' }, { operator: 'in' }, {}],
  ['validatePaymentType', ['00'], {}, {}, {}],
  ['validatePaymentType', ['03', '00'], {}, {}, {}, '本金不能与其他款项类型同时选择！'],
  ['validatePaymentType', ['03', '06'], {}, {}, {}, '保证金不能与其他款项类型同时选择！'],
  ['validatePaymentType', ['01', '02', '07'], {}, {}, {}],
  ['amendLoanCheck', ['1'], {}, {}, {}],
  ['amendLoanCheck', ['3', '1'], {}, {}, {}, "'部分提前还款'不能跟其他的贷后修正方式一起选择"],
  ['amendLoanCheck', ['2', '3'], {}, {}, {}, "'其他'不能跟其他的贷后修正方式一起选择"],
  ['guaranteeWayValidator', ['4', 'repo'], {}, {}, {}, '信用与质押、回购、保证、其他方式互斥'],
  ['guaranteeWayValidator', ['pledge', 'repo'], {}, {}, {}],
])('%s of %j with %j in %j, %j: %s', (name, value, settings, rootFormData, further, answer) => {
  // The settings come after the default field 'f', so a row can name another field. The
  // paymentValidate rows depend on this: the customer's own name is refused under
  // 'payingAgentName' and accepted under 'f'.
  const call = { value, rule: { field: 'f', ...settings }, rootFormData, ...further } as ValidatorCall;
  // Validators may accept with false or undefined, and the || folds both into undefined so that
  // one comparison serves every row.
  expect(validators[name]?.(call, {} as PluginServices) || undefined).toBe(answer);
});

// The chosen value is '01' in each row and only the rest of the form differs: a role already held
// or a chosen customer silences the reminder.
test.each([
  [{}, 1],
  [{ custRole: ['01'] }, 0],
  [{ chooseBusinessCust: 'c' }, 0],
])('beside %j, choosing the role is pointed out %d times and never refused', (rootFormData, times) => {
  const info = vi.fn();
  const call = { value: ['01'], rule: { field: 'f', msg: 'look' }, rootFormData } as unknown as ValidatorCall;
  expect(choices.choiceCustRole?.(call, { message: { info } } as unknown as PluginServices)).toBeUndefined();
  expect(info).toHaveBeenCalledTimes(times);
});

test.each([
  ['0', '1', '4'],
  ['1', '0', '4'],
  ['1', '1', '1'],
  ['2', '1', undefined],
])('the code of rate type %s with reference %s is %s', (rateType, referenceRate, code) => {
  // This processor reads formData, whereas the validators above read rootFormData.
  const call = { formData: { rateType, referenceRate } } as unknown as ProcessorCall;
  expect(linkCalc.rateCodeByReference?.(call, {} as PluginServices)).toBe(code);
});
