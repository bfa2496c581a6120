import { isEmptyValue } from '../values';

/** Whether a text is an address outside the system rather than a path within it. */
export const isUrl = (text: unknown): boolean => typeof text === 'string' && /^https?:\/\/\S/i.test(text.trim());

/** The pairs of a query text such as "?a=1&b", as they stand; a text without "?" has none. */
export function getUrlQuery(text: string): Record<string, string | undefined> {
  if (!text.includes('?')) return {};
  const pairs = text.slice(1).split('&').filter(Boolean);
  return Object.fromEntries(
    pairs.map((pair) => {
      const equals = pair.indexOf('=');
      return equals < 0 ? [pair, undefined] : [pair.slice(0, equals), pair.slice(equals + 1)];
    }),
  );
}

/** "/a/b/c" to "/a", "/a/b" and "/a/b/c". */
export function urlToList(path: string): string[] {
  const segments = path.split('/').filter(Boolean);
  return segments.map((_, at) => `/${segments.slice(0, at + 1).join('/')}`);
}

type QueryValues = object | null | undefined;

/** "a=1&d=x" from records, without the members that are empty, 0 or false, and without records and lists. */
export function createQueryString(...records: readonly QueryValues[]): string {
  return records
    .flatMap((record) => Object.entries(record ?? {}))
    .filter(([, value]) => value && typeof value !== 'object')
    .map(([name, value]) => `${name}=${encodeURIComponent(String(value))}`)
    .join('&');
}

/** A path, which may have a query already, with pairs such as "a=1&b=2" behind it. */
export function withPairs(path: string, pairs: string): string {
  if (!pairs) return path;
  if (/[?&]$/.test(path)) return path + pairs;
  return `${path}${path.includes('?') ? '&' : '?'}${pairs}`;
}

/** A path with the pairs of a query and of a page request behind it. */
export const appendQueryString = (path: string, query?: QueryValues, page?: QueryValues): string =>
  withPairs(path, createQueryString(query, page));

/** A path with its query: a list stands once for each of its members, and only what has no value is left out. */
export function withQuery(path: string, query: object = {}): string {
  const pairs = Object.entries(query).flatMap(([name, value]: [string, unknown]) =>
    (Array.isArray(value) ? value : [value])
      .filter((one) => !isEmptyValue(one))
      .map((one) => `${name}=${encodeURIComponent(String(one))}`),
  );
  return withPairs(path, pairs.join('&'));
}
