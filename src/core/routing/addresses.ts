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
