import { cloneDeep, get, set } from 'lodash-es';
import { knownGroup } from '@/admin/access/Rbac';
import type { ParamsState } from '@/admin/params/models/params';
import { isEmptyValue } from '@/core/values';
import type { Row } from './rows';

/** By the path of a field what its values are: the ids of organisations, or codes of a parameter type. */
export type TransformConfig = Readonly<Record<string, unknown>>;

const paramTypeOf = (conversion: unknown) =>
  Array.isArray(conversion) && conversion[0] === 'param' ? String(conversion[1]) : undefined;

export const paramTypesIn = (config: TransformConfig): string[] =>
  Object.values(config).flatMap((conversion) => paramTypeOf(conversion) ?? []);

/** A copy of the rows with names in place of ids and codes. Those of parameters come with the component that shows them. */
export async function transform<R extends Row>(
  rows: readonly R[],
  transformConfig: TransformConfig,
  component?: { props: { params: ParamsState } },
): Promise<R[]> {
  const copies = cloneDeep(rows) as R[];
  for (const [path, conversion] of Object.entries(transformConfig)) {
    const paramType = paramTypeOf(conversion);
    const nameOf = async (value: unknown) => {
      if (conversion === 'group') return (await knownGroup(String(value)))?.organizationName ?? value;
      if (!paramType || !component) return value;
      const item = component.props.params[paramType]?.find(({ name }) => name === value);
      return item?.title ?? (isEmptyValue(value) || value === 0 ? '' : value);
    };
    await Promise.all(copies.map(async (row) => set(row, path, await nameOf(get(row, path)))));
  }
  return copies;
}
