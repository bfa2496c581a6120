/** Whatever the example templates, the rows of lists and the pages of processes name must exist. */
import { readExamples } from '@backend/examples';
import { definitions } from '@backend/workflow/definitions';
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

type Naming = [by: string, name: string | undefined];
const unknownAmong = (namings: Naming[], known: { has(name: string): boolean }) =>
  namings.filter(([, name]) => name && !known.has(name));

test('rows of lists and pages of processes name templates that exist, and processes their pages', async () => {
  const { units } = await readPages();
  const screens = [
    ...lists.map(({ path, list, form }) => ({ by: path, list, form })),
    ...[...units].map(([by, unit]) => ({ by, list: undefined, form: undefined, ...unit })),
  ];
  const steps = [...definitions.values()].flatMap(({ key, stations }) =>
    stations.flatMap((station) =>
      [...station.units, ...(station.associated ?? [])].map((unit) => ({ by: key, ...unit })),
    ),
  );
  const templatesNamed = screens.flatMap(({ by, list, form }): Naming[] => [
    [by, list],
    [by, form],
  ]);
  const pagesNamed = steps.flatMap(({ by, page, queryPage }): Naming[] => [
    [by, page],
    [by, queryPage],
  ]);
  expect(unknownAmong(templatesNamed, codes)).toEqual([]);
  expect(unknownAmong(pagesNamed, units)).toEqual([]);
  expect(lists.filter(({ title: [, english] }) => !english)).toEqual([]);
});

test('processes, their stations, steps and operations have an English name', () => {
  const named = [...definitions.values()].flatMap(({ key, name, stations }): Naming[] => [
    [key, name],
    ...stations.flatMap((station) =>
      [station, ...station.units, ...(station.associated ?? []), ...station.operations].map(
        (one): Naming => [key, one.name],
      ),
    ),
  ]);
  expect(named.filter(([, name]) => name && !world.hasEnglish(name))).toEqual([]);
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
