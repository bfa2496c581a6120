import type { Stage } from '@backend/server/contract';
import { isEqual, isUndefined, omit, omitBy } from 'lodash-es';

/** Finds the documents with these fields, but for the one that asks. */
export function sameValues(fields: Record<string, unknown>, own?: unknown): { stages: Stage[] } {
  const held = Object.entries(fields).map(([name, value]) => [`content.formData.${name}`, { $eq: value ?? null }]);
  return { stages: [{ $match: { ...Object.fromEntries(held), ...(own ? { uniqueId: { $ne: own } } : {}) } }] };
}

/** Whether documents say the same, but for some fields. */
export function sameBut(names: readonly string[], one: object, other: object): boolean {
  const rest = (fields: object) => omitBy(omit(fields, names), isUndefined);
  return isEqual(rest(one), rest(other));
}
