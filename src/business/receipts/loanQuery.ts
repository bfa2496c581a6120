import type { QueryListHandle, QueryOptions } from '@/lists/contract';

/** Which of the template's queries and columns belong to a kind of business. */
const VARIANTS: Readonly<Record<string, 1 | 2>> = { lease: 1, Manufacturer: 2 };

/** Each kind of business has loans and columns of its own. Without one the list stays with the last. */
export async function queryByBusiness(list: QueryListHandle, options?: QueryOptions): Promise<void> {
  const { schema } = list.state;
  const variant = VARIANTS[String(list.queryFormData.businessType ?? '')];
  if (schema?.listSchema && variant) {
    const { listSchema } = schema;
    const command = listSchema[`command${variant}`] as typeof listSchema.command;
    const displayColumns = listSchema[`displayColumns${variant}`] as typeof listSchema.displayColumns;
    // Other screens draw the same template: this list gets a copy.
    const changed = { ...schema, listSchema: { ...listSchema, command, displayColumns } };
    await new Promise<void>((done) => list.setState({ schema: changed }, done));
  }
  await list.onQuery(options);
}
