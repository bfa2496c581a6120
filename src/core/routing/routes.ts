/**
 * Screens find their own place: a file `routes.ts` in any folder exports a list of these as its default. The first view
 * of the page loads every such file, so screens are named by a function that loads them.
 */
import type { ComponentType } from 'react';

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

export interface RouteRecord {
  /** A pattern; a segment ":id" matches any one segment and names it. */
  path?: string;
  /** Loads the screen when it is first drawn. */
  component?: () => Promise<{ default: ComponentType<never> }>;
  routes?: RouteRecord[];
  redirect?: string;
  exact?: boolean;
  strict?: boolean;
  sensitive?: boolean;
  key?: string;
  Routes?: readonly ComponentType<never>[];
  /** Who may see it; absent means everybody. */
  authority?: Authority;
  /** Title of the tab when nobody gave one, Chinese and English. */
  title?: readonly [chinese: string, english: string];
  /** Drawn alone, without the back office's frame, as the sign-in pages are. */
  alone?: boolean;
}

const files = import.meta.glob<RouteRecord[]>('/src/**/routes.{ts,tsx}', { eager: true, import: 'default' });

/** The route table: every folder's routes, in the order of the folders' names. */
export const routes: readonly RouteRecord[] = Object.values(files).flat();
