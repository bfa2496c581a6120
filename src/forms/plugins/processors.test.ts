/*
 * Runs single processors by name against a made-up call and compares what they return with the
 * expected results. The table covers those that answer at once; further tests cover the path of a
 * code item, the walk through a decision tree, and a processor that writes into the form later.
 * The function change builds the call, and its last argument adds what only some processors need,
 * such as the row and the references.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { paramUtil } from '@/admin/params';
import type { FieldSchema } from '@/admin/templates/types';
import type { FormValues } from '@/core/documents';
import { finishPendingWrites } from '@/engine/pendingWrites';
import type { PluginServices, ProcessorCall } from '@/engine/rules/pluginContract';
import { decide } from './decisionTables';
import { linkCalc } from './processors';
import { linkCalc as surroundings } from './surroundings';

const services = { message: { error: vi.fn() } } as unknown as PluginServices;
const change = (changedValue: unknown, params: unknown, formData: FormValues, further = {}) =>
  ({ changedValue, params, formData, ...further }) as unknown as ProcessorCall;

/**
 * Each parameter names a field of the form: the text, the way to join, and the addition.
 */
const TEXT = { info: 'text', res: 'mode', values: 'more' };

// Order and type matter in some rows: 2 before 0 gives 0, but 0 before 2 gives 1, and a type of 1
// as a number does not match "1". The share of 25 in 200 is 12.5, while a whole of 0 gives an
// empty text.
test.each<[processor: string, value: unknown, params: unknown, form: FormValues, result: unknown]>([
  ['twoEmptyValuesProcessor', 1, {}, {}, [undefined, undefined]],
  ['clearByChoiceProcessor', '0', {}, {}, ['', undefined]],
  ['clearByChoiceProcessor', '1', {}, {}, [undefined, []]],
  ['signatureMethodProcessor', '2', { signatureMethod: 'how' }, { how: '2' }, Array(9).fill('--')],
  ['typeResultProcessor', 1, [{ type: '1', result: 'a' }], {}, ''],
  ['returnCountValueProcessor', 1, { returnCount: 2, returnCountValue: ['a', 'b'] }, {}, ['a', 'b']],
  ['interestMethodProcessor', '4', {}, { rateSubsection: '0', rateType: '2' }, ['1', '1', '0', '2']],
  ['interestMethodProcessor', '9', {}, {}, ['0', '0', '0', '0']],
  ['interestMethodProcessor', '3', {}, {}, undefined],
  ['limitTypeChoiceProcessor', 1, { value: 'codes' }, { limitType: 1, codes: ['2', '0'] }, ['0']],
  ['limitTypeChoiceProcessor', 1, { value: 'codes' }, { limitType: '1', codes: ['0', '2'] }, ['1']],
  ['limitTypeChoiceProcessor', 1, { value: 'codes' }, { limitType: '1', codes: ['1', '0'] }, ['0', '1']],
  ['limitTypeChoiceProcessor', 1, { value: 'codes' }, { limitType: '2', codes: ['1'] }, ['2']],
  ['limitTypeChoiceProcessor', 1, { value: 'codes' }, { limitType: '2' }, []],
  ['multiplyProcessor', 0, { multiplier: '2' }, {}, ''],
  ['percentOfProcessor', 25, { multiplier: 'formData.whole' }, { whole: 200 }, 12.5],
  ['percentOfProcessor', 25, { multiplier: 'formData.whole' }, { whole: 0 }, ''],
  ['infoTextProcessor', 1, TEXT, { text: 'a', mode: 1, more: 'b' }, 'ab'],
  ['infoTextProcessor', 1, TEXT, { text: 'a', mode: '3', more: 'b' }, 'ba '],
  ['infoTextProcessor', 1, TEXT, { text: 'a', mode: '2', more: 'b' }, 'a'],
  ['custNatureExpressionProcessor', 2, 'changedValue * 2', { custNature: '1' }, 4],
  ['custNatureExpressionProcessor', 2, 'changedValue * 2', { custNature: '5' }, undefined],
  ['repeatValueProcessor', 'a', { editable: 'formData.isOpen', returnCount: 2 }, { isOpen: true }, ['a', 'a']],
  ['repeatValueProcessor', 'a', { editable: 'formData.isOpen' }, { isOpen: 'yes' }, undefined],
])('%s of %j with %j in %j: %j', (name, value, params, form, result) =>
  expect(linkCalc[name]?.(change(value, params, form), services)).toEqual(result),
);

const item = (id: number, parentId: number, name: string, shortName: string, enName: string) =>
  ({ id, parentId, name, shortName, enName }) as never;

test('a district is told with its city and its province', async () => {
  // Out of order, so the path has to follow the parent ids.
  const items = [
    item(3, 2, '320102', '玄武区', 'Xuanwu'),
    item(1, 0, '32', '江苏省', 'Jiangsu'),
    item(2, 1, '3201', '南京市', 'Nanjing'),
  ];
  // Replaces the reading of the codes, so nothing is requested.
  vi.spyOn(paramUtil, 'get').mockResolvedValue(items);
  const path = (value: unknown, params = {}) =>
    linkCalc.paramPathProcessor?.(change(value, { paramCode: 'home', ...params }, {}), services);
  // The number finds the item whose name is the text "320102".
  expect(await path(320102)).toBe('江苏省/南京市/玄武区');
  expect(await path('3201', { linkMark: ', ', isAlwaysEn: true })).toBe('Jiangsu, Nanjing');
  expect(await path('none')).toBe('');
});

const leaf: FieldSchema = { type: 'string' };
const branch = (description: string | undefined, properties: Record<string, FieldSchema>) =>
  ({ type: 'object', description, properties }) as FieldSchema;
/**
 * The description names the field to compare, and the keys are its ranges or values: [0,100) takes
 * 99.99 but not 100, which belongs to [100,).
 */
const DECISIONS = branch(undefined, {
  '[0,100)': branch('amount', { small: leaf }),
  '[100,)': branch('amount', { A: branch('level', { best: leaf }), '2': branch('level', { second: leaf }) }),
  any: branch(undefined, { rest: leaf }),
});

// The text "100" falls into a range like the number, and level 2 finds the key "2". Level B fits
// nothing under [100,), so the walk goes on to any.
test.each([
  [{ amount: 99.99 }, 'small'],
  [{ amount: 100, level: 'A' }, 'best'],
  [{ amount: '100', level: 2 }, 'second'],
  [{ amount: 100, level: 'B' }, 'rest'],
  [{}, 'small'],
])('%j leads to %s', (formData, answer) => expect(decide(DECISIONS, formData)).toBe(answer));

afterEach(() => void vi.useRealTimers());

test('of quick changes the last one of each row collects what is open there', async () => {
  const data: FormValues = {
    otherList: [{ uniqueId: 'a' }, { uniqueId: 'b' }, { uniqueId: 'c', thisCollectAmount: 1 }],
  };
  // Writes into data, so that later reads see earlier changes.
  const formChangeHandler = vi.fn((values: FormValues) => void Object.assign(data, values));
  const _rootComponent = { props: {}, getFormData: () => data, formChangeHandler };
  const collect = (uniqueId: string, value: string) => {
    const further = { auditFormData: { uniqueId }, refData: { _rootComponent, unCollectedAmount: 5 } };
    // Not awaited, so the second change of a row follows at once on the first.
    void surroundings.collectAmountProcessor?.(change(value, {}, {}, further), services);
  };
  collect('a', '2');
  collect('a', '11');
  collect('b', '11');
  await finishPendingWrites();
  // Rows a and b get the open amount of 5; row c was not changed and keeps its 1.
  expect((data.otherList as FormValues[]).map(({ thisCollectAmount }) => thisCollectAmount)).toEqual([5, 5, 1]);
  // One write for each of the two rows: the change to 2 is dropped.
  expect(formChangeHandler).toHaveBeenCalledTimes(2);
});
