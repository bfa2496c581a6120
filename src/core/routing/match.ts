/** Finds the routes of a path. */
import type { RouteRecord } from './routes';

export type Params = Readonly<Record<string, string>>;
export type FoundRoute = RouteRecord & { params: Params };

type Flags = Pick<RouteRecord, 'exact' | 'strict' | 'sensitive'>;

/** The values of the pattern's named segments, or nothing when the path is another one. */
export function matchPattern(pattern: string, path: string, { exact, strict, sensitive }: Flags): Params | undefined {
  const names: string[] = [];
  const segments = pattern
    .replace(/[.*+?^${}()|[\]\\]/g, '\\$&')
    .replace(/:(\w+)/g, (_, name: string) => `(${names.push(name) && '[^/]+'})`);
  const body = strict ? segments : segments.replace(/\/$/, '');
  const end = `${strict ? '' : '/?'}${exact ? '$' : '(?=/|$)'}`;
  const found = new RegExp(`^${body}${end}`, sensitive ? '' : 'i').exec(path);
  return found ? Object.fromEntries(names.map((name, at) => [name, decode(found[at + 1] ?? '')])) : undefined;
}

function decode(segment: string): string {
  try {
    return decodeURIComponent(segment);
  } catch {
    return segment;
  }
}

/** The route of a path below all the routes that it is drawn in, outermost first; nothing when there is none. */
export function findBranch(table: readonly RouteRecord[], path: string): [...RouteRecord[], FoundRoute] | undefined {
  for (const route of table) {
    if (route.routes) {
      const below = findBranch(route.routes, path);
      if (below) return [route, ...below];
    } else if (route.path) {
      const params = matchPattern(route.path, path, route);
      if (params) return [{ ...route, params }];
    }
  }
}

/** The first route without children that the path matches. */
export const findRoute = (table: readonly RouteRecord[], path: string): FoundRoute | undefined =>
  findBranch(table, path)?.at(-1) as FoundRoute | undefined;
