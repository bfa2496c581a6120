/** The columns of lists that roles can be kept from seeing. They belong to the permission that opens the list. */

import { leavesOf } from '@/core/trees';
import { recordsOf } from './access';
import type { Store } from './contract';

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

/** Rows with all fields of their list: one that a row lacks would hide the column. */
export function withAllColumns<R extends object>(store: Store, functionString: string, rows: readonly R[]): R[] {
  const none = Object.fromEntries(leavesOf(resourcesOf(store, functionString)).map(({ code }) => [code, null]));
  return rows.map((row) => ({ ...none, ...row }));
}
