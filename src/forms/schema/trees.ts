/** The ids and the paths of a form's fields, as trees that follow the data. */
import { retrieveSchema } from './references';
import { type Definitions, isObject, type JsonSchema } from './types';

interface IdTree {
  $id: string;
  [property: string]: IdTree | string;
}
interface PathTree {
  $name: string;
  [property: string]: PathTree | string;
}

/**
 * A property's id is its parent's id, an underscore and its name: in a form "root", city within
 * address gets root_address_city. References and dependencies are resolved against the data before
 * that.
 */
export function toIdSchema(
  schema: JsonSchema,
  id: string | null | undefined,
  definitions: Definitions,
  formData: unknown = {},
  idPrefix = 'root',
): IdTree {
  const $id = id || idPrefix;
  if (schema.$ref || schema.dependencies) {
    return toIdSchema(retrieveSchema(schema, definitions, formData), $id, definitions, formData, idPrefix);
  }
  const { items, properties = {} } = schema;
  // A list takes over the tree of its inline item schema under its own id, without a level for
  // rows. Items behind a $ref aren't followed here.
  if (isObject(items) && !items.$ref) {
    return toIdSchema(items, $id, definitions, formData, idPrefix);
  }
  if (schema.type !== 'object') return { $id };
  const children = Object.entries(properties).map(([name, property]) => [
    name,
    toIdSchema(property, `${$id}_${name}`, definitions, entryOf(formData, name), idPrefix),
  ]);
  // $id comes last, so a property of that name can't replace the node's own id.
  return { ...Object.fromEntries(children), $id };
}

export function toPathSchema(
  schema: JsonSchema,
  name = '',
  definitions: Definitions = {},
  formData: unknown = {},
): PathTree {
  if (schema.$ref || schema.dependencies) {
    return toPathSchema(retrieveSchema(schema, definitions, formData), name, definitions, formData);
  }
  const { items, properties = {} } = schema;
  // Each row of a list gets a level by its index. A row beyond a tuple's schemas counts as having
  // an empty schema.
  const children =
    items && Array.isArray(formData)
      ? formData.map((row, at) => [String(at), Array.isArray(items) ? items[at] : items, row] as const)
      : Object.entries(properties).map(([key, property]) => [key, property, entryOf(formData, key)] as const);
  const trees = children.map(([key, child, data]) => [
    key,
    toPathSchema(child ?? {}, `${name}.${key}`, definitions, data),
  ]);
  // The root's name is empty, so a path is built as ".rows.0" and loses its leading dot here.
  return { ...Object.fromEntries(trees), $name: name.replace(/^\./, '') };
}

const entryOf = (formData: unknown, name: string) => (isObject(formData) ? formData[name] : undefined);
