/** How a form draws the nodes of its schema unless its owner says otherwise. */
import { ArrayField } from './ArrayField';
import { MultiSchemaField } from './MultiSchemaField';
import { ObjectField } from './ObjectField';
import type { Registry } from './registry';
import { DefaultFixedArrayFieldTemplate, DefaultObjectFieldTemplate, DefaultTemplate } from './templates';

/**
 * Each call builds a new record with new `fields` and `widgets`, so entries that one owner lays
 * over them don't reach another form. Choices by `anyOf` and `oneOf` share one component.
 */
export const getDefaultRegistry = (): Registry => ({
  fields: {
    ObjectField,
    ArrayField,
    AnyOfField: MultiSchemaField,
    OneOfField: MultiSchemaField,
    // A null node has a single possible value, so there is nothing to enter.
    NullField: () => null,
  },
  widgets: {},
  FieldTemplate: DefaultTemplate,
  ObjectFieldTemplate: DefaultObjectFieldTemplate,
  ArrayFieldTemplate: DefaultFixedArrayFieldTemplate,
  definitions: {},
  formContext: {},
});

export type { Registry } from './registry';
