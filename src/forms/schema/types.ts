import type { FieldSchema } from '@/admin/templates/types';

/** The keywords of JSON Schema that forms understand, beside the system's own settings of a field. */
export interface JsonSchema extends Pick<FieldSchema, 'uiSchema' | 'orderNum' | 'enName'> {
  title?: string;
  description?: string;
  default?: unknown;
  enum?: unknown[];
  enumNames?: string[];
  format?: string;
  $ref?: string;
  type?: string | readonly string[];
  properties?: Record<string, JsonSchema>;
  required?: string[];
  items?: JsonSchema | JsonSchema[];
  additionalItems?: JsonSchema | boolean;
  additionalProperties?: JsonSchema | boolean;
  dependencies?: Record<string, string[] | JsonSchema>;
  definitions?: Definitions;
  oneOf?: JsonSchema[];
  anyOf?: JsonSchema[];
  allOf?: JsonSchema[];
  const?: unknown;
  minItems?: number;
  maxItems?: number;
  uniqueItems?: boolean;
  maxProperties?: number;
  minimum?: number;
  maximum?: number;
  multipleOf?: number;
  [keyword: string]: unknown;
}

export type Definitions = Record<string, JsonSchema>;
export type DataRecord = Record<string, unknown>;

/** Marks an entry that a schema got for a data key that it doesn't list. */
export const ADDITIONAL_PROPERTY_FLAG = '__additional_property';

export const isObject = (value: unknown): value is DataRecord =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

/** The type that picks a field; of several types the first that isn't "null". */
export function getSchemaType({ type, enum: values, const: only, properties }: JsonSchema): string {
  if (typeof type === 'string') return type;
  if (type) return type.find((one) => one !== 'null') ?? 'null';
  if (only !== undefined) return guessType(only);
  if (values) return guessType(values[0]);
  return properties ? 'object' : 'string';
}

export function guessType(value: unknown): string {
  if (value === undefined || value === null) return 'null';
  if (Array.isArray(value)) return 'array';
  return typeof value;
}

export const isFixedItems = ({ items }: JsonSchema): boolean => Array.isArray(items);

export const allowAdditionalItems = (schema: JsonSchema): boolean =>
  isFixedItems(schema) && isObject(schema.additionalItems);

/** Whether the entries are picked, each at most once, from the options that the item schema lists. */
export function isMultiSelect({ items, uniqueItems }: JsonSchema): boolean {
  if (!uniqueItems || !isObject(items)) return false;
  const { enum: values, oneOf } = items;
  return Array.isArray(values) || (oneOf?.every((option) => option.const !== undefined) ?? false);
}

export const isFilesArray = ({ items }: JsonSchema): boolean =>
  isObject(items) && items.type === 'string' && items.format === 'data-url';

export interface EnumOption {
  label: string;
  value: unknown;
}

/** The options of a field whose schema lists its values. */
export function optionsList({ enum: values, enumNames, oneOf }: JsonSchema): EnumOption[] {
  if (values) return values.map((value, at) => ({ value, label: enumNames?.[at] ?? String(value) }));
  return (oneOf ?? []).map((option) => ({ value: option.const, label: option.title ?? String(option.const) }));
}

/** Bounds and step of a numeric input. */
export const rangeSpec = ({ minimum, maximum, multipleOf }: JsonSchema) => ({
  ...(minimum !== undefined && { min: minimum }),
  ...(maximum !== undefined && { max: maximum }),
  ...(multipleOf !== undefined && { step: multipleOf }),
});
