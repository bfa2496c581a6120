/*
 * Checks how generateColSpanInDataSource marks runs of equal cells and shades the rows by group.
 * Each test builds a small schema and rows from short strings, runs the function and compares the
 * marks in row order. A mark above 0 is the number of rows a cell spans, and 0 means that the cell
 * above covers it.
 */
import { expect, test } from 'vitest';
import type { DocumentSchema, FieldSchema, UiConfig } from '@/admin/templates/types';
import type { ListRow } from './contract';
import { generateColSpanInDataSource } from './merging';

/**
 * One column named "no" is enough here; mergeConfig turns shading on, and the type matters because
 * numbers are not joined by default.
 */
const schemaOf = (
  config: UiConfig = {},
  mergeConfig?: { colorKey: string; colors?: string[] },
  type: FieldSchema['type'] = 'string',
): DocumentSchema => ({
  properties: { no: { type, uiSchema: { uiWidget: { widgetName: 'InputWidget', uiConfig: config } } } },
  listSchema: { displayColumns: { no: {} }, mergeConfig },
});
/**
 * One character makes one row, and "-" stands for an empty cell, so "a--" gives the values "a", ""
 * and "".
 */
const rowsOf = (values: string) => [...values].map((no) => ({ content: { formData: { no: no === '-' ? '' : no } } }));

test.each<[string, string, object, UiConfig | undefined, number[]]>([
  ['runs of equal values', 'aabccc', {}, undefined, [2, 0, 1, 3, 0, 0]],
  ['empty cells too', 'a--', {}, undefined, [1, 2, 0]],
  ['no run crosses a page', 'aaaa', { pagination: { pageSize: 3 } }, undefined, [3, 0, 0, 1]],
  ['unless there are no pages', 'aaaa', { pagination: { pageSize: 3 }, hidePagination: true }, undefined, [4, 0, 0, 0]],
  [
    'a rule compares with the first row of the run',
    'abcd',
    {},
    { mergePrediction: "$:context.currentData == 'a' && context.nextData != 'c'" },
    [2, 0, 1, 1],
  ],
  ['cells that are typed into stay apart', '--', {}, { editableInList: true }, [1, 1]],
  ['a rule that fails joins nothing', 'aa', {}, { mergePrediction: '$:context.missing.value' }, [1, 1]],
])('%s', (_, values, options, config, spans) => {
  const rows = rowsOf(values);
  const marked = generateColSpanInDataSource({ dataSource: rows, schema: schemaOf(config), ...options });
  expect(marked.map((row) => (row as { _rowSpan_no?: number })._rowSpan_no)).toEqual(spans);
  // The marks belong on a deep copy, so the rows handed in must stay without them.
  expect(rows[0]).not.toHaveProperty('_rowSpan_no');
});

test('numbers are joined where a rule asks for it, and no cell with something of its own to show', () => {
  // The ids "0" to "3" let isApart pick out a single row although all values are equal.
  const dataSource: ListRow[] = rowsOf('7777').map((row, at) => ({ ...row, id: String(at) }));
  const marksOf = (schema: DocumentSchema, isApart?: (row: ListRow) => boolean) =>
    generateColSpanInDataSource({ dataSource, schema, isApart }).map((row) => row._rowSpan_no);
  expect(marksOf(schemaOf({}, undefined, 'number'))).toEqual([1, 1, 1, 1]);
  expect(marksOf(schemaOf({ mergePrediction: '$:true' }, undefined, 'number'))).toEqual([4, 0, 0, 0]);
  // Row "1" joins neither its predecessor nor its successor, so a new run begins at row "2" and
  // takes in row "3".
  expect(marksOf(schemaOf(), ({ id }) => id === '1')).toEqual([1, 1, 2, 0]);
});

test('different ones of the same name stay apart', () => {
  const { no } = schemaOf().properties ?? {};
  const schema = { properties: { partyName: no }, listSchema: { displayColumns: { partyName: {} } } } as DocumentSchema;
  // The name is the same in all three rows; the partyId beside it splits them into a run of two
  // and a run of one.
  const dataSource = ['1', '1', '2'].map((partyId) => ({ content: { formData: { partyId, partyName: '王芳' } } }));
  const marked = generateColSpanInDataSource<ListRow>({ dataSource, schema });
  expect(marked.map((row) => row._rowSpan_partyName)).toEqual([2, 0, 1]);
});

test('joined rows share a colour, and new marks replace the old ones', () => {
  const schema = schemaOf({}, { colorKey: 'no', colors: ['white', 'grey'] });
  const marked = generateColSpanInDataSource<object>({ dataSource: rowsOf('aabbc'), schema });
  // Groups 0, 1 and 2 take their colour by the remainder of two, so the third group is white
  // again.
  expect(marked.map((row) => (row as { __color?: string }).__color)).toEqual([
    'white',
    'white',
    'grey',
    'grey',
    'white',
  ]);
  // These two rows carry the marks 0 and 2 from the first call; as "a" and "b" they now count as
  // runs of one.
  const again = generateColSpanInDataSource({ dataSource: marked.slice(1, 3), schema });
  expect(again).toMatchObject([{ _rowSpan_no: 1 }, { _rowSpan_no: 1 }]);
});
