/** Whatever the example templates, the rows of lists and the pages of processes name must exist. */
import { readExamples } from '@backend/examples';
import { beforeAll, expect, test } from 'vitest';
import type { FieldSchema, UiConfig } from '@/admin/templates/types';
import { type CheckedTemplate, type Fault, faultsIn, faultText, type World } from '@/engine/check/faults';
import { loadVocabulary } from '@/engine/vocabulary';
import type { ListRoute } from '@/lists/contract';
import { readPages } from '@/workflow/pages';

const lists = Object.values(import.meta.glob<ListRoute[]>('/src/**/lists.ts', { eager: true, import: 'lists' })).flat();
const sources = import.meta.glob<string>('/src/**/*.tsx', { eager: true, query: '?raw', import: 'default' });

const examples = readExamples(new Date(2026, 0, 31));
const valuesOf = (collection: string, field: string) =>
  new Set(examples.get(collection)?.map(({ content }) => content.formData[field]));
const templates = (examples.get('sys_template') ?? []) as unknown as CheckedTemplate[];
const codes = new Set(templates.map(({ uniqueCode }) => uniqueCode));

/** What screens hand to their templates as `offered={{ … }}`. */
const offered = Object.values(sources).flatMap((source) =>
  [...source.matchAll(/\boffered(?:=\{|: )\{([^}]*)\}/g)].flatMap(([, members = '']) => members.match(/\w+/g) ?? []),
);

let world: World;
beforeAll(async () => {
  const [paramTypes, texts] = [valuesOf('pm_param', 'typeName'), valuesOf('langs', 'Chinese')];
  world = {
    vocabulary: await loadVocabulary(),
    templates,
    isParamType: (name) => paramTypes.has(name),
    hasEnglish: (text) => texts.has(text),
    offered: new Set(offered),
  };
});

test('what the example templates name exists', () => {
  const faults = templates.flatMap((template) =>
    faultsIn(template, world).map((fault) => `${template.uniqueCode}: ${faultText(fault)}`),
  );
  expect(faults).toEqual([]);
});

test('the lists and forms that rows of lists and pages of processes name exist', async () => {
  const { units } = await readPages();
  const rows = [
    ...lists.map(({ path, list, form, title }) => ({ place: path, names: [list, form], english: title[1] })),
    ...[...units].map(([key, unit]) => {
      const { form, list }: { form?: string; list?: string } = 'page' in unit ? {} : unit;
      return { place: key, names: [list, form], english: 'none' };
    }),
  ];
  const faults = rows.flatMap(({ place, names, english }) => [
    ...names.flatMap((name) => (name && !codes.has(name) ? `${place}: there is no template "${name}"` : [])),
    ...(english ? [] : [`${place}: the title has no English`]),
  ]);
  expect(faults).toEqual([]);
});

const field = (widgetName: string, uiConfig: object = {}, more: FieldSchema['uiSchema'] = {}): FieldSchema => ({
  uiSchema: { uiWidget: { widgetName, uiConfig: uiConfig as UiConfig }, ...more },
});

test.each<[Fault['kind'], string, FieldSchema]>([
  ['widget', 'InputWidgt', field('InputWidgt')],
  ['setting', 'maxLenght', field('InputWidget', { maxLenght: 5 })],
  ['setting', 'refreshDataConfig.table', field('SelectSchemaWidget', { refreshDataConfig: { table: 'x' } })],
  ['choice', 'weekly', field('DateWidget', { timeType: 'weekly' })],
  ['paramType', 'Curency', field('SelectParamWidget', { paramCode: 'Curency' })],
  ['template', 'nowhere', field('QueryListWidget', { queryCode: 'nowhere' })],
  ['rule', 'compair', field('InputWidget', {}, { rules: [{ validator: 'compair' }] })],
  ['setting', 'compareWith', field('InputWidget', {}, { rules: [{ validator: 'compare', compareWith: 'amount' }] })],
  ['rule', 'multiply', field('InputWidget', { linkCalc: [{ function: 'multiply' }] })],
  [
    'field',
    'amuont',
    field('InputWidget', { linkCalc: [{ function: 'clearValueProcessor', target: 'amount, amuont' }] }),
  ],
  ['field', 'rootFormData.amuont', field('InputWidget', { showExpression: 'props.rootFormData.amuont > 1' })],
  ['name', 'rootFormDta', field('InputWidget', { isMust: '$:context.rootFormDta.amount' })],
  ['expression', 'amount +* 2', field('InputWidget', { showExpression: 'amount +* 2' })],
  ['english', '没有英文的标签', { description: '没有英文的标签' }],
])('a template is told of its %s "%s"', (kind, name, wrong) => {
  const content = { collectionName: '', schema: { properties: { amount: field('InputNumberWidget'), wrong } } };
  expect(faultsIn({ uniqueCode: 'x', content }, world)).toMatchObject([{ kind, name }]);
});
