import { merge, omitBy } from 'lodash-es';
import type { DocumentSchema, FieldSchema } from './types';

/** Gives a field of another template; nothing when either doesn't exist. */
type FindField = (templateCode: string, field: string) => Promise<FieldSchema | undefined>;

/**
 * Puts the referenced fields in the place of the references, so that forms and lists never meet one. What the reference
 * says itself (its place, its label) is laid over the referenced field, and its `overwrite` over both.
 */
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
  if (node.items) resolved.items = (await resolveField(node.items, find, trail)) ?? {};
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
  const { type: _, refSchema = '', refField = '', overwrite, ...own } = field;
  const step = `${refSchema}.${refField}`;
  const target = trail.includes(step) ? undefined : await find(refSchema, refField);
  if (!target) {
    console.error(`引用的字段不存在或循环引用: ${[...trail, step].join(' → ')}`);
    return undefined;
  }
  const definition = await resolveField(target, find, [...trail, step]);
  return (
    definition &&
    merge(
      {},
      definition,
      omitBy(own, (value) => value === ''),
      overwrite,
    )
  );
}
