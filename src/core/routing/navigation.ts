/** Moves between screens by the hash part of the page's address; the router follows it. */

export type Query = Record<string, string | number | boolean | null | undefined>;

export function pathWithQuery(path: string, query: Query = {}): string {
  const pairs = Object.entries(query).filter(([, value]) => value !== undefined && value !== null);
  if (!pairs.length) return path;
  const text = new URLSearchParams(pairs.map(([name, value]) => [name, String(value)])).toString();
  return `${path}${path.includes('?') ? '&' : '?'}${text}`;
}

export function navigate(path: string, query?: Query): void {
  window.location.hash = pathWithQuery(path, query);
}

/** Takes the place of the current screen in the history, so that "back" doesn't return to it. */
export function replaceRoute(path: string, query?: Query): void {
  window.location.replace(`#${pathWithQuery(path, query)}`);
}

export const currentRoute = (): string => window.location.hash.slice(1).split('?')[0] || '/';
