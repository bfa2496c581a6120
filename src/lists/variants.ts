/** Templates can hold several sets of columns and queries, `displayColumns1`, `command1` and so on. */
import type { ListSchema } from '@/admin/templates/types';
import type { QueryListHandle } from './contract';

const SETS = ['displayColumns', 'exportDisplayColumns', 'command'] as const;

/** Shows one of them. What the template doesn't have in it stays as it is. */
export async function showVariant(list: QueryListHandle, variant: number): Promise<void> {
  const { schema } = list.state;
  if (!schema?.listSchema) return;
  const { listSchema } = schema;
  const found = SETS.flatMap((name) => {
    const own = (listSchema as Record<string, unknown>)[`${name}${variant}`];
    return own === undefined ? [] : [[name, own] as const];
  });
  const shown: ListSchema = { ...listSchema, ...Object.fromEntries(found) };
  // Other screens draw the same template: this list gets a copy.
  await new Promise<void>((done) => list.setState({ schema: { ...schema, listSchema: shown } }, done));
}
