import { trStr } from '@/core/utilsI18n';
import type { ListColumn } from '@/lists/contract';
import type { ColumnEntry } from './types';

/**
 * The columns of an access list: those that the user's roles may see (`permission/getAllColumn`) and that the rows
 * have, in their order. `own` draws single fields in another way.
 */
export function authorizedColumns<R extends object>(
  entries: readonly ColumnEntry[] = [],
  rows: readonly R[] = [],
  own: Readonly<Record<string, Partial<ListColumn<R>>>> = {},
): ListColumn<R>[] {
  const first = rows[0] ?? {};
  return entries
    .filter(({ code }) => Object.hasOwn(first, code))
    .sort((one, other) => one.sort - other.sort)
    .map(({ code, name, sort }) => ({ title: trStr(name), dataIndex: code, key: code, sort, ...own[code] }));
}
