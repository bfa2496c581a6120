/*
 * Checks how search input becomes `$match` conditions. Form values go through getWhereCondition,
 * rows of field, operator and value through searchByRows, and conditions that a screen fixes
 * through fixedStages. One small schema serves the first two paths, with a field for each kind of
 * widget or setting that is treated differently. The last test is about the values that a search
 * form starts with. Stages are compared as arrays, so their order counts as well as their content.
 */
import { expect, test } from 'vitest';
import type { DocumentSchema, FieldSchema, UiConfig } from '@/admin/templates/types';
import type { FormValues } from '@/core/documents';
import { getDefaultFormData } from '../defaults';
import { type Condition, getWhereCondition } from './conditions';
import { type ConditionRow, fixedStages, searchByRows } from './search';

/**
 * The type follows from the widget name: InputNumberWidget gives a number, any other widget a
 * string.
 */
const field = (widgetName: string, uiConfig: UiConfig = {}): FieldSchema => ({
  type: widgetName === 'InputNumberWidget' ? 'number' : 'string',
  uiSchema: { uiWidget: { widgetName, uiConfig } },
});

/**
 * `period` keeps its value under another path than its own name, `bare` has no uiSchema at all,
 * and `view` is flagged so that its value must not become a condition.
 */
const schema: DocumentSchema = {
  properties: {
    name: field('InputWidget'),
    kind: field('SelectParamWidget'),
    amount: field('InputNumberWidget'),
    signed: field('DateRangeWidget'),
    period: field('InputWidget', { fieldLocation: 'content.formData.plan[0].rows[0].period' }),
    bare: { type: 'string' },
    view: field('SelectParamWidget', { isNoCondition: true }),
  },
};

// Text is trimmed and escaped, so ' a.b ' looks for a literal dot. The upper bound of a date range
// reaches to the end of its day, and a bare month to the end of its last day: '2024-01' becomes
// '2024-01-31T23:59:59'. The last case gathers input that must add nothing, such as an empty list,
// a range without bounds, the number 0 and a field that the schema lacks.
test.each<[FormValues, Condition[]]>([
  [{ name: ' a.b ' }, [{ 'content.formData.name': { $regex: 'a\\.b', $options: 'i' } }]],
  [{ kind: '01' }, [{ 'content.formData.kind': { $eq: '01' } }]],
  [{ kind: ['01', '02'] }, [{ 'content.formData.kind': { $in: ['01', '02'] } }]],
  [{ amount: 5 }, [{ 'content.formData.amount': { $eq: 5 } }]],
  [
    { signed: ['2024-01-01', '2024-01-31'] },
    [{ 'content.formData.signed': { $gte: '2024-01-01', $lte: '2024-01-31T23:59:59' } }],
  ],
  [{ signed: [null, '2024-01'] }, [{ 'content.formData.signed': { $lte: '2024-01-31T23:59:59' } }]],
  [{ name: '', kind: [], signed: [null, null], amount: 0, gone: 'x', view: 'monthly' }, []],
])('the form values %j search for %j', async (values, conditions) => {
  const { arrayObj } = await getWhereCondition(values, schema);
  expect(arrayObj.map(({ $match }) => $match)).toEqual(conditions);
});

const name = 'content.formData.name';
/**
 * `more` is spread last, so a row can carry the bounds of a range, operationValue_from and
 * operationValue_to, beside its plain value.
 */
const row = (fieldName: string, operator: string, operationValue?: unknown, more = {}): ConditionRow => ({
  fieldName,
  operator,
  operationValue,
  ...more,
});

// Conditions are grouped by field in the order of first appearance: the second row on `name` joins
// the `$or` of the first although `kind` stands between them, and a single alternative keeps its
// `$or` too. For 'jieyu' the whole row is handed on as the value, which is why a bound of 0 counts
// there.
test.each<[string, ConditionRow[], Condition[]]>([
  [
    'rows on one field are alternatives',
    [row('name', 'like', ' a.b '), row('kind', 'equal', '01'), row('name', 'equal', 'c')],
    [
      { $or: [{ [name]: { $regex: 'a\\.b', $options: 'i' } }, { [name]: { $eq: 'c' } }] },
      { $or: [{ 'content.formData.kind': { $eq: '01' } }] },
    ],
  ],
  ['a value of 0 adds nothing', [row('amount', '>=', 0)], []],
  [
    'a range may lack a bound, and have 0 for one',
    [row('amount', 'jieyu', undefined, { operationValue_from: 0 }), row('amount', 'jieyu', undefined, {})],
    [{ $or: [{ $and: [{ 'content.formData.amount': { $gte: 0 } }] }] }],
  ],
  [
    'the first element of a list stands for all',
    [row('period', '!=', 3)],
    [{ $or: [{ 'content.formData.plan.rows[0].period': { $ne: 3 } }] }],
  ],
  ['a field without settings, or none, is left out', [row('bare', 'equal', 'x'), row('', 'equal', 'x')], []],
])('flexible query: %s', (_, rows, conditions) => {
  expect(searchByRows(rows, schema).whereCondition.arrayObj.map(({ $match }) => $match)).toEqual(conditions);
});

test('stages that a query could lay over one another are known by their field', () => {
  const { whereCondition, matches } = searchByRows([row('name', 'equal', 'a'), row('kind', 'equal', '01')], schema);
  // Both stages have `$or` as their first key, so they are expected together in one entry under
  // the later field, `kind`, while mapObj keeps an entry for each field.
  expect(matches).toEqual({ kind: whereCondition.arrayObj });
  expect(Object.keys(whereCondition.mapObj)).toEqual(['name', 'kind']);
});

test('a list whose parent has no id yet asks for nothing instead of for everybody’s rows', () => {
  // One missing value makes the whole result undefined, so a caller can tell it from an empty
  // array, which only means that nothing is fixed.
  expect(fixedStages({ condition: { customerId: undefined } })).toBeUndefined();
  // The check for null comes before the operation is applied; otherwise `in` would make the list
  // [null] of it.
  expect(
    fixedStages({ searchFactors: [{ conditionKey: 'id', conditionValue: null, operation: 'in' }] }),
  ).toBeUndefined();
  expect(fixedStages({ condition: { customerId: '' } })).toEqual([
    { $match: { 'content.formData.customerId': { $eq: '' } } },
  ]);
});

test('a list opens with its defaults, but not for fields that nobody sees', () => {
  // `from` is cut to its month by timeType, and `until` points to a value that isn't there, so it
  // gets no default. 'currentUser' turns into the id of the user only in the user select; in the
  // plain input it stays a word. `copy` takes over the default that `owner` was given.
  const defaults: DocumentSchema = {
    properties: {
      from: field('DateWidget', { defaultDate: '2024-03-05', timeType: 'month' }),
      until: field('DateWidget', { defaultDate: '$:context.rootFormData.missing' }),
      hidden: field('InputWidget', { defaultValue: 'x', showExpression: 'false' }),
      owner: field('RbacUserSelectWidget', { defaultValue: 'currentUser' }),
      word: field('InputWidget', { defaultValue: 'currentUser' }),
      copy: field('InputWidget', { defaultValue: '$:context.rootFormData.owner' }),
      least: field('InputNumberWidget', { defaultValue: 0 }),
    },
  };
  const owner = { props: { currentUser: { id: 'u1' } } };
  const shown = { from: '2024-03', owner: 'u1', word: 'currentUser', copy: 'u1', least: 0 };
  expect(getDefaultFormData(owner, defaults)).toEqual(shown);
  // The third argument brings in the defaults of hidden fields as well.
  expect(getDefaultFormData(owner, defaults, true)).toEqual({ ...shown, hidden: 'x' });
});
