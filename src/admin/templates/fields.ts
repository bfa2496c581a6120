/** What a stored schema says of its fields. */
import { sortBy } from 'lodash-es';
import type { DocumentSchema, FieldSchema, TemplateRecord, UiConfig } from './types';

type SomeField = Pick<FieldSchema, 'uiSchema'> | undefined;

const NOTHING: UiConfig = {};

/** The settings of a field's widget. */
export const configOf = (field: SomeField): UiConfig => field?.uiSchema?.uiWidget?.uiConfig ?? NOTHING;

export const widgetNameOf = (field: SomeField): string | undefined => field?.uiSchema?.uiWidget?.widgetName;

/** What describes the rows of a list: a schema for all of them or, where the first ones differ, one for each of those. */
export function rowSchemas({ items }: Pick<FieldSchema, 'items'>): FieldSchema[] {
  if (!items) return [];
  return Array.isArray(items) ? items : [items];
}

/** Puts what belongs to fields in the order that the template gives them; without a number it stays behind the others. */
export const inOrder = <T>(items: readonly T[], fieldOf: (item: T) => FieldSchema | undefined): T[] =>
  sortBy(items, (item) => fieldOf(item)?.orderNum ?? Number.POSITIVE_INFINITY);

export const fieldsInOrder = ({ properties = {} }: DocumentSchema): [name: string, field: FieldSchema][] =>
  inOrder(Object.entries(properties), ([, field]) => field);

/** Has fields of a form ask for a value, whatever its template says: their names, with what is said without one. */
export const asking =
  (messages: Readonly<Record<string, string>>) =>
  (template: TemplateRecord): TemplateRecord => {
    for (const [name, message] of Object.entries(messages)) {
      const field = template.content.schema.properties?.[name];
      if (field)
        field.uiSchema = { ...field.uiSchema, rules: [{ required: true, message }, ...(field.uiSchema?.rules ?? [])] };
    }
    return template;
  };

/** The field whose value people call a record by: the one that lists are searched by first, else the first name in it. */
export function nameFieldOf(schema: DocumentSchema): string | undefined {
  const fields = fieldsInOrder(schema);
  const searchedFirst = fields.find(([, field]) => configOf(field).isDefaultSearchLabel === true);
  return (searchedFirst ?? fields.find(([name]) => /(name|title)$/i.test(name)))?.[0];
}

/** The field with the number that people call a record by besides. */
export function numberFieldOf(schema: DocumentSchema): string | undefined {
  const fields = fieldsInOrder(schema);
  const labelled = fields.find(([, { description }]) => description?.endsWith('编号'));
  return (labelled ?? fields.find(([name]) => /(code|no|num|number)$/i.test(name)))?.[0];
}
