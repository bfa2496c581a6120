/*
 * Pins down how a schema is completed, resolved, ordered and checked, through the functions that
 * the schema folder exports together. The cases run from defaults over references, dependencies
 * and alternatives to property order, ids, dates and validation messages. They work on small
 * literal schemas and need no set-up, and the only thing replaced is console.warn, in the test of
 * dependencies.
 */
import { describe, expect, test, vi } from 'vitest';
import {
  completeWithDefaults,
  findSchemaDefinition,
  getDefaultFormState,
  getMatchingOption,
  type JsonSchema,
  orderProperties,
  parseDateString,
  retrieveSchema,
  toIdSchema,
  toPathSchema,
  validateData,
} from '.';

const text = (rest: JsonSchema = {}): JsonSchema => ({ type: 'string', ...rest });

describe('defaults', () => {
  // Each row holds a title, the schema, the data and the completed result. Undefined data ask for
  // the pure defaults.
  test.each<[string, JsonSchema, unknown, unknown]>([
    ['fill what is missing', { type: 'object', properties: { a: { default: 1 } } }, { b: 2 }, { a: 1, b: 2 }],
    ['leave what is there', { type: 'object', properties: { a: { default: 1 } } }, { a: 5 }, { a: 5 }],
    [
      'make as many rows as are needed',
      { type: 'array', minItems: 3, items: text({ default: 'x' }) },
      undefined,
      ['x', 'x', 'x'],
    ],
    [
      'pick no options',
      { type: 'array', minItems: 2, uniqueItems: true, items: text({ enum: ['a', 'b'] }) },
      undefined,
      [],
    ],
    ['follow references', { $ref: '#/definitions/a~1b' }, undefined, 'y'],
    ['count 0 as a value', { type: 'number', default: 7 }, 0, 0],
  ])('%s', (_, schema, data, complete) => {
    // All rows share these definitions, though only the reference row uses them: ~1 in a reference
    // stands for a slash, so a~1b finds the key a/b.
    expect(getDefaultFormState(schema, data, { 'a/b': text({ default: 'y' }) })).toEqual(complete);
  });

  test('an empty record is nothing that a picker has chosen', () => {
    const schema: JsonSchema = {
      type: 'object',
      properties: { party: { type: 'object' }, note: text({ default: '-' }) },
    };
    // The party gets an empty record as its default, which must not be added, or it would look as
    // if something had been chosen.
    expect(completeWithDefaults(schema, {})).toEqual({ note: '-' });
  });
});

test('references that lead nowhere, or in a circle, fail by name', () => {
  const definitions = { one: { $ref: '#/definitions/two' }, two: { $ref: '#/definitions/one' } };
  expect(() => findSchemaDefinition('#/definitions/none', {})).toThrow(
    'Could not find a definition for #/definitions/none.',
  );
  // The extra step is what exposes the circle: a reference is followed only when there is
  // something further to look up inside it, and then one leads to two and back.
  expect(() => findSchemaDefinition('#/definitions/one/deeper', definitions)).toThrow('Could not find a definition');
});

test('fields and required names follow from the values of others', () => {
  const schema: JsonSchema = {
    type: 'object',
    properties: { kind: text(), card: text() },
    dependencies: {
      card: ['address'],
      kind: {
        oneOf: [
          { properties: { kind: { enum: ['person'] }, idNum: text() }, required: ['idNum'] },
          { properties: { kind: { enum: ['company'] }, licence: text() } },
        ],
      },
    },
  };
  // The card has no value, so its dependency doesn't apply; kind selects the second alternative,
  // whose licence comes after the fields already there.
  expect(Object.keys(retrieveSchema(schema, {}, { kind: 'company' }).properties ?? {})).toEqual([
    'kind',
    'card',
    'licence',
  ]);
  // Both dependencies apply, and their required names add up. Sorting keeps the test independent
  // of the order in which they were applied.
  expect(retrieveSchema(schema, {}, { kind: 'person', card: '1' }).required?.toSorted()).toEqual(['address', 'idNum']);
  // The next case fits no alternative, which is reported by a warning; the mock keeps it out of
  // the test output.
  vi.spyOn(console, 'warn').mockImplementation(() => undefined);
  expect(Object.keys(retrieveSchema(schema, {}, { kind: 'other' }).properties ?? {})).toEqual(['kind', 'card']);
});

test('of several shapes the first that the data begin to fill is meant', () => {
  const options: JsonSchema[] = [
    { properties: { a: text() }, required: ['a', 'z'] },
    { properties: { b: text() }, required: ['b', 'z'] },
  ];
  // No record has z, yet the first two are matched, because required names are set aside and one
  // known entry is enough. The empty record fits neither and falls back to 0.
  expect([{ b: '1' }, { a: '1' }, {}].map((data) => getMatchingOption(data, options))).toEqual([1, 0, 0]);
  // The number comes first and has no default, so the result is undefined although the second
  // alternative offers x.
  expect(getDefaultFormState({ oneOf: [{ type: 'number' }, text({ default: 'x' })] })).toBeUndefined();
});

// The star takes the unnamed properties in their given order, at the end or in the middle; without
// an order the names stay as they are.
test.each([
  [
    ['b', '*'],
    ['b', 'a', 'c'],
  ],
  [
    ['c', '*', 'a'],
    ['c', 'b', 'a'],
  ],
  [undefined, ['a', 'b', 'c']],
])('the order %j gives %j', (order, ordered) => expect(orderProperties(['a', 'b', 'c'], order)).toEqual(ordered));

test('an order that loses fields, or has two places for the rest, fails', () => {
  // Without a star the list must be complete: a and c would be lost here, and the message names
  // both.
  expect(() => orderProperties(['a', 'b', 'c'], ['b'])).toThrow("does not contain properties 'a', 'c'");
  expect(() => orderProperties(['a'], ['*', '*'])).toThrow('more than one wildcard');
});

test('ids and paths follow the data', () => {
  const row: JsonSchema = { type: 'object', properties: { name: text() } };
  const schema: JsonSchema = {
    type: 'object',
    properties: { amount: text(), contacts: { type: 'array', items: row } },
  };
  expect(toIdSchema(schema, null, {}).amount).toEqual({ $id: 'root_amount' });
  // Paths are made for the rows that the data hold, so the single contact gives index 0, and the
  // index becomes part of the name.
  const paths = toPathSchema(schema, '', {}, { contacts: [{ name: 'x' }] });
  expect(paths).toMatchObject({ $name: '', contacts: { 0: { name: { $name: 'contacts.0.name' } } } });
});

test('dates in parts', () => {
  // The month counts from 1, unlike in a JavaScript Date, and the hour is the one written in the
  // UTC text.
  expect(parseDateString('2024-02-29T16:05:00Z')).toMatchObject({ month: 2, day: 29, hour: 16, minute: 5 });
  // An empty text gives -1 for the year, while the time starts at 0 when the second argument is
  // false.
  expect(parseDateString('', false)).toMatchObject({ year: -1, hour: 0 });
  expect(() => parseDateString('soon')).toThrow('Unable to parse date soon');
});

test('what is wrong with data is told by field', () => {
  const schema: JsonSchema = { type: 'object', properties: { a: { type: 'number', maximum: 3 } }, required: ['b'] };
  // The missing b is reported on the record that lacks it, hence the empty property; a is reported
  // itself, as 4 exceeds 3. The undefined c causes no message.
  expect(
    validateData({ a: 4, c: undefined }, schema)
      .map(({ property }) => property)
      .toSorted(),
  ).toEqual(['', 'a']);
});
