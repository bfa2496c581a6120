/*
 * Checks the steps between a stored chart's query and its drawing: paging, the query's condition,
 * the grouping of industries, the transforms and the change of codes into names. Only the reading
 * of documents is replaced, by a spy that makes up pages; the other tests call the functions with
 * small rows whose results can be worked out by hand.
 */
import { afterEach, expect, test, vi } from 'vitest';
import type { ParamItem } from '@/admin/params/types';
import type { DocumentSchema } from '@/admin/templates/types';
import { strict } from '@/core/documents';
import { dataView } from './dataView';
import { rowsOfChart } from './rows';
import { topRows } from './topRows';
import { transform } from './transform';

// Takes the spy off again, so that no test depends on the answers of another.
afterEach(() => vi.restoreAllMocks());

/**
 * The placeholder in the command is what the condition of the list gets bound to, under the same
 * name in kvMap.
 */
const schema: DocumentSchema = {
  listSchema: { datasource: 'mongodb', collectionName: 'loans', command: '{"where":"$$:whereCondition"}' },
};

/**
 * Answers like a server with pages of 1000: a total of 2500 gives 1000, 1000 and 500 rows.
 */
function answerWith(total: number) {
  const ask = vi.spyOn(strict, 'getDocumentsBySchemaCode');
  ask.mockImplementation(async ({ pagination: { current = 1 } = {} }) => {
    const content = Array.from({ length: Math.min(1000, total - (current - 1) * 1000) }, () => ({ value: 1 }));
    return { content, totalElements: total } as never;
  });
  return ask;
}

// Total, pages asked for, rows missing. After page 2 of 2500 rows 500 are left, so a third is
// read; 20,007 rows stop at the limit of 20 pages, which leaves 7.
test.each([
  [1000, 1, 0],
  [2500, 3, 0],
  [20_007, 20, 7],
])('of %i rows all are drawn, or the chart knows what is missing', async (total, pages, missing) => {
  const ask = answerWith(total);
  const found = await rowsOfChart('chart', schema);
  expect(found.missing).toBe(missing);
  expect(found.rows).toHaveLength(total - missing);
  expect(ask).toHaveBeenCalledTimes(pages);
});

test("all conditions of the list go into the chart's query, also two on the same field", async () => {
  const ask = answerWith(0);
  const whereFor = async (...conditions: { $match: object }[]) => {
    await rowsOfChart('chart', schema, { conditions });
    return ask.mock.lastCall?.[0].bodyObject?.kvMap?.['$$:whereCondition'];
  };
  const [name, other, state] = [{ name: { $eq: 'a' } }, { name: { $ne: 'b' } }, { state: '1' }];
  // Different fields fit side by side in one object.
  expect(await whereFor({ $match: name }, { $match: state })).toEqual({ $match: { ...name, ...state } });
  // Merged, the second test on the name would replace the first, hence the $and.
  expect(await whereFor({ $match: name }, { $match: other })).toEqual({ $match: { $and: [name, other] } });
  expect(await whereFor()).toEqual({ $match: {} });
});

const industry = (name: string, title: string, ...children: ParamItem[]) => ({ name, title, children }) as ParamItem;
/**
 * A01 lies below A, so its amounts have to count for A.
 */
const INDUSTRIES = [industry('A', '制造业', industry('A01', '汽车制造')), industry('B', '水利环境和公共设施')];

test('the largest industries have their names and amounts, all others stand together', () => {
  const rows = [
    { paramItemCode: 'C', value: 1 },
    { paramItemCode: 'A01', value: 3 },
    { paramItemCode: 'B', value: 9 },
    { paramItemCode: 'A', value: 4.5 },
    { paramItemCode: 'D', value: 2 },
  ];
  const settings = { totalValues: 'value', changeShowLegend: true };
  const labels = (more: object) =>
    topRows(rows, INDUSTRIES, { ...settings, ...more }).map(({ paramItemCode }) => paramItemCode);
  // A has 4.5 and the 3 of A01, together 7.5; C and D make up the others with 1 + 2 = 3. The title
  // of B has 9 characters, one above the limit, and is cut after 6.
  expect(labels({ topNum: 2 })).toEqual(['水利环境和公...:9万', '制造业:7.5万', '其它行业:3万']);
  // D is in no industry tree, so its bare code stands without an amount. Enlarged, the long title
  // stays whole.
  expect(labels({ topNum: 3, isEnlarge: true })).toEqual([
    '水利环境和公共设施:9万',
    '制造业:7.5万',
    'D',
    '其它行业:1万',
  ]);
  // The default of 5 leaves room for all four codes B, A, D and C, so no row for others is added.
  expect(labels({})).toHaveLength(4);
});

test('rows are changed before they are drawn', () => {
  const rows = [
    { month: '1', paid: 1, late: 2 },
    { month: '1', paid: 3, late: 0 },
  ];
  // Two rows with two fields each become four rows, one for each kind and amount.
  const folded = dataView(rows, { type: 'fold', fields: ['paid', 'late'], key: 'kind', value: 'amount' });
  const sums = dataView(folded, { type: 'aggregate', fields: ['amount'], groupBy: ['kind'] });
  // Without a grouping the share is of all rows: 4 + 2 = 6.
  const parts = dataView(sums, { type: 'percent', field: 'amount', as: 'part' });
  expect(parts.map(({ kind, amount, part }) => [kind, amount, part])).toEqual([
    ['paid', 4, 4 / 6],
    ['late', 2, 2 / 6],
  ]);
  const quarters = [{ groupName: 'A', name: '2026三季度', value: 1 }];
  const filled = dataView(quarters, {
    type: 'changeData',
    dateUnit: 'quarter',
    startYear: 2026,
    endYear: 2026,
    endQuarter: 'D',
  });
  // The fifth character is the quarter's numeral, right after the year. The three quarters without
  // a row are added with 0, and in order.
  expect(filled.map(({ name, value }) => [String(name).slice(4, 5), value])).toEqual([
    ['一', 0],
    ['二', 0],
    ['三', 1],
    ['四', 0],
  ]);
  // On a plain object this name would find an inherited function; a Map knows only its own
  // entries.
  expect(() => dataView(rows, { type: 'constructor' })).toThrow('constructor');
});

test('codes become names, and what has none stays', async () => {
  const rows = [{ a: { kind: 'A' } }, { a: { kind: 'X' } }, { a: {} }];
  const component = { props: { params: { kinds: INDUSTRIES } } };
  const named = await transform(rows, { 'a.kind': ['param', 'kinds'] }, component);
  // A known code gets its title, an unknown one stays, and a missing one becomes an empty text.
  expect(named).toEqual([{ a: { kind: '制造业' } }, { a: { kind: 'X' } }, { a: { kind: '' } }]);
  expect(rows[0]).toEqual({ a: { kind: 'A' } });
  // Without a component there are no parameters to look in, so the values stay.
  expect(await transform(rows, { 'a.kind': ['param', 'kinds'] })).toEqual(rows);
});
