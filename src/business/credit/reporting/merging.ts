/** What becomes of the author's work in rows that are read anew. */
import { merge } from 'lodash-es';

interface Row {
  uniqueId?: string;
  /** Made by the system; rows that somebody has added lack it. */
  sysCreate?: boolean;
}

/**
 * Fresh rows with what people wrote into them before, and their own rows at the end. Rows that the system had made go when
 * it no longer makes them.
 */
export function mergedRows<R extends Row>(before: readonly R[] = [], fresh: readonly R[] = []): R[] {
  const known = new Map(before.map((row) => [row.uniqueId, row]));
  const read = new Set(fresh.map(({ uniqueId }) => uniqueId));
  const own = before.filter(({ uniqueId, sysCreate }) => !sysCreate && !read.has(uniqueId));
  return [...fresh.map((row) => merge({}, known.get(row.uniqueId), row)), ...own];
}

export interface Condition {
  id: number;
  select: boolean;
  /** What the system has ticked: whoever ticks otherwise has decided so. */
  proposed?: boolean;
}

export const keptTicks = (before: readonly Condition[] = [], fresh: readonly Condition[] = []): Condition[] =>
  fresh.map((condition) => {
    const own = before.find(({ id }) => id === condition.id);
    const isDecided = own && own.select !== own.proposed;
    return { ...condition, proposed: condition.select, select: isDecided ? own.select : condition.select };
  });
