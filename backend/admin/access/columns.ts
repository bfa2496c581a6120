/** The columns of lists that roles can be kept from seeing. They belong to the permission that opens the list. */

import { type Role, recordsOf, rolesHolding } from '@backend/server/access';
import type { Call, Store } from '@backend/server/contract';
import { omit } from 'lodash-es';
import { leavesOf } from '@/core/trees';

export interface Resource {
  id: string;
  /** The field that the column shows. */
  code: string;
  name: string;
  sort?: number;
  children?: Resource[];
}

export const resourcesOf = (store: Store, functionString: string): Resource[] =>
  (recordsOf(store, 'sys_permission').find((one) => one.functionString === functionString)?.dataResources ??
    []) as Resource[];

export const hiddenOf = (role: Role & { hiddenColumns?: Record<string, string[]> }, functionString: string): string[] =>
  role.hiddenColumns?.[functionString] ?? [];

/** The columns that at least one of the user's roles shows. */
export function columnsOf({ store, user }: Pick<Call, 'store' | 'user'>, functionString: string): Resource[] {
  const holders = rolesHolding(store, user.roleCodes, functionString);
  return leavesOf(resourcesOf(store, functionString)).filter(({ id }) =>
    holders.some((role) => !hiddenOf(role, functionString).includes(id)),
  );
}

/**
 * The rows of a list with all fields that the user may see there: one that a row lacks would hide the column. Whoever
 * can't open the list only chooses among its records, by their names.
 */
export function shownColumns<R extends object>(
  call: Pick<Call, 'store' | 'user'>,
  functionString: string,
  rows: readonly R[],
): Partial<R>[] {
  if (!call.user.may(functionString)) return [...rows];
  const shown = columnsOf(call, functionString).map(({ code }) => code);
  const all = leavesOf(resourcesOf(call.store, functionString)).map(({ code }) => code);
  const hidden = all.filter((code) => !shown.includes(code));
  const none = Object.fromEntries(shown.map((code) => [code, null]));
  return rows.map((row) => ({ ...none, ...(omit(row, hidden) as Partial<R>) }));
}
