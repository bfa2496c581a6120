import { renderToStaticMarkup } from 'react-dom/server';
import { Provider } from 'react-redux';
import { beforeAll, expect, test, vi } from 'vitest';
import type { JsonPlace } from '@/components/editors';
import { store } from '@/core/store';
import { loadVocabulary, type Vocabulary } from '@/engine/vocabulary';
import type { KeyPath, Panel, SchemaNode } from '../contract';
import { bindFunctions } from './bindFunctions';
import { CommonWidgetSettings, onNode } from './CommonWidgetSettings';
import { columnsOf } from './controls/ColumnsBox';
import { asMember, fragmentsOf, keysOf } from './examples';
import { completionsAt } from './jsonCompletion';
import { type Known, KnownAs } from './known';
import { SettingFields } from './SettingFields';
import { ObjectBaseSettings } from './typePanels';

vi.mock('@/core/device', async (original) => ({
  ...(await original<typeof import('@/core/device')>()),
  usePhone: () => false,
}));

let vocabulary: Vocabulary;
beforeAll(async () => {
  vocabulary = await loadVocabulary();
});

const SCHEMA: SchemaNode = {
  type: 'object',
  properties: {
    amount: { type: 'number', description: '金额' },
    rows: { type: 'array', items: { type: 'object', properties: { rate: { type: 'number' } } } },
  },
};

function drawn(SomePanel: Panel, data: SchemaNode, path: KeyPath = ['properties', 'amount']): string {
  const onChange = vi.fn();
  const html = renderToStaticMarkup(
    <Provider store={store}>
      <KnownAs known={{ vocabulary, schema: SCHEMA, path, templates: [], paramTypes: [] }}>
        <SomePanel data={data} onChange={onChange} />
      </KnownAs>
    </Provider>,
  );
  expect(onChange).not.toHaveBeenCalled();
  return html;
}

test('what a widget declares can be set, and looking at it changes nothing', () => {
  for (const [widgetName, { settings }] of vocabulary.widgets) {
    const data = (): SchemaNode => ({ type: 'string', uiSchema: { uiWidget: { widgetName } } });
    const node = data();
    expect(drawn(CommonWidgetSettings, node), widgetName).toContain('组件');
    expect(node).toEqual(data());
    const html = drawn(() => <SettingFields settings={settings} record={{}} change={vi.fn()} />, node);
    for (const { label } of Object.values(settings))
      expect(html, widgetName).toContain(label[0].replace(/"/g, '&quot;'));
  }
});

test('a setting stands in the node under its path, and what is above it is reported', () => {
  const data: SchemaNode = { type: 'string', uiSchema: { title: 'x' } };
  const onChange = vi.fn();
  const { change } = onNode({ data, onChange });
  change('uiSchema.uiWidget.widgetName', 'InputWidget');
  change('ui:groupOrder', ['a']);
  expect(data).toEqual({
    type: 'string',
    uiSchema: { title: 'x', uiWidget: { widgetName: 'InputWidget' } },
    'ui:groupOrder': ['a'],
  });
  expect(onChange).toHaveBeenLastCalledWith(data.uiSchema, 'uiSchema', data);
});

test.each<[KeyPath, boolean, boolean]>([
  [[], true, true],
  [['properties', 'rows', 'items'], false, true],
  [['properties', 'customer'], false, false],
])('an object at %s is a page: %s, and a list: %s', (path, isPage, isList) => {
  const html = drawn(ObjectBaseSettings, { type: 'object', listSchema: {} }, path);
  expect([html.includes('保存前检查'), html.includes('列表Button')]).toEqual([isPage, isList]);
});

test('an edited row moves to the end unless rows run in order; of two equal ones only the chosen one goes', () => {
  const rows = [{ function: 'a' }, { function: 'b' }, { function: 'a' }];
  const change = vi.fn();
  const ask = (_: unknown, keep: (row: { function: string }) => void) => keep({ function: 'c' });
  const [first, second, third] = rows as [object, object, object];
  const actions = (keepsPlace: boolean) => bindFunctions<object>({ rows, change, ask: ask as never, keepsPlace });
  actions(false).handleEdit(first);
  expect(change).toHaveBeenLastCalledWith([second, third, { function: 'c' }]);
  actions(true).handleEdit(first);
  expect(change).toHaveBeenLastCalledWith([{ function: 'c' }, second, third]);
  actions(false).handleDelete(third);
  expect(change.mock.lastCall?.[0][0]).toBe(first);
  expect(change.mock.lastCall?.[0]).toHaveLength(2);
});

test('columns keep what else they say when others are added', () => {
  const before = { amount: { description: '金额' }, gone: {} };
  expect(columnsOf(['rate', ' ', 'amount', 'rate'], before)).toEqual({ rate: {}, amount: { description: '金额' } });
});

test('examples are found in the templates and copied as members', () => {
  const config = { isMust: 'a > 1', precision: 2, items: ['x'], note: 'a, b' };
  const field = (widgetName: string, uiConfig: object) => ({ uiSchema: { uiWidget: { widgetName, uiConfig } } });
  const text = JSON.stringify([field('InputWidget', config), field('InputWidget', { nested: {} })]);
  expect(fragmentsOf('MUST', text)).toEqual(['"isMust":"a > 1"']);
  expect(fragmentsOf('not', text)).toEqual([]);
  expect(fragmentsOf('.', text)).toEqual([]);
  expect(keysOf('InputWidget', text)).toEqual(['isMust', 'items', 'note', 'precision']);
  expect(asMember('"precision":2')).toBe('  "precision": 2');
  expect(asMember('"precision":')).toBeUndefined();
});

const CONFIG = ['properties', 'amount', 'uiSchema', 'uiWidget', 'uiConfig'];

test.each<[expected: unknown, path: string[], isKey: boolean, around?: JsonPlace['around']]>([
  ['beforeSave', [], true],
  ['enName', ['properties', 'amount'], true],
  ['precision', CONFIG, true, [{}, { widgetName: 'InputNumberWidget' }]],
  ['showLinkExpression', [...CONFIG, 'linkConfig'], true],
  ['center', [...CONFIG, 'align'], false],
  ['amount', [...CONFIG, 'linkProperties'], false],
  ['multiplyProcessor', [...CONFIG, 'linkCalc', 'function'], false],
  ['multiplier', [...CONFIG, 'linkCalc', 'params'], true, [{}, { function: 'multiplyProcessor' }]],
  ['btnName', ['listSchema', 'buttons'], true],
  ['onClick', ['properties', 'rows', 'items', 'listSchema', 'buttons'], true],
  ['getDate', ['refData', 'today', 'function'], false],
])('the JSON text is completed by %s', (expected, path, isKey, around = [{}]) => {
  const known: Known = { vocabulary, schema: SCHEMA, path: [] };
  expect(completionsAt({ path, isKey, around }, known).map(({ value }) => value)).toContain(expected);
});
