/** The values that a schema itself gives to empty entries. */
import {
  findSchemaDefinition,
  getMatchingOption,
  mergeObjects,
  resolveDependencies,
  retrieveSchema,
} from './references';
import {
  type DataRecord,
  type Definitions,
  getSchemaType,
  isFixedItems,
  isMultiSelect,
  isObject,
  type JsonSchema,
} from './types';

/** The form's data completed with the defaults of its schema; the data's own values win. */
export function getDefaultFormState(
  schema: JsonSchema,
  formData?: unknown,
  definitions: Definitions = {},
  includeUndefined = false,
): unknown {
  if (!isObject(schema)) throw new Error(`Invalid schema: ${String(schema)}`);
  // References and dependencies are resolved against the data first, because the data decide which
  // properties exist to have defaults.
  const resolved = retrieveSchema(schema, definitions, formData);
  const defaults = computeDefaults(resolved, schema.default, definitions, formData, includeUndefined);
  if (formData === undefined) return defaults;
  if (isObject(formData)) return mergeObjects(defaults ?? {}, formData);
  // 0 and false are values and stay; an empty string or null gives way to the defaults.
  return formData === 0 || formData === false ? formData : formData || defaults;
}

/**
 * Works down the schema, handing each property its share of the parent's defaults. A default at
 * the property itself goes before the one handed down: with a: 1 from the parent and 2 at a, the
 * result is 2.
 */
export function computeDefaults(
  schema: JsonSchema,
  parentDefaults: unknown,
  definitions: Definitions = {},
  rawFormData: unknown = {},
  includeUndefined = false,
): unknown {
  const formData = isObject(rawFormData) ? rawFormData : {};
  const again = (other: JsonSchema, defaults: unknown, data: unknown = formData) =>
    computeDefaults(other, defaults, definitions, data, includeUndefined);
  let current = schema;
  let defaults = parentDefaults;

  // Only the first branch that applies is taken, so the order matters: a default that stands
  // beside a $ref is used and the reference is not followed.
  if (isObject(defaults) && isObject(schema.default)) defaults = mergeObjects(defaults, schema.default);
  else if ('default' in schema) defaults = schema.default;
  else if (schema.$ref) return again(findSchemaDefinition(schema.$ref, definitions), defaults);
  else if (schema.dependencies) return again(resolveDependencies(schema, definitions, formData), defaults);
  else if (isFixedItems(schema)) defaults = (schema.items as JsonSchema[]).map((item) => again(item, undefined));
  else {
    // The choice is made without data, so it doesn't depend on what was entered; when no
    // alternative fits, the first is taken.
    const options = schema.oneOf ?? schema.anyOf;
    if (options) current = options[getMatchingOption(undefined, options, definitions)] ?? schema;
  }
  defaults ??= current.default;

  switch (getSchemaType(current)) {
    case 'object': {
      const entries = Object.entries(current.properties ?? {}).map(([name, property]) => [
        name,
        again(property, isObject(defaults) ? defaults[name] : undefined, formData[name]),
      ]);
      // Names without a default are left out unless includeUndefined is set, so an object without
      // defaults yields an empty record and not undefined.
      return Object.fromEntries(entries.filter(([, value]) => includeUndefined || value !== undefined));
    }
    case 'array':
      return fillUp(current, defaults, (item) => again(item, undefined));
    default:
      return defaults;
  }
}

/** A list that needs a number of rows starts with as many. */
function fillUp(schema: JsonSchema, defaults: unknown, defaultOf: (item: JsonSchema) => unknown): unknown {
  const { minItems, items, additionalItems } = schema;
  if (!minItems) return defaults;
  const rows = Array.isArray(defaults) ? defaults : [];
  // Options to pick from get no filler rows, as those would be choices that nobody made.
  if (isMultiSelect(schema) || rows.length >= minItems) return rows;
  // When items is a list of schemas by position, the rows beyond it follow additionalItems.
  const filler = (Array.isArray(items) ? additionalItems : items) as JsonSchema | undefined;
  // With minItems 3 and one default row, two are added; without a schema for them they are
  // undefined.
  const missing = Array.from({ length: minItems - rows.length }, () =>
    isObject(filler) ? defaultOf(filler) : undefined,
  );
  return [...rows, ...missing];
}

/** Data with the defaults of their schema in the places that are missing, for a form that is about to be drawn. */
export function completeWithDefaults(schema: JsonSchema, data: DataRecord): DataRecord {
  const completed = getDefaultFormState(schema, data, schema.definitions) as DataRecord;
  // Only top-level names are compared, and an empty record doesn't count as a default.
  const isNew = ([name, value]: [string, unknown]) =>
    data[name] === undefined && value !== undefined && !(isObject(value) && !Object.keys(value).length);
  const entries = Object.entries(completed).filter(isNew);
  // When nothing is to be added the same object comes back, so a caller can tell by identity that
  // nothing changed.
  return entries.length ? { ...data, ...Object.fromEntries(entries) } : data;
}
