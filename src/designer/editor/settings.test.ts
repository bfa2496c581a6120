/*
 * Checks how settings are written into nodes, how changes to a referenced field survive in its
 * reference, and how an example becomes a schema. The reference tests pair `withChanges` with
 * `layOver`, so that what one stores the other must read back.
 */
import { expect, test, vi } from 'vitest';
import { layOver } from '@/admin/templates';
import type { FieldSchema } from '@/admin/templates/types';
import type { PanelProps } from '../contract';
import { withChanges } from './overwrite';
import { schemaOf } from './sample';
import { handleSchemaRequired, onChange } from './schemaEditorUtils';

const panelOf = (data: PanelProps['data']) => ({ data, onChange: vi.fn() });

test('panels write into records that belong to their node alone', () => {
  const [one, other] = [panelOf({}), panelOf({})];
  // The dot leads into a nested record, and the second key has no effect.
  onChange(one, ['refreshDataConfig.tableName', 'ignored'], 'loans');
  onChange(other, ['separator'], '');
  const uiSchema = { uiWidget: { uiConfig: { refreshDataConfig: { tableName: 'loans' } } } };
  expect(one.data).toEqual({ uiSchema });
  expect(one.onChange).toHaveBeenLastCalledWith(uiSchema, 'uiSchema', one.data);
  // No `refreshDataConfig` here: records made for one panel must not show up in the other.
  expect(other.data).toEqual({ uiSchema: { uiWidget: { uiConfig: { separator: '' } } } });
});

test('all fields become required, those in the rows of lists too, or none', () => {
  const schema = {
    type: 'object' as const,
    properties: { rows: { type: 'array' as const, items: { type: 'object' as const, properties: { a: {} } } } },
  };
  // `handleSchemaRequired` changes the node in place, so the comparison needs a copy taken
  // beforehand.
  const before = structuredClone(schema);
  handleSchemaRequired(schema, true);
  expect(schema).toMatchObject({ required: ['rows'], properties: { rows: { items: { required: ['a'] } } } });
  handleSchemaRequired(schema, false);
  expect(schema).toEqual(before);
});

const definition: FieldSchema = {
  type: 'string',
  description: '名称',
  uiSchema: {
    rules: [{ required: true }, { max: 10 }],
    uiWidget: { widgetName: 'InputWidget', uiConfig: { colspan: 4 } },
  },
};
const reference: FieldSchema = { type: 'refField', refSchema: 'party', refField: 'name', orderNum: 3 };

test('changes to a referenced field are kept in the reference: lists whole, removals of their rows included', () => {
  const shown = layOver(definition, reference);
  const changed = structuredClone(shown);
  changed.uiSchema?.rules?.shift();
  const first = withChanges(reference, shown, changed);
  // `uiWidget` is missing because it didn't change; the remaining row is stored as the whole list,
  // not as a change at index 0.
  expect(first.overwrite).toEqual({ uiSchema: { rules: [{ max: 10 }] } });
  expect(layOver(definition, first)).toEqual(changed);

  // Two removals with different outcomes: the emptied list is stored as [], but the missing
  // `description` leaves no trace in the difference, so the definition's text comes back.
  const { description, ...without } = { ...changed, uiSchema: { ...changed.uiSchema, rules: [] } };
  const second = withChanges(first, changed, without);
  expect(layOver(definition, second)).toEqual({ ...without, description });
  // Without a difference the very same reference returns, hence `toBe`.
  expect(withChanges(second, without, without)).toBe(second);
});

test('older references, whose lists hold only what was changed, read as before', () => {
  const partial = { ...reference, overwrite: { uiSchema: { rules: [null, { max: 20 }] } } } as unknown as FieldSchema;
  // Without `wholeLists` the rows merge by index: null keeps the first rule, and 20 replaces 10 in
  // the second.
  expect(layOver(definition, partial).uiSchema?.rules).toEqual([{ required: true }, { max: 20 }]);
});

test('an example document gives a schema; the rows of a list complete each other', () => {
  // `isOpen` occurs only in the second row, so it comes after `amount`. A null tells no type, and
  // `none` falls back to string.
  expect(schemaOf({ name: 'a', rows: [{ amount: 1.5 }, { isOpen: true }], none: null })).toEqual({
    type: 'object',
    properties: {
      name: { type: 'string', orderNum: 0 },
      rows: {
        type: 'array',
        orderNum: 1,
        items: {
          type: 'object',
          properties: { amount: { type: 'number', orderNum: 0 }, isOpen: { type: 'boolean', orderNum: 1 } },
        },
      },
      none: { type: 'string', orderNum: 2 },
    },
  });
});
