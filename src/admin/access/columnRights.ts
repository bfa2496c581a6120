import { leavesOf } from '@/core/trees';
import type { DataResource } from './types';

type Hidden = { [code: string]: string | Hidden };

export const shownIn = (columns: readonly DataResource[]): string[] =>
  leavesOf(columns).flatMap(({ id, isChecked }) => (isChecked ? [id] : []));

/** The columns that aren't shown, as the service keeps them: each code with its id, inside of groups with theirs. */
export function hiddenIn(columns: readonly DataResource[], shown: ReadonlySet<string>): Hidden {
  const entries = columns.flatMap(({ id, code, children }): [string, string | Hidden][] => {
    if (!children.length) return shown.has(id) ? [] : [[code, id]];
    const hidden = hiddenIn(children, shown);
    return Object.keys(hidden).length ? [[code, { _id: id, ...hidden }]] : [];
  });
  return Object.fromEntries(entries);
}
