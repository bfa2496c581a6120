import { isPlainObject } from 'lodash-es';

/** Where a schema holds something else than a field: the names from the top down, empty for the schema itself. */
export function misshapen(node: unknown, path = ''): string | undefined {
  if (!isPlainObject(node)) return path;
  const { properties, items } = node as { properties?: unknown; items?: unknown };
  const below = (name: string) => (path ? `${path}.${name}` : name);
  if (properties && typeof properties !== 'object') return below('properties');
  // Lists may describe each of their first rows by a schema of its own.
  const rows = Array.isArray(items)
    ? items.map((row, at) => [`items.${at}`, row] as const)
    : [['items', items] as const];
  const fields = [...Object.entries(properties ?? {}), ...(items ? rows : [])];
  for (const [name, field] of fields) {
    const wrong = misshapen(field, below(name));
    if (wrong !== undefined) return wrong;
  }
}
