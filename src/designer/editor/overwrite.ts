import { isEqual, isPlainObject, mergeWith, uniqWith } from 'lodash-es';
import type { FieldSchema } from '@/admin/templates/types';
import type { KeyPath, SchemaNode } from '../contract';

type Tree = Record<string, unknown>;

/**
 * The reference to a field, with what the user has changed in that field's settings. The template that holds the field
 * isn't touched. Keys that were taken out say nothing; a changed list is stored whole, so that its rows can go.
 */
export function withChanges(reference: FieldSchema, before: SchemaNode, after: SchemaNode): FieldSchema {
  const changes = difference(before, after);
  const lists = [...listsIn(changes, [])];
  if (!Object.keys(changes).length) return reference;
  return {
    ...reference,
    overwrite: mergeWith({}, reference.overwrite, changes, (_, value) => (Array.isArray(value) ? value : undefined)),
    ...(lists.length > 0 && { wholeLists: uniqWith([...(reference.wholeLists ?? []), ...lists], isEqual) }),
  };
}

function difference(before: Tree, after: Tree): Tree {
  const changes: Tree = {};
  for (const [key, value] of Object.entries(after)) {
    const old = before[key];
    if (isEqual(old, value)) continue;
    if (!isTree(old) || !isTree(value)) changes[key] = value;
    else {
      const inside = difference(old, value);
      if (Object.keys(inside).length) changes[key] = inside;
    }
  }
  return changes;
}

const isTree = (value: unknown): value is Tree => isPlainObject(value);

function* listsIn(changes: Tree, path: KeyPath): Generator<KeyPath> {
  for (const [key, value] of Object.entries(changes)) {
    if (Array.isArray(value)) yield [...path, key];
    else if (isTree(value)) yield* listsIn(value, [...path, key]);
  }
}
