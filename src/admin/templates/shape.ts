import { isPlainObject } from 'lodash-es';

/** Where a schema holds something else than a field: the names from the top down, empty for the schema itself. */
export function misshapen(node: unknown, path = ''): string | undefined {
  if (!isPlainObject(node)) return path;
  const { properties, items } = node as { properties?: unknown; items?: unknown };
  const below = (name: string) => (path ? `${path}.${name}` : name);
  if (properties && typeof properties !== 'object') return below('properties');
  const fields = [...Object.entries(properties ?? {}), ...(items ? [['items', items] as const] : [])];
  for (const [name, field] of fields) {
    const wrong = misshapen(field, below(name));
    if (wrong !== undefined) return wrong;
  }
}
