/** Moves between screens by the hash part of the page's address, and tells where the page stands. */
import { isPhone } from '@/core/device';
import { closeUppermost } from '@/core/overlays';
import { settings } from '@/core/settings';
import { withPairs } from './addresses';
import type { ScreenLocation } from './routes';

export type Query = Record<string, string | number | boolean | null | undefined>;

/** What one screen hands to the next in memory, beside the address; a reload forgets it. */
type Handover = Readonly<Record<string, unknown>>;

function pathWithQuery(path: string, query: Query = {}): string {
  const pairs = Object.entries(query).filter(([, value]) => value !== undefined && value !== null);
  return withPairs(path, new URLSearchParams(pairs.map(([name, value]) => [name, String(value)])).toString());
}

/** The address of a screen, for links. */
export const hrefOf = (path: string, query?: Query): string =>
  `#${settings.routerBase.replace(/\/$/, '')}${pathWithQuery(path, query)}`;

export function navigate(path: string, query?: Query, params?: Handover): void {
  const href = hrefOf(path, query);
  // Going to where one stands adds no step to the history.
  enter(href === window.location.hash ? 'replaceState' : 'pushState', href, params);
}

/** Opens a screen in a tab of its own, as a typed address does. */
export const openTab = (path: string, query?: Query): void => window.location.assign(hrefOf(path, query));

/** Takes the place of the current screen in the history, so that "back" doesn't return to it. */
export function replaceRoute(path: string, query?: Query, params?: Handover): void {
  enter('replaceState', hrefOf(path, query), params);
}

/**
 * Whether the screen that was shown led here, or gave way to this one, or led back; or whether a link, a typed address,
 * or the browser's "back" and "forward" did, of which no screen knew.
 */
export type Arrival = 'onward' | 'instead' | 'return' | 'elsewhere';
type Listener = (location: ScreenLocation, arrival: Arrival) => void;

const listeners = new Set<Listener>();
const handovers = new Map<string, Handover>();
let visits = 0;
let current: ScreenLocation | undefined;

/** At the sign-out: "back" must hand nothing to the next user. */
export const forgetHandovers = (): void => handovers.clear();

/** The same record until the page moves on. */
export function currentLocation(): ScreenLocation {
  if (!current) {
    const key = keyOfEntry();
    current = readLocation(key ?? newEntry('replaceState', window.location.hash));
    if (!key) markEntry({ isFirst: true });
  }
  return current;
}

export const currentRoute = (): string => currentLocation().pathname;

export function onNavigation(listener: Listener): () => void {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

/** The browser's history entry carries a key, by which "back" finds the same visit again. */
function keyOfEntry(): string | undefined {
  const state = window.history.state as { visit?: unknown } | null;
  return typeof state?.visit === 'string' ? state.visit : undefined;
}

/** What the browser keeps with the history entry of the current place, also when the page is loaded anew. */
export const keptWithEntry = (): unknown => (window.history.state as { kept?: unknown } | null)?.kept;

export const keepWithEntry = (kept: object): void => markEntry({ kept });

const markEntry = (mark: object) =>
  window.history.replaceState({ ...(window.history.state as object | null), ...mark }, '');

/** What stands below the first page: without it the back key would leave that at once, whatever lies over the page. */
const FLOOR = 'floor';
const marksOfEntry = () => (window.history.state ?? {}) as { isFirst?: boolean; [FLOOR]?: boolean };

/** Browsers pass over entries that no press of the user has made, so the floor is laid with the first one. */
function layFloor({ isTrusted }: Event): void {
  const { isFirst, ...page } = marksOfEntry();
  // What "back" closes is clicked by this page itself, while the browser stands on another entry.
  if (!isFirst || !isTrusted || !isPhone()) return;
  window.history.replaceState({ [FLOOR]: true }, '');
  window.history.pushState(page, '');
}
globalThis.window?.addEventListener('click', layFloor, { capture: true });

const LEFT_WITHIN = 500;

let mayLeave = (): boolean => true;

/** Who asks before a phone's back key leaves a screen: the page stays where it is when the answer is no. */
export const guardBackKey = (guard: () => boolean): void => {
  mayLeave = guard;
};

const isHeld = () => closeUppermost() || !mayLeave();

/** The back key was pressed on the first page. Where no other site led here, the next press leaves the browser. */
function leaveFloor(isWanted: boolean): void {
  if (!isWanted && isHeld()) {
    window.history.forward();
    return;
  }
  window.history.back();
  setTimeout(() => {
    if (marksOfEntry()[FLOOR] && current) window.history.replaceState({ visit: current.key, isFirst: true }, '');
  }, LEFT_WITHIN);
}

function newEntry(how: 'pushState' | 'replaceState', href: string): string {
  visits += 1;
  const key = `${Date.now().toString(36)}.${visits}`;
  const { isFirst } = how === 'replaceState' ? marksOfEntry() : {};
  window.history[how]({ visit: key, ...(isFirst && { isFirst }) }, '', href || '#/');
  return key;
}

/** The screen that led to a visit, as far as this page has seen it. */
const cameFrom = new Map<string, string>();

function enter(how: 'pushState' | 'replaceState', href: string, params?: Handover): void {
  const from = how === 'pushState' ? current?.pathname : cameFrom.get(current?.key ?? '');
  const key = newEntry(how, href);
  if (from) cameFrom.set(key, from);
  if (params) handovers.set(key, params);
  announce(key, how === 'pushState' ? 'onward' : 'instead');
}

function announce(key: string, arrival: Arrival): void {
  const location = readLocation(key);
  current = location;
  for (const listener of [...listeners]) listener(location, arrival);
}

function readLocation(key: string): ScreenLocation {
  const address = window.location.hash.slice(1);
  const base = settings.routerBase.replace(/\/$/, '');
  const path = base && address.startsWith(`${base}/`) ? address.slice(base.length) : address;
  const question = path.indexOf('?');
  const search = question < 0 ? '' : path.slice(question);
  return {
    pathname: (question < 0 ? path : path.slice(0, question)) || '/',
    search,
    query: Object.fromEntries(new URLSearchParams(search)),
    hash: '',
    key,
    params: handovers.get(key) ?? {},
  };
}

/** When this page last asked the browser to go back. Where there is nothing to go back to, no answer comes. */
let leftAt = 0;
const ANSWERED_WITHIN = 1000;

/** Returns to the screen before this one, whatever lies over the page. */
export const goBack = (): void => leave(1);

/** Returns to a screen: back, where it has led here and stands as it was left, else anew. */
export function returnTo(path: string): void {
  if (cameFrom.get(currentLocation().key) === path) goBack();
  else navigate(path);
}

/** Returns past the screen that led here. */
export const goBackPast = (): void => leave(2);

function leave(steps: number): void {
  leftAt = Date.now();
  window.history.go(-steps);
}

globalThis.window?.addEventListener('popstate', () => {
  const key = keyOfEntry();
  const isWanted = Date.now() - leftAt < ANSWERED_WITHIN;
  leftAt = 0;
  if (marksOfEntry()[FLOOR]) {
    leaveFloor(isWanted);
    return;
  }
  if (key && key === current?.key) return;
  // A phone's back key closes what lies over the page first. The browser has left already, and is sent back.
  if (key && !isWanted && isPhone() && isHeld()) {
    window.history.forward();
    return;
  }
  // A link, or an address that somebody typed, makes an entry without a key.
  announce(key ?? newEntry('replaceState', window.location.hash), key && isWanted ? 'return' : 'elsewhere');
});
