/*
 * Checks what readers see of the form widgets, and the helpers that turn dates, numbers, options,
 * trees and picked documents into values. The widgets are drawn to static markup, from which the
 * tests take the text without tags or look for the inputs. These tests share the real store and
 * widget registry, which must be filled before the first of them runs. The helpers are called
 * directly with small records, and their results compared as a whole.
 */
import { renderToStaticMarkup } from 'react-dom/server';
import { Provider } from 'react-redux';
import { beforeAll, describe, expect, test, vi } from 'vitest';
import type { ParamItem } from '@/admin/params/types';
import type { FieldSchema, UiConfig } from '@/admin/templates/types';
import { dispatch, store } from '@/core/store';
import type { WidgetProps } from '@/engine/contract';
import { doMapValues } from '@/engine/mapping';
import { allWidgets, findDefinition, findWidget } from '@/engine/registry';
import { isRequiredByRule } from '@/files/checklists/rules';
import { fileInfoOf, withFileName } from '../schema/texts';
import { withTyped } from './data';
import { localToUTC, utcToLocal } from './dates';
import { typedNumber } from './numbers';
import { withExclusion, wrapOption } from './params';
import { computed } from './parts/settings';
import { initTree } from './parts/trees';

/**
 * The name serves as the id, too, so another item can point to this one by parentId. Values in
 * more win over the defaults, and the cast allows leaving out the other properties.
 */
const item = (name: string, title: string, more: Partial<ParamItem> = {}): ParamItem =>
  ({
    id: name,
    name,
    title,
    shortName: title,
    enName: `${name} in English`,
    state: '有效',
    parentId: '0',
    ...more,
  }) as ParamItem;

/**
 * One valid item, one that is no longer valid, and one below the first. Stored codes of all three
 * must still find their titles, and '3' can be shown with its parent as '甲-丙'.
 */
const type = [item('1', '甲'), item('2', '乙', { state: '无效' }), item('3', '丙', { parentId: '1' })];

// Both steps must be over before a test draws anything: drawing is synchronous and can't wait for
// a widget or a list to load.
beforeAll(async () => {
  await allWidgets();
  // The key Type is the code that the tests give as paramCode.
  await dispatch({ type: 'params/keep', payload: { Type: type } });
});

/** A field on a read-only page. */
function drawn(name: string, value: unknown, config: UiConfig = {}, further: Partial<WidgetProps> = {}): string {
  const Widget = findWidget(name) as unknown as React.ComponentType<WidgetProps>;
  // The type is only a default that a test's own schema may replace. uiSchema comes last, so the
  // widget name and config given to drawn always hold.
  const schema: FieldSchema = {
    type: 'string',
    ...further.schema,
    uiSchema: { uiWidget: { widgetName: name, uiConfig: config } },
  };
  const props = {
    id: 'f',
    label: 'f',
    value,
    formData: {},
    rootFormData: {},
    refData: {},
    readonlyPage: true,
    isCell: true,
  };
  // Static markup runs no effects, so just the first drawing counts. The schema stands after
  // further, which may carry a schema of its own and would otherwise replace the one put together
  // above.
  return renderToStaticMarkup(
    <Provider store={store}>
      <Widget {...props} onChange={vi.fn()} rootOnChange={vi.fn()} {...further} schema={schema} />
    </Provider>,
  );
}

/** What a reader sees of it, without its label. */
const textOf = (...field: Parameters<typeof drawn>): string =>
  drawn(...field)
    .replace(/<label.*?<\/label>/, '')
    .replace(/<[^>]+>/g, '');

describe('a field that can only be read shows', () => {
  const param = { paramCode: 'Type' };
  // Each row gives the widget, the value, its config and the expected text. The edge cases matter
  // most: 0 must not vanish as empty, '1234567.8' with precision 2 becomes '1,234,567.80', a code
  // without an item such as '9' shows itself, and 'soon', which is no date, stays as it is.
  test.each<[string, unknown, UiConfig, string]>([
    ['InputWidget', 0, {}, '0'],
    ['InputWidget', {}, {}, '{}'],
    ['InputNumberWidget', 2024, {}, '2024'],
    ['InputNumberWidget', '1234567.8', { precision: 2 }, '1,234,567.80'],
    ['PasswordWidget', 'secret', {}, '* * * * * * '],
    ['DateWidget', '2024-03-01T00:00:00', { timeType: 'month' }, '2024-03'],
    ['DateWidget', 2024, { timeType: 'year' }, '2024'],
    ['DateWidget', '05/01/2026', { datePickerProps: { format: 'DD/MM/YYYY' } }, '05/01/2026'],
    ['DateWidget', 'soon', {}, 'soon'],
    ['DateRangeWidget', ['2024-01-01', '2024-03-31'], {}, '2024-01-01 ~ 2024-03-31'],
    ['DateRangeWidget', '2024-01-01', {}, '2024-01-01'],
    ['TimeWidget', '2024-03-01T09:05:00', {}, '09:05:00'],
    ['TimeRangeWidget', { startTime: '09:00', endTime: '18:00' }, {}, '09:00 至 18:00'],
    ['SelectParamWidget', '2', param, '乙'],
    ['SelectParamWidget', '9', param, '9'],
    ['SelectParamWidget', '1', { ...param, optionFormat: '${code}-<%= name %>' }, '1-甲'],
    ['SelectParamWidget', '1', { paramCode: '$rootFormData.kind' }, '甲'],
    ['CheckboxesParamWidget', '1,3', param, '甲、丙'],
    ['CheckboxesParamWidget', ['1', '9'], param, '甲、9'],
    ['InputPopupWidget', '3', { ...param, showAllName: true, linkMark: '-' }, '甲-丙'],
    ['DisplayWidget', 0, {}, '0'],
    ['DisplayWidget', '1', param, '甲'],
    ['ArrayDisplayWidget', ['a', 'b'], { separator: ';' }, 'a;b'],
    ['AuditDisplayWidget', undefined, { target: 'createdTime' }, '2024-03-01'],
    ['LinkWidget', 'javascript:alert(1)', {}, 'javascript:alert(1)'],
  ])('%s %j with %j', (name, value, config, text) => {
    // Every row gets the same surroundings, though few need them: kind lets '$rootFormData.kind'
    // lead to the list Type, and createdTime feeds the audit row.
    const auditFormData = { createdTime: '2024-03-01' };
    expect(textOf(name, value, config, { rootFormData: { kind: 'Type' }, auditFormData })).toBe(text);
  });

  // Stands apart from the table because its labels come from the schema, which the rows can't
  // carry. 'B' is second in enum and so takes the second of enumNames.
  test('the label of a listed value', () => {
    const schema: FieldSchema = { enum: ['A', 'B'], enumNames: ['甲', '乙'] };
    expect(textOf('SelectWidget', 'B', {}, { schema })).toBe('乙');
  });
});

test('a date that a field starts with is kept as a chosen one would be', () => {
  // Asks the definition for its starting value without drawing the widget. The cast allows passing
  // the schema alone.
  const start = (name: string, defaultValue: string) => {
    const schema = { uiSchema: { uiWidget: { widgetName: name, uiConfig: { defaultValue } } } };
    return findDefinition(name)?.defaultOf?.({ schema } as never);
  };
  // The result has the form in which the widget keeps a time: the day is dropped and the seconds
  // are added.
  expect(start('TimeWidget', "$:dayjs('2024-03-01 09:05')")).toBe('09:05:00');
  expect(start('AltDateWidget', "$:dayjs('2024-03-01')")).toBe('2024-03-01');
  expect(start('DateRangeWidget', "$:[dayjs('2024-03-01'), dayjs('2024-04-30')]")).toEqual([
    '2024-03-01',
    '2024-04-30',
  ]);
});

test.each(['RadioWidget', 'CheckboxWidget'])('%s keeps its control there, which changes nothing', (name) => {
  const inputs = drawn(name, 'B', {}, { schema: { enum: ['A', 'B'] } }).match(/<input[^>]*>/g) ?? [];
  // Without this the next check would pass on markup that holds no input at all.
  expect(inputs.length).toBeGreaterThan(0);
  expect(inputs.filter((input) => !input.includes('disabled'))).toEqual([]);
});

test('only settings hold functions, not what was typed into the form', () => {
  // The formatter is written in the settings and becomes a function. The name is read from the
  // form, and its value looks like a function, too, but must come out as plain text: a result
  // isn't evaluated a second time.
  const settings = computed({ formatter: '$func:arg0 + 1', name: '$$:formData.name' }, {
    formData: { name: '$func:1' },
  } as never);
  expect(settings).toEqual({ formatter: expect.any(Function), name: '$func:1' });
});

test('an option is marked, and a mark may take the place of its name', () => {
  // Only the text 'true' hides the name: b shows the mark alone, while c, with the boolean, keeps
  // its name. The code d has no entry and so gets no mark.
  const iconConfig = { a: { position: 'right' }, b: { isHideName: 'true' }, c: { isHideName: true } };
  const shown = (code: string) => renderToStaticMarkup(wrapOption('名', code, { iconConfig, optionFormat: 'x' }));
  expect(['a', 'b', 'c', 'd'].map(shown).map((markup) => markup.replace(/<[^>]+>/g, ''))).toEqual([
    '名*',
    '*',
    '*名',
    '名',
  ]);
});

// The order of checking decides. When D comes last, it clears the others, so A, B, D leaves D;
// when C follows D, it is D that goes. The companion N is the one value that may stand beside D.
test.each([
  [['A', 'B'], undefined, ['A', 'B']],
  [['A', 'B', 'D'], undefined, ['D']],
  [['D', 'C'], undefined, ['C']],
  [['D', 'N'], 'N', ['D', 'N']],
  [['A', 'N'], 'N', ['A', 'N']],
])('of %j, where D excludes the others but %s, stays %j', (checked, companion, left) =>
  expect(withExclusion(checked, 'D', companion)).toEqual(left),
);

describe('a picked document brings', () => {
  // The keys id and empty exist both at the top and in the form data, so the cases show which of
  // them is taken.
  const document = {
    id: 'own',
    content: { formData: { id: 'field', name: ' 张三 ', zero: 0, empty: '', none: null } },
    empty: 'top',
  };
  // Named values prefer the top of the document: a is 'own' and not 'field', d is 'top' and not
  // ''. They are trimmed, and 0 survives. Without names the form data comes over untrimmed. In
  // keyMapping a source is used up by its first name, so a gets '张三' and b nothing, while null is
  // passed on.
  test.each([
    [
      'only the named values',
      { mapValues: { a: 'id', b: 'name', c: 'zero', d: 'empty', e: 'missing' } },
      { a: 'own', b: '张三', c: 0, d: 'top', e: undefined },
    ],
    ['all values but the excluded ones', { excludeKeys: ['id', 'none', 'empty'] }, { name: ' 张三 ', zero: 0 }],
    [
      'values under other names, each once',
      { excludeKeys: ['id', 'zero', 'empty'], keyMapping: { a: 'name', b: 'name', c: 'none' } },
      { a: '张三', none: null },
    ],
  ])('%s', (_, mapping, values) => expect(doMapValues({ item: document, ...mapping })).toEqual(values));
});

test('instants are kept in universal time and shown in local time', () => {
  // Months count from 0, so this is 1 February. Building the date from local parts, and comparing
  // it with its own toISOString, lets the test hold in any time zone.
  const local = new Date(2024, 1, 1, 9, 5, 3, 7);
  expect([localToUTC(local), utcToLocal(local.toISOString())]).toEqual([
    local.toISOString(),
    '2024-02-01T09:05:03.007',
  ]);
  // Empty input comes back as it was, not as an invalid date.
  expect([localToUTC(undefined), utcToLocal('')]).toEqual([undefined, '']);
});

// Full-width digits, signs and points count like plain ones, and commas between thousands are
// dropped. '1.234,50' is refused rather than read as some other number, and a lone '-' isn't a
// number yet.
test.each([
  ['1.50', 1.5],
  ['.5', 0.5],
  ['1.', 1],
  ['1,234.5', 1234.5],
  ['1，234。5', 1234.5],
  ['－１２．５', -12.5],
  ['1.234,50', undefined],
  ['-', undefined],
  ['', undefined],
  ['abc', undefined],
])('%j typed into a number is %s', (text, number) => expect(typedNumber(text)).toBe(number));

test('what is typed can be chosen, unless a record has that text', () => {
  const records = [{ uniqueId: '1', name: 'abd' }];
  const typed = (name: string) => ({ uniqueId: name, name });
  // The typed text goes in front of the records and serves as both id and name.
  expect(withTyped(records, 'abc', {})).toEqual([typed('abc'), ...records]);
  expect(withTyped(records, 'abd', {})).toEqual([typed('abd')]);
  // toBe asks for the very same array, so with this setting nothing is added and nothing copied.
  expect(withTyped(records, 'abc', { withOutSync: true })).toBe(records);
});

test('a tree takes numbers for their texts and ends where records lead back to themselves', () => {
  // Writes a tree as nested lists, each id followed by the list of its children: a node 1 with the
  // child 2 gives [1, [2, []]].
  const ids = (nodes: readonly { id?: unknown; children: never[] }[]): unknown[] =>
    nodes.flatMap(({ id, children }) => [id, ids(children)]);
  const records = [
    { id: 1, parentId: null },
    { id: 2, parentId: '1' },
    { id: 3, parentId: 9 },
    { id: 1, parentId: 2 },
    { name: 'no id' },
  ];
  // The text '1' finds the number 1, so 2 hangs below it. The second record with id 1 appears
  // below 2 but gets no children, which ends the circle. Record 3 names a parent that doesn't
  // exist and is left out; the record without an id stands at the top.
  expect(ids(initTree(records) as never)).toEqual([1, [2, [1, []]], undefined, []]);
});

test('a file inside a document knows its name', () => {
  // The name goes between type and base64, percent-encoded, so that spaces and Chinese characters
  // fit into the address. The size follows from the base64 length: four characters make 3 bytes,
  // and one '=' at the end takes one off.
  const url = withFileName('data:text/plain;base64,YWJj', '说明 1.txt');
  expect([url, fileInfoOf(url), fileInfoOf('data:text/plain;base64,YWI=')]).toEqual([
    'data:text/plain;name=%E8%AF%B4%E6%98%8E%201.txt;base64,YWJj',
    { name: '说明 1.txt', type: 'text/plain', size: 3 },
    { name: 'unknown', type: 'text/plain', size: 2 },
  ]);
});

// Commas separate alternatives, and '&' joins conditions that must all hold for 'p' and 'a'. The
// bare word counts for every kind, and what follows '|' doesn't matter here. 'p&a&b&必填' fails
// because of b, although p and a fit.
test.each([
  ['必填', true],
  ['', false],
  ['p&必填|{"isHide":true}', true],
  ['q&必填,p&a&必填', true],
  ['p&b&必填', false],
  ['p&a&b&必填', false],
])('a kind of document with the rule %j is required: %s', (rule, isRequired) =>
  expect(isRequiredByRule(rule, 'p', 'a')).toBe(isRequired),
);
