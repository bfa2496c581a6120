/**
 * Screens find their own place: a file `routes.ts` in any folder exports a list of these as its default. The first view
 * of the page loads every such file, so screens are named by a function that loads them.
 */
import type { ComponentType, ReactNode } from 'react';

export interface ScreenLocation {
  pathname: string;
  search: string;
  query: Readonly<Record<string, string>>;
  hash: string;
  /** One for each visit. */
  key: string;
  /** What the screen that led here handed over in memory. */
  params: Readonly<Record<string, unknown>>;
}

/** What every screen gets from its route; a screen in a tab keeps its own location while another tab is shown. */
export interface ScreenProps {
  route: RouteRecord;
  location: ScreenLocation;
  match: { params: Readonly<Record<string, string>> };
}

export type Screen = ComponentType<ScreenProps>;
export type Authority = string | readonly string[];

type ScreenClass = new (props: never) => { render(): ReactNode };

export interface RouteRecord {
  /** A pattern; a segment ":id" matches any one segment and names it. */
  path?: string;
  /** Loads the screen when it is first drawn. */
  component?: () => Promise<{ default: ComponentType<never> | ScreenClass }>;
  /** Drawn inside `component`, as its children. */
  routes?: RouteRecord[];
  redirect?: string;
  /** The whole path must match, which is so unless this says false. */
  exact?: boolean;
  /** A "/" at the end counts. */
  strict?: boolean;
  /** Letter case counts. */
  sensitive?: boolean;
  /** A screen goes on where the address changes to that of another route with the same key and component. */
  key?: string;
  /** Drawn around `component`, outermost first. */
  Routes?: readonly ComponentType<never>[];
  /** Who may see it: role codes or permission keys, one of which suffices; absent means everybody. */
  authority?: Authority;
  /** The values of the query that name what it shows, where others only say how one came there. */
  subject?: readonly string[];
  /** Title of the tab when nobody gave one, Chinese and English. */
  title?: readonly [chinese: string, english: string];
  /** Drawn alone, without the back office's frame, as the sign-in pages are; or only on a phone, under a bar of its own. */
  alone?: boolean | 'phone';
  /** Uses none of the helpers that the areas offer to each other, and so doesn't wait for them. */
  isPlain?: boolean;
}

const files = import.meta.glob<RouteRecord[]>('/src/**/routes.{ts,tsx}', { eager: true, import: 'default' });

function inOrder(table: readonly RouteRecord[]): RouteRecord[] {
  const paths = new Set<string>();
  for (const { path, routes } of table) {
    if (!path || routes) continue;
    if (paths.has(path)) throw new Error(`two routes claim the path "${path}"`);
    paths.add(path);
  }
  return table
    .map((route) => (route.routes ? { ...route, routes: inOrder(route.routes) } : { exact: true, ...route }))
    .sort((one, other) => openness(one) - openness(other));
}

/** How much a route can match besides its own path: the more named segments, the more. */
const openness = ({ path = '', exact }: RouteRecord) => (exact ? path.split(':').length : 100);

/** Every folder's routes. A path is found whichever folder comes first: fixed paths stand before patterns. */
export const routes: readonly RouteRecord[] = inOrder(Object.values(files).flat());
Object.assign(globalThis, { routes });
