/** Resolves what a schema says by reference or by condition: `$ref`, `dependencies`, keys that only the data have. */
import { cloneDeep, mergeWith } from 'lodash-es';
import {
  ADDITIONAL_PROPERTY_FLAG,
  type DataRecord,
  type Definitions,
  guessType,
  isObject,
  type JsonSchema,
} from './types';
import { isValid } from './validator';

/** A deep merge in which the second record's values win; lists are taken whole. */
export const mergeObjects = <T extends object>(one: T, other: object): T =>
  mergeWith(cloneDeep(one), other, (_, value: unknown) => (Array.isArray(value) ? value : undefined)) as T;

/** The same for schemas, whose required names add up. */
export function mergeSchemas(one: JsonSchema, other: JsonSchema): JsonSchema {
  const merged = mergeObjects(one, other);
  const required = [...new Set([...(one.required ?? []), ...(other.required ?? [])])];
  return required.length ? { ...merged, required } : merged;
}

/** Whether the shape of the form depends on its data. */
export const isConditional = ({ $ref, dependencies, additionalProperties }: JsonSchema): boolean =>
  Boolean($ref || dependencies || additionalProperties);

/** The schema as it stands for the data: references followed, dependencies applied, extra keys listed. */
export function retrieveSchema(schema: JsonSchema, definitions: Definitions = {}, formData: unknown = {}): JsonSchema {
  const data = isObject(formData) ? formData : {};
  const resolved = resolveSchema(schema, definitions, data);
  const { additionalProperties } = resolved;
  const isOpen = additionalProperties !== undefined && additionalProperties !== false;
  return isOpen ? stubExistingAdditionalProperties(resolved, definitions, data) : resolved;
}

function resolveSchema(schema: JsonSchema, definitions: Definitions, formData: DataRecord): JsonSchema {
  if (schema.$ref) return resolveReference(schema, definitions, formData);
  return schema.dependencies ? resolveDependencies(schema, definitions, formData) : schema;
}

/** What stands beside the reference is laid over the schema that it leads to. */
export function resolveReference(
  { $ref = '', ...own }: JsonSchema,
  definitions: Definitions,
  formData: unknown,
): JsonSchema {
  return retrieveSchema({ ...findSchemaDefinition($ref, definitions), ...own }, definitions, formData);
}

export function resolveDependencies(
  { dependencies = {}, ...schema }: JsonSchema,
  definitions: Definitions,
  formData: DataRecord,
): JsonSchema {
  return processDependencies(dependencies, schema, definitions, formData);
}

const ROOT = '#/definitions/';

export function findSchemaDefinition($ref: string, definitions: Definitions = {}): JsonSchema {
  const missing = () => new Error(`Could not find a definition for ${$ref}.`);
  if (!$ref.startsWith(ROOT)) throw missing();
  const steps = $ref.slice(ROOT.length).split('/');
  let current: unknown = definitions;
  const followed = new Set<string>([$ref]);
  const follow = () => {
    while (isObject(current) && typeof current.$ref === 'string') {
      if (followed.has(current.$ref)) throw missing();
      followed.add(current.$ref);
      current = findSchemaDefinition(current.$ref, definitions);
    }
  };
  for (const step of steps) {
    follow();
    const key = step.replaceAll('~1', '/').replaceAll('~0', '~');
    if (!isObject(current) || !Object.hasOwn(current, key)) throw missing();
    current = current[key];
  }
  return current as JsonSchema;
}

/** Lists the keys that only the data have, each with the type that the schema gives them or their value has. */
export function stubExistingAdditionalProperties(
  schema: JsonSchema,
  definitions: Definitions,
  formData: DataRecord,
): JsonSchema {
  const { additionalProperties: extra } = schema;
  const entryFor = (value: unknown): JsonSchema => {
    if (isObject(extra) && extra.$ref) return retrieveSchema({ $ref: extra.$ref as string }, definitions, formData);
    return isObject(extra) && extra.type ? { ...extra } : { type: guessType(value) };
  };
  const properties = { ...schema.properties };
  for (const [key, value] of Object.entries(formData)) {
    // The system's own marks, such as "_isValidate", are no entries of the user's.
    if (!Object.hasOwn(properties, key) && !key.startsWith('_'))
      properties[key] = { ...entryFor(value), [ADDITIONAL_PROPERTY_FLAG]: true };
  }
  return { ...schema, properties };
}

/** Applies the dependencies whose keys have a value, one after the other, each to the result of the one before. */
export function processDependencies(
  dependencies: NonNullable<JsonSchema['dependencies']>,
  resolved: JsonSchema,
  definitions: Definitions,
  formData: DataRecord,
): JsonSchema {
  const key = Object.keys(dependencies).find(
    (name) => formData[name] !== undefined && (!resolved.properties || name in resolved.properties),
  );
  if (key === undefined) return resolved;
  const { [key]: dependency, ...rest } = dependencies;
  const applied = Array.isArray(dependency)
    ? withDependentProperties(resolved, dependency)
    : withDependentSchema(resolved, definitions, formData, key, dependency as JsonSchema);
  return processDependencies(rest, applied, definitions, formData);
}

export const withDependentProperties = (schema: JsonSchema, names: readonly string[] = []): JsonSchema => ({
  ...schema,
  required: [...new Set([...(schema.required ?? []), ...names])],
});

export function withDependentSchema(
  schema: JsonSchema,
  definitions: Definitions,
  formData: DataRecord,
  dependencyKey: string,
  dependencyValue: JsonSchema,
): JsonSchema {
  const { oneOf, ...dependent } = retrieveSchema(dependencyValue, definitions, formData);
  const merged = mergeSchemas(schema, dependent);
  if (oneOf === undefined) return merged;
  if (!Array.isArray(oneOf)) throw new Error(`invalid: it is some ${typeof oneOf} instead of an array`);
  const options = oneOf.map((option) => (option.$ref ? resolveReference(option, definitions, formData) : option));
  return withExactlyOneSubschema(merged, definitions, formData, dependencyKey, options);
}

/** Merges the one option that fits the value of the key on which it depends. */
export function withExactlyOneSubschema(
  schema: JsonSchema,
  definitions: Definitions,
  formData: DataRecord,
  dependencyKey: string,
  options: readonly JsonSchema[],
): JsonSchema {
  const fitting = options.filter(({ properties }) => {
    const condition = properties?.[dependencyKey];
    return condition && isValid(formData, { type: 'object', properties: { [dependencyKey]: condition } }, definitions);
  });
  const [option] = fitting;
  if (!option || fitting.length !== 1) {
    console.warn("ignoring oneOf in dependencies because there isn't exactly one subschema that is valid");
    return schema;
  }
  const { [dependencyKey]: _, ...properties } = option.properties ?? {};
  return mergeSchemas(schema, retrieveSchema({ ...option, properties }, definitions, formData));
}

/** The index of the first of several alternatives that the data fit, 0 when none does. */
export function getMatchingOption(
  formData: unknown,
  options: readonly JsonSchema[],
  definitions: Definitions = {},
): number {
  const matching = options.findIndex((option) => {
    const names = Object.keys(option.properties ?? {});
    if (!names.length) return isValid(formData, option, definitions);
    // Any entry of the alternative speaks for it: its form may not be filled in yet.
    const { required: _, ...loose } = option;
    const anyEntry = { anyOf: names.map((name) => ({ required: [name] })) };
    const extended = loose.anyOf ? { ...loose, allOf: [...(loose.allOf ?? []), anyEntry] } : { ...loose, ...anyEntry };
    return isValid(formData, extended, definitions);
  });
  return Math.max(matching, 0);
}
