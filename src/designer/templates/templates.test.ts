/*
 * Checks the helpers that list fields, compare imported templates with stored ones and merge two
 * edits, all on small templates built in memory. Two builders supply the input, so a test states
 * only what matters to it: a label, a widget setting or a time. The import test runs in steps,
 * where the rows of the comparison feed the choice, and the choice is then held against a later
 * state of the store.
 */
import { expect, test } from 'vitest';
import type { DocumentSchema, TemplateContent, TemplateRecord, UiConfig } from '@/admin/templates/types';
import { dataStandards, paramRelations } from './fieldLists';
import { chosenOf, compareTemplates, overtaken } from './importing';
import { takeOver } from './merging';

/**
 * Puts the settings at the depth where real fields have them, under uiSchema and uiWidget.
 */
const field = (description: string, uiConfig: UiConfig = {}) => ({ description, uiSchema: { uiWidget: { uiConfig } } });
/**
 * `more` is spread last and so can override anything before it. The category 'customer' is what
 * the search for 'lease' further down relies on to find nothing.
 */
const template = (uniqueCode: string, schema: DocumentSchema = {}, more?: Partial<TemplateRecord>): TemplateRecord => ({
  id: uniqueCode,
  uniqueCode,
  content: { title: uniqueCode, category: 'customer', schema },
  ...more,
});

test('relations name a field by its path, and an emptied search box finds them all', () => {
  const kind = field('种类', { paramCode: 'custRole' });
  // An array whose items are objects: its path skips `items`, so the field inside is "rows.kind"
  // and not "rows.items.kind".
  const rows = { type: 'array', items: { type: 'object', properties: { kind } } } as const;
  const templates = [template('party', { properties: { rows, currency: field('币种', { paramCode: 'Currency' }) } })];
  // An empty text and undefined both mean that this filter is off.
  const all = paramRelations(templates, { schemaCode: '', paramCode: undefined });
  expect(all.map(({ keyPath, paramCode }) => `${keyPath} ${paramCode}`)).toEqual([
    'rows.kind custRole',
    'currency Currency',
  ]);
  expect(paramRelations(templates, { paramCode: 'Currency' })).toEqual([all[1]]);
});

test('data standards are the labelled fields with a mark', () => {
  // true and '1' both count as a mark, while the 0 of the field `none` doesn't.
  const both = { zhengxinFlag: true, fengkongFlag: '1' } as const;
  const properties = {
    name: field('名称', both),
    none: field('其他', { zhengxinFlag: 0 }),
    unlabelled: field('', both),
  };
  // Reduces each entry to its id and its marks, the two things the expectations compare.
  const marksOf = (search: object) =>
    dataStandards([template('party', { properties })], search).map(({ id, content }) => [
      id,
      content.formData.dataStandardType,
    ]);
  // The search picks the field by one mark, yet the entry still lists both. Its id joins the
  // template's code and the field's name.
  expect(marksOf({ dataStandardType: 'risk' })).toEqual([['party_name', ['credit', 'risk']]]);
  expect(marksOf({ schemaCategory: 'lease' })).toEqual([]);
});

test('an import replaces nothing that wasn’t chosen, also where a time is missing', () => {
  const at = (code: string, alteredTime?: string) => template(code, {}, { alteredTime });
  // The last one is stored without a time, to show that a file with a time then counts as newer.
  const stored = [at('same', '2027-01-02'), at('old', '2027-01-02'), at('new', '2027-01-02'), at('timeless')];
  const files = [
    at('same', '2027-01-02'),
    at('old', '2027-01-03'),
    at('new', '2027-01-01'),
    at('timeless', '2027'),
    at('added'),
  ];
  const rows = compareTemplates(files, stored);
  // The status speaks of the file: "old" has 01-03 against the stored 01-02 and is newer, "new"
  // has 01-01 and is older, and "added" has no stored partner.
  expect(rows.map(({ status }) => status)).toEqual(['equal', 'newer', 'older', 'newer', 'insert']);
  // Before anyone changes a tick, everything but the equal one is chosen, the older file included.
  expect(chosenOf(rows).map(({ uniqueCode }) => uniqueCode)).toEqual(['old', 'new', 'timeless', 'added']);
  // With all ticks removed the insertion remains, since it replaces nothing.
  expect(chosenOf(rows.map((row) => ({ ...row, checked: false }))).map(({ uniqueCode }) => uniqueCode)).toEqual([
    'added',
  ]);

  // The revision differs from what was compared, so for these records only the time can tell
  // whether somebody else wrote them.
  const now = (code: string, time: string) => template(code, {}, { alteredTime: time, revision: 'another' });
  // "old" moved on from 01-02 to 01-04, and "added" has meanwhile been stored with a time the file
  // lacks, so both are overtaken. "new" carries the file's own time 01-01, and "timeless" is
  // unchanged.
  const changed = [now('old', '2027-01-04'), now('new', '2027-01-01'), at('timeless'), now('added', '2027-01-04')];
  // The import itself has stored "new" already, at a try whose answer was lost.
  expect(overtaken(chosenOf(rows), changed)).toEqual(['old', 'added']);
});

test('what two administrators made of a template stands together, and what both changed is named', () => {
  const content = (title: string, names: Record<string, string>): TemplateContent => ({
    title,
    schema: { properties: Object.fromEntries(Object.entries(names).map(([name, label]) => [name, field(label)])) },
  });
  // The common origin, against which both edits are measured.
  const before = content('客户', { name: '名称', phone: '电话' });
  const mine = content('客户信息', { name: '客户名称', phone: '电话' });
  // Changes the phone's label and adds a field, while the other side changed the title and the
  // name; nothing overlaps, so all four changes survive.
  const theirs = content('客户', { name: '名称', phone: '手机', mail: '邮箱' });
  expect(takeOver(before, mine, theirs)).toEqual({
    content: content('客户信息', { name: '客户名称', phone: '手机', mail: '邮箱' }),
    disputed: [],
  });
  // Here both sides give `name` a new label. The result keeps the label of `mine` and reports the
  // field as disputed.
  const other = content('客户', { name: '全称', phone: '电话' });
  expect(takeOver(before, mine, other)).toEqual({ content: mine, disputed: ['name'] });
});
