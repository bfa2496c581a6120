import type { SchemaType } from '@/admin/templates/types';
import type { SchemaNode } from '../contract';

/** The schema of an example document. The rows of a list may differ: together they tell which fields there are. */
export function schemaOf(...examples: readonly unknown[]): SchemaNode {
  const known = examples.filter((example) => example !== null && example !== undefined);
  const [first] = known;
  if (Array.isArray(first)) return { type: 'array', items: schemaOf(...known.filter(Array.isArray).flat()) };
  if (typeof first !== 'object') return { type: typeNames.get(typeof first) ?? 'string' };
  const records = known.filter((example): example is Record<string, unknown> => typeof example === 'object');
  const names = [...new Set(records.flatMap(Object.keys))];
  return {
    type: 'object',
    properties: Object.fromEntries(
      names.map((name, orderNum) => [name, { ...schemaOf(...records.map((record) => record[name])), orderNum }]),
    ),
  };
}

const typeNames = new Map<string, SchemaType>([
  ['number', 'number'],
  ['boolean', 'boolean'],
]);
