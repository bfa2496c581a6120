/**
 * Values and pictures that templates use and no record holds. An area computes its own in `documentValues.ts`, by the
 * code of the template; what stands under "*" counts for all of them.
 *
 *   export const documents: Documents = {
 *     leaseContract: {
 *       totalRent: ({ rows }) => formatAmount(sumOf(rows('rents'), 'rent')),
 *       firstDueDate: ({ rows }) => rows('rents')[0]?.dueDate,
 *     },
 *   };
 */
import type { Call } from '@backend/server/contract';
import type { Asked } from './making';
import type { Values } from './values';

export interface Facts {
  /** The stored values of the record that fills the template, with its `id`. */
  record: Values;
  /** The rows of one of its lists, or of a list that the template declares. */
  rows: (list: string) => Values[];
  call: Call;
  asked: Asked;
}

/** With a `fileName`, several of a kind are told apart in an archive. */
export type Documents = Record<string, Record<string, (facts: Facts) => unknown>>;

const EVERYWHERE = '*';

const all: Documents = {};
for (const own of Object.values(
  import.meta.glob<Documents>(['/backend/**/documentValues.ts', '/backend/**/documentValues/*.ts'], {
    eager: true,
    import: 'documents',
  }),
)) {
  for (const [code, values] of Object.entries(own)) {
    if (all[code]) throw new Error(`two areas compute values for the template "${code}"`);
    all[code] = values;
  }
}

export const computedFor = (templateSign: string): Documents[string] => ({ ...all[EVERYWHERE], ...all[templateSign] });
