import type { Stage } from './contract';

/** Finds the documents with these fields, but for the one that asks. */
export function sameValues(fields: Record<string, unknown>, own?: unknown): { stages: Stage[] } {
  const held = Object.entries(fields).map(([name, value]) => [`content.formData.${name}`, { $eq: value ?? null }]);
  return { stages: [{ $match: { ...Object.fromEntries(held), ...(own ? { uniqueId: { $ne: own } } : {}) } }] };
}
