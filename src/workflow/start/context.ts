/** Makes the context of a new process from what a start page has gathered, as the stored configuration says. */
import { evaluate, findPropValue } from '@/core/expressions';
import { getState } from '@/core/store';
import { signedInUser } from '@/core/user';

/** What was chosen or filled in. The first record also holds the search values and those of the dialog. */
export type StartRecord = Record<string, unknown>;

export function contextFrom(
  map: Readonly<Record<string, unknown>> = {},
  records: readonly StartRecord[],
): Record<string, string> {
  return Object.fromEntries(Object.entries(map).map(([key, source]) => [key, resolve(key, source, records)]));
}

/**
 * A source is a constant ("C:…"), an expression ("$:…"), a path in the first record, a list of one path for the values
 * of all records, or "rolecode" and codes, of which the first that the user holds counts.
 */
function resolve(key: string, source: unknown, records: readonly StartRecord[]): string {
  if (typeof source === 'string') {
    if (source.startsWith('C:')) return source.slice(2);
    if (source.startsWith('$:'))
      return textOf(evaluate(source.slice(2), { key, records, path: source, user: getState() }));
    return textOf(findPropValue(records[0], source));
  }
  if (!Array.isArray(source)) return '';
  const [first, ...others] = source as unknown[];
  if (!others.length) return JSON.stringify(records.map((record) => findPropValue(record, String(first)) ?? null));
  const codes = signedInUser().userRole?.map(({ code }) => code) ?? [];
  return first === 'rolecode' ? String(others.find((code) => codes.includes(code as string)) ?? '') : '';
}

/** Whether more than the first record counts: where it doesn't, nobody should be able to choose two. */
export const takesSeveral = (map: Readonly<Record<string, unknown>> = {}): boolean =>
  Object.values(map).some((source) =>
    Array.isArray(source) ? source.length === 1 : typeof source === 'string' && source.startsWith('$:'),
  );

const textOf = (value: unknown): string =>
  value === undefined || value === null || value === false || Number.isNaN(value) ? '' : String(value);

/** How a check refuses; no answer lets the start go on. */
export const refuses = (answer: unknown): boolean => [false, 0, '', '0'].includes(answer as never);
