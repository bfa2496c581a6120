/*
 * Checks how items of a register are merged into stored records and turned into codes, figures and
 * texts. The merge tests run whole mapping tables through mergeByMapping, while the others call
 * single transformers with a context that holds only the item. Spies stand in for the company
 * service and the parameter lookup, so the expected values rest on the data given here.
 */
import { expect, test, vi } from 'vitest';
import { paramUtil } from '@/admin/params/paramUtil';
import { enterpriseDataApi } from './client';
import * as texts from './eventTexts';
import { type FieldMappingRow, type Item, mergeByMapping, standardDocumentRows, type Transformer } from './mapping';
import {
  latestSharePercent,
  latestSubscribedAmount,
  positionCodesFromList,
  positionCodesFromText,
} from './transformers';

const row = (target: string, source: string, more?: Partial<FieldMappingRow>): FieldMappingRow => ({
  targetFieldLocation: target,
  sourceFieldLocation: source,
  ...more,
});
/**
 * The id row comes first because a standard row builds commitId from the id already set. Only
 * form.name is a key.
 */
const TABLE = [
  row('id', 'number'),
  row('form.name', 'name', { isDistinctField: true }),
  row('form.codes', 'codes'),
  row('form.share', 'share'),
  ...standardDocumentRows,
];

test('an item finds its record again, which stays itself and takes over the new values', async () => {
  const stored = {
    id: 'a',
    commitId: 'a_3',
    version: '3',
    status: 'MODIFIED',
    form: { name: '甲', codes: ['1', '2'], note: 'x' },
  };
  // These cover a known name, a new name twice, and no name at all. A share of 0 counts as a
  // value, an empty one doesn't.
  const items = [
    { number: 'b', name: '甲', codes: ['3'], share: 0 },
    { number: 'c', name: '乙', share: '' },
    { number: 'd', name: '乙', share: 5 },
    { number: 'e' },
  ];
  const all: Record<string, unknown>[] = [stored];
  const touched = await mergeByMapping(all, items, TABLE, true);
  // The id and commitId of the stored record survive, though the item brought 'b' and 'b_1';
  // status and version are taken over.
  expect(all[0]).toMatchObject({
    id: 'a',
    commitId: 'a_3',
    status: 'RELEASE',
    version: '1',
    schemaUniqueCode: 'tianyancha',
  });
  // Arrays are replaced whole: merged by index, the codes would be ['3', '2']. The note stays
  // because no row writes it.
  expect(stored.form).toEqual({ name: '甲', codes: ['3'], note: 'x', share: 0 });
  // Two items with one key are one record, and one without a key is nobody else.
  expect(all).toHaveLength(3);
  // Item 'd' finds the record that 'c' has just added, so the id stays 'c' and the share becomes
  // 5.
  expect(all[1]).toMatchObject({ id: 'c', commitId: 'c_1', form: { name: '乙', share: 5 } });
  // One entry for each item, in their order, hence the same record twice.
  expect(touched).toEqual([all[0], all[1], all[1], all[2]]);
  expect(await mergeByMapping(all, undefined, TABLE, true)).toEqual([]);
});

test('texts are filled from the item, and what fails to convert stays as it was written', async () => {
  // The rejected conversion is logged, which would clutter the test output.
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const broken: Transformer = () => Promise.reject(new Error('no answer'));
  // Both placeholder forms occur in one text, and the constant 0 must win over the name that its
  // row also reads.
  const table = [
    row('text', '', { transfomer: '<%= name %>：${size.m2} m²' }),
    row('raw', 'name', { transfomer: broken }),
    row('constant', 'name', { sourceData: 0 }),
  ];
  expect(await mergeByMapping([], [{ name: '甲', size: { m2: 3 } }], table)).toEqual([
    { text: '甲：3 m²', raw: '甲', constant: 0 },
  ]);
});

/**
 * Passes `src` alone; a transformer that reads another part of the context would find undefined.
 */
const transformed = (transformer: Transformer, value: unknown, src: Item = {}) =>
  transformer(value, { src } as Parameters<Transformer>[1]);

// The entry with the latest time wins, wherever it stands, and one without a time doesn't displace
// it.
test.each([
  [
    'a share',
    latestSharePercent,
    [{ time: 2019, percent: '40%' }, { time: 2021, percent: '55.5%' }, { percent: '9%' }],
    55.5,
  ],
  ['a share without entries', latestSharePercent, [], 0],
  ['an amount', latestSubscribedAmount, [{ time: 1, amomon: '1000万人民币' }], 1000],
  ['an amount that is none', latestSubscribedAmount, [{ time: 1, amomon: '未公示' }], undefined],
])('%s', async (_, transformer, entries, expected) => {
  expect(await transformed(transformer, entries, { type: 2 })).toBe(expected);
});

test('of a shareholder that is a company, the rows below learn more', async () => {
  vi.spyOn(enterpriseDataApi, 'companyBaseInfo').mockResolvedValue({ response: { result: { creditCode: '9' } } });
  const item: Item = { type: '1', name: '甲公司' };
  // The returned share doesn't matter here: what counts is the company that the transformer adds
  // to the item.
  await transformed(latestSharePercent, [], item);
  expect(item.company).toEqual({ creditCode: '9' });
});

test('positions become codes; one that nobody knows is one of the others', async () => {
  const items = [
    { name: '02', shortName: '董事' },
    { name: '99', shortName: '其他' },
  ];
  vi.spyOn(paramUtil, 'get').mockResolvedValue(items as Awaited<ReturnType<typeof paramUtil.get>>);
  // Three pieces between commas give two codes, whereas the list below, with an empty second
  // entry, gives one.
  expect(await transformed(positionCodesFromText, '董事,, 董事')).toEqual(['02', '99']);
  expect(await transformed(positionCodesFromList, '', { typeJoin: ['董事', ''] })).toEqual(['02']);
});

test('events are written down label by label', () => {
  // Fields left out on purpose show that their labels are still written.
  const pledge = { regDate: '2020-01-02', state: '有效', companyList: [{ name: '甲公司' }] };
  expect(transformed(texts.equityPledgeShortText, '', pledge)).toBe(
    '股权出质设立登记日期2020-01-02出质人质权人证照质权人登记编号出质人证照状态有效公司名甲公司',
  );
  const judgment = {
    caseNo: '1号',
    casePersons: [
      { role: '原告', name: '乙' },
      { role: '被告', type: '公司' },
    ],
  };
  // Anchored at the end only, so the labels before 案号 go unchecked.
  expect(transformed(texts.judgmentText, '', judgment)).toMatch(
    /案号1号案件类型案由涉案方涉案身份原告类型名称乙涉案身份被告类型公司名称$/,
  );
});
