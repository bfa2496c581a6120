/** Whether nobody filled this in; zero and "no" are answers. */
export const isEmptyValue = (value: unknown): value is undefined | null | '' =>
  value === undefined || value === null || value === '';

/** The list that a field holds; an empty one as long as it holds none. */
export const listIn = <T = Record<string, unknown>>(value: unknown): readonly T[] =>
  Array.isArray(value) ? (value as readonly T[]) : [];

/** The ids that a value names: as a list, as its JSON text, or joined by commas. */
export function idsIn(value: unknown): string[] {
  if (Array.isArray(value)) return value.map(String).filter(Boolean);
  if (typeof value !== 'string') return [];
  if (value.startsWith('[')) {
    try {
      return idsIn(JSON.parse(value));
    } catch {
      return [];
    }
  }
  return value.split(',').filter(Boolean);
}

/** The number of a contract, a case or an account, or a day: digits for the most part. Such texts are never cut. */
export const isNumberText = (value: unknown): value is string =>
  typeof value === 'string' &&
  value.length <= 40 &&
  /\d{3}/.test(value) &&
  value.replace(/\D/g, '').length * 2 >= value.length;

/** What arithmetic makes of a missing factor, or of a divisor of 0. */
export const isIncomputable = (value: unknown): boolean => typeof value === 'number' && !Number.isFinite(value);

/** A result that can't be computed empties its field. */
export const orEmpty = <T>(result: T): T | '' => (isIncomputable(result) ? '' : result);
