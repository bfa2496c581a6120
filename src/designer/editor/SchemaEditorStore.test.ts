/*
 * Exercises the store's operations without drawing anything: each test makes a store from a small
 * schema, calls operations with the paths that they expect, and compares the state that results.
 * Covered are order numbers, renaming and deleting, adding, and what a change of type keeps.
 */
import { expect, test } from 'vitest';
import type { SchemaType } from '@/admin/templates/types';
import type { SchemaNode } from '../contract';
import { SchemaEditorStore } from './SchemaEditorStore';

const prefix = ['properties'];
/**
 * `data` and `open` are functions because each operation replaces the state; a value read once
 * stays as it was, which the first test uses with `before`.
 */
const begin = (data: SchemaNode) => {
  const store = new SchemaEditorStore(data);
  return { schema: store.schema, data: () => store.getState().data, open: () => store.getState().open };
};
const ordersOf = ({ properties = {} }: SchemaNode) =>
  Object.fromEntries(Object.entries(properties).map(([name, { orderNum }]) => [name, orderNum]));

test('fields get their missing numbers when the first one moves, in the order that forms show', () => {
  const { schema, data } = begin({
    type: 'object',
    properties: { late: {}, third: { orderNum: 9 }, first: { orderNum: 2 } },
  });
  const before = data();
  // Numbering comes first and gives first 0, third 1, late 2; then late swaps with third, its
  // upper neighbour.
  schema.upItemAction({ key: ['properties', 'late'] });
  expect(ordersOf(data())).toEqual({ first: 0, late: 1, third: 2 });
  // Neither field has a neighbour on that side, so both moves leave the numbers alone.
  schema.upItemAction({ key: ['properties', 'first'] });
  schema.downItemAction({ key: ['properties', 'third'] });
  expect(ordersOf(data())).toEqual({ first: 0, late: 1, third: 2 });
  expect(ordersOf(before)).toEqual({ late: undefined, third: 9, first: 2 });
});

test('a renamed field keeps its place, its mark and its open fields; a deleted one leaves nothing behind', () => {
  const { schema, data, open } = begin({
    type: 'object',
    required: ['a', 'b'],
    properties: { a: { type: 'object', properties: {} }, b: {}, c: {} },
  });
  // Without a value the call toggles, here from closed to open.
  schema.setOpenValueAction({ key: ['properties', 'a', 'properties'] });
  schema.changeNameAction({ prefix, name: 'a', value: 'renamed' });
  expect(Object.keys(data().properties ?? {})).toEqual(['renamed', 'b', 'c']);
  expect(data().required).toEqual(['renamed', 'b']);
  expect(open()).toEqual({ '["properties","renamed","properties"]': true });
  schema.deleteItemAction({ key: ['properties', 'renamed'] });
  schema.deleteItemAction({ key: ['properties', 'b'] });
  // Removing the last name deletes `required` itself, and c moves up to 0 as the fields before it
  // go.
  expect(data()).toEqual({ type: 'object', properties: { c: { orderNum: 0 } } });
});

test('a new field stands behind its neighbour, or last inside of an object', () => {
  const { schema, data } = begin({ type: 'object', properties: { a: {}, b: { type: 'object' }, field_1: {} } });
  schema.addFieldAction({ prefix, name: 'a' });
  // The fields are numbered 0, 1, 2 first; place 1 behind a then pushes b to 2 and field_1 to 3.
  // The key field_1 is taken, hence field_2.
  expect(ordersOf(data())).toEqual({ a: 0, field_2: 1, b: 2, field_1: 3 });
  schema.addChildFieldAction({ key: ['properties', 'b', 'properties'] });
  // Free keys are sought within one object only, so field_1 can be used again here.
  expect(data().properties?.b?.properties).toMatchObject({ field_1: { type: 'string', orderNum: 0 } });
});

const field = {
  description: '金额',
  orderNum: 4,
  group: '费用',
  ownKey: 1,
  uiSchema: { uiWidget: { widgetName: 'InputWidget', uiConfig: { colspan: 6 } } },
};
const { uiSchema: _, ...label } = field;
/**
 * A widget belongs to a type and is dropped with it, while the `uiConfig` beside it stays, here
 * the colspan of 6.
 */
const withoutWidget = { ...field, uiSchema: { uiWidget: { uiConfig: { colspan: 6 } } } };
const columns = { a: { type: 'string' } } as const;

// A row holds the old type, the node, the wanted type and the expected rest; the test adds `type`
// on both sides. The last two rows show columns moving into `items` and back out.
test.each<[SchemaType, SchemaNode, SchemaType, SchemaNode]>([
  ['string', { ...field, minLength: 2, default: 'x' }, 'number', field],
  ['number', { ...field, minimum: 2, default: 5 }, 'integer', { ...field, minimum: 2, default: 5 }],
  ['string', field, 'array', { ...withoutWidget, items: { type: 'string' } }],
  ['string', field, 'object', { ...withoutWidget, properties: {} }],
  ['string', field, 'refField', label],
  ['refField', { ...label, refSchema: 'a', refField: 'b', overwrite: {} }, 'string', label],
  [
    'object',
    { properties: columns, required: ['a'] },
    'array',
    { items: { type: 'object', properties: columns, required: ['a'] } },
  ],
  ['array', { items: { type: 'object', properties: columns } }, 'object', { properties: columns }],
])('a %s %j that becomes a %s keeps what that can use', (type, before, wanted, after) => {
  const { schema, data } = begin({ properties: { it: { ...before, type } } });
  // The path ends in `type`, which the operation cuts off to find the node.
  schema.changeTypeAction({ key: ['properties', 'it', 'type'], value: wanted });
  expect(data().properties?.it).toEqual({ ...after, type: wanted });
});
