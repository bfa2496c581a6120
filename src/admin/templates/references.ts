import { get, mergeWith, omitBy, set, uniq } from 'lodash-es';
import { rowSchemas } from './fields';
import type { DocumentSchema, FieldSchema, TemplateRecord } from './types';

/** Gives a field of another template; nothing when either doesn't exist. */
type FindField = (templateCode: string, field: string) => Promise<FieldSchema | undefined>;

/** Puts the referenced fields in the place of the references, so that forms and lists never meet one. */
export async function resolveReferences(schema: DocumentSchema, find: FindField): Promise<DocumentSchema> {
  return resolveNode(schema, find, []);
}

async function resolveNode<N extends DocumentSchema | FieldSchema>(
  node: N,
  find: FindField,
  trail: string[],
): Promise<N> {
  if (!node.properties && !node.items) return node;
  const resolved = { ...node };
  if (node.items) {
    const rows = await Promise.all(rowSchemas(node).map(async (row) => (await resolveField(row, find, trail)) ?? {}));
    resolved.items = (Array.isArray(node.items) ? rows : rows[0]) as FieldSchema;
  }
  if (node.properties) {
    const fields = await Promise.all(
      Object.entries(node.properties).map(
        async ([name, field]) => [name, await resolveField(field, find, trail)] as const,
      ),
    );
    const found = fields.filter((entry): entry is [string, FieldSchema] => entry[1] !== undefined);
    resolved.properties = Object.fromEntries(found);
    // A form must not insist on a field that it can't show.
    const lost = new Set(fields.filter(([, field]) => !field).map(([name]) => name));
    if (lost.size) resolved.required = node.required?.filter((name) => !lost.has(name));
  }
  return resolved;
}

async function resolveField(field: FieldSchema, find: FindField, trail: string[]): Promise<FieldSchema | undefined> {
  if (field.type !== 'refField') return resolveNode(field, find, trail);
  const { refSchema = '', refField = '' } = field;
  const step = `${refSchema}.${refField}`;
  const target = trail.includes(step) ? undefined : await find(refSchema, refField);
  if (!target) {
    console.error(`引用的字段不存在或循环引用: ${[...trail, step].join(' → ')}`);
    return undefined;
  }
  const definition = await resolveField(target, find, [...trail, step]);
  return definition && layOver(definition, field);
}

/**
 * What a reference stands for: what it says itself (its place, its label) laid over the referenced field, and its
 * `overwrite` over both. A list there holds only the changed elements, each at its position, with nothing in place of the
 * others; those in `wholeLists` replace the list of the referenced field.
 */
export function layOver(definition: FieldSchema, reference: FieldSchema): FieldSchema {
  const { type: _, refSchema: __, refField: ___, overwrite, wholeLists = [], ...own } = reference;
  const stated = omitBy(own, (value) => value === '');
  const field: FieldSchema = mergeWith({}, definition, stated, overwrite, (before, value, ____, holder) =>
    value === null && Array.isArray(holder) ? before : undefined,
  );
  for (const path of wholeLists) set(field, path, get(overwrite, path));
  return field;
}

/** By the field that is referred to. */
type Referring = ReadonlyMap<string, readonly TemplateRecord[]>;

/** Whoever shows the references of a whole template asks about each of its fields. */
const indexes = new WeakMap<readonly TemplateRecord[], ReadonlyMap<string, Referring>>();

const NOTHING: Referring = new Map();
const NOBODY: readonly TemplateRecord[] = [];

/** The fields of a template that others refer to, each with those others. */
export function referencesTo(templateCode: string, templates: readonly TemplateRecord[]): Referring {
  const index = indexes.get(templates) ?? indexOf(templates);
  indexes.set(templates, index);
  return index.get(templateCode) ?? NOTHING;
}

/** The templates that refer to a field of a template; to any of its fields when none is named. */
export function findReferencedSchema(
  templateCode: string,
  field: string | undefined,
  templates: readonly TemplateRecord[],
): readonly TemplateRecord[] {
  const referring = referencesTo(templateCode, templates);
  return field === undefined ? uniq([...referring.values()].flat()) : (referring.get(field) ?? NOBODY);
}

function indexOf(templates: readonly TemplateRecord[]): ReadonlyMap<string, Referring> {
  const index = new Map<string, Map<string, TemplateRecord[]>>();
  for (const template of templates) {
    for (const { refSchema = '', refField = '' } of referencesIn(template.content.schema ?? {})) {
      const fields = index.get(refSchema) ?? new Map<string, TemplateRecord[]>();
      index.set(refSchema, fields.set(refField, uniq([...(fields.get(refField) ?? []), template])));
    }
  }
  return index;
}

function* referencesIn(node: DocumentSchema | FieldSchema): Generator<FieldSchema> {
  if (node.type === 'refField') yield node;
  for (const field of Object.values(node.properties ?? {})) yield* referencesIn(field);
  for (const row of rowSchemas(node)) yield* referencesIn(row);
}
