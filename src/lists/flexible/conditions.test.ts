/*
 * Checks the helpers behind the condition rows: resetting their values, grouping them by field and
 * picking the first operator. They work on plain objects, so no form is rendered.
 */
import { expect, test } from 'vitest';
import type { DocumentSchema, FieldSchema } from '@/admin/templates/types';
import { emptied, firstOperator, fixedRows, inGroups } from './conditions';

/**
 * Both conditions name the same field, so a reset that matched rows by field name would give 1 to
 * both.
 */
const between: DocumentSchema = {
  listSchema: {
    userDefineQuery: {
      fixedQueryFields: [
        ['amount', { operator: '>=', operationValue: 1 }],
        ['amount', { operator: '<=', operationValue: 9 }],
      ],
    },
  },
};

test('a reset gives each condition of the template its own first value back, and empties the others', () => {
  const fixed = fixedRows(between);
  const typed = [...fixed, { id: 'own', fieldName: 'amount' }].map((row) => ({ ...row, operationValue: 5 }));
  expect(emptied(typed, fixed).map(({ operationValue }) => operationValue)).toEqual([1, 9, undefined]);
});

test('conditions on one field stand together, in the order in which their fields came', () => {
  // Names that look like integers matter here: as bare object keys, "1" and "2" would move ahead
  // of "b" and give 3, 1, 4, 0, 2.
  const rows = ['b', '2', 'b', '1', '2'].map((fieldName, id) => ({ id, fieldName }));
  expect(inGroups(rows).map(({ id }) => id)).toEqual([0, 2, 1, 4, 3]);
});

test.each<[string, FieldSchema['type'], string]>([
  ['InputWidget', 'string', 'like'],
  ['SelectParamWidget', 'string', 'equal'],
  ['InputNumberWidget', 'number', 'equal'],
])('a condition on a %s begins with its own comparison', (widgetName, type, operator) => {
  expect(firstOperator({ type, uiSchema: { uiWidget: { widgetName } } })).toBe(operator);
});
