/**
 * Keeps the page's address and the open tabs in step. Every visit belongs to a tab, to the home tab, or to none: an
 * exception page or a screen that stands alone is shown in front of the tabs and leaves them as they are.
 */

import { flatMenu } from '@/core/menu';
import { checkAuthority, refugeFrom } from '@/core/routing/authority';
import { findRoute } from '@/core/routing/match';
import { type Arrival, currentLocation, navigate, onNavigation, replaceRoute } from '@/core/routing/navigation';
import { routes, type ScreenLocation } from '@/core/routing/routes';
import { dispatch, getState, store } from '@/core/store';
import { signedInUser } from '@/core/user';
import { trStr } from '@/core/utilsI18n';
import { HOME, HOME_PATHS, isSameKey, type MenuTab, type MenuTabsState } from '../models/menuTabs';

type Key = MenuTab['id'];

/** Whose visit it was, by the visit's key, so that "back" finds the tab again. */
const owners = new Map<string, Key>();
const isOpen = (id: Key | undefined) =>
  id === HOME || getState().menuTabs.opendMenus.some((tab) => isSameKey(tab.id, id));

/** The tabs as they were when the address last agreed with them. */
let agreed: MenuTabsState;
/** The tab that was shown last, and whether something stands in front of it. */
let shown: Key = HOME;
let wasAside = false;

export function startTabs(): void {
  // The first place may lead on to another one, which is judged as well.
  onNavigation(place);
  place(currentLocation(), 'onward');
  // Several changes that belong together, such as a tab and its address, are looked at once.
  store.subscribe(() => {
    if (getState().menuTabs !== agreed) queueMicrotask(followTabs);
  });
}

const isException = (path: string) => path.startsWith('/exception/');

/** Drawn without the back office's frame. */
export const standsAlone = ({ pathname }: ScreenLocation): boolean => Boolean(findRoute(routes, pathname)?.alone);

/** Shown in front of the tabs: what stands alone, exception pages, and paths that lead nowhere. */
export const isAside = (location: ScreenLocation): boolean =>
  standsAlone(location) || isException(location.pathname) || !findRoute(routes, location.pathname);

function place(location: ScreenLocation, arrival: Arrival): void {
  const newest = getState().menuTabs.opendMenus.at(-1);
  const isWaiting = newest && !newest.ci;
  const instead = otherPlaceThan(location);
  if (instead) {
    if (isWaiting) dispatch({ type: 'menuTabs/deleteMenu', targetKey: newest.id });
    if (isWaiting) dispatch({ type: 'menuTabs/updateKey', activeKey: isOpen(shown) ? shown : HOME });
    agreed = getState().menuTabs;
    replaceRoute(instead);
    return;
  }
  if (isWaiting) settle(location, newest.id);
  else if (!isAside(location)) settle(location, tabFor(location, arrival) ?? addTab(location));
  wasAside = isAside(location);
  agreed = getState().menuTabs;
}

/** Whoever may not see a screen is sent away before it takes the place of another one. */
export function otherPlaceThan({ pathname }: ScreenLocation): string | undefined {
  const route = findRoute(routes, pathname);
  if (route?.redirect) return route.redirect;
  if (!checkAuthority(route?.authority, true, false)) return refugeFrom();
  const isForEverybody = !route || route.alone || isException(pathname);
  return isForEverybody || signedInUser().currentUser?.id ? undefined : '/user/login';
}

function tabFor(location: ScreenLocation, arrival: Arrival): Key | undefined {
  const { opendMenus, activeKey } = getState().menuTabs;
  if (HOME_PATHS.includes(location.pathname)) return HOME;
  const owner = owners.get(location.key);
  if (isOpen(owner)) return owner;
  // A screen goes on within its tab. What comes from elsewhere must not take a screen's place.
  if (arrival === 'onward' && activeKey !== HOME && !wasAside) return activeKey;
  return opendMenus.find(({ ci }) => isSamePlace(ci, location))?.id;
}

const isSamePlace = (one: ScreenLocation | undefined, other: ScreenLocation) =>
  one?.pathname === other.pathname && one.search === other.search;

function addTab({ pathname, key }: ScreenLocation): Key {
  const entry = flatMenu(getState().user.userMenuTree).find(({ menuPath }) => menuPath === pathname);
  const [chinese, english] = findRoute(routes, pathname)?.title ?? [pathname, pathname];
  const id = entry?.id ?? pathname;
  const menu = {
    // The tab that was opened under this id may have gone on to another place.
    id: isOpen(id) ? `${id} ${key}` : id,
    name: entry ? trStr(entry.name) : trStr(chinese, english),
    path: pathname,
  };
  dispatch({ type: 'menuTabs/addMenu', menu });
  return menu.id;
}

function settle(location: ScreenLocation, id: Key): void {
  owners.set(location.key, id);
  shown = id;
  const { opendMenus, activeKey } = getState().menuTabs;
  if (!isSameKey(id, activeKey)) dispatch({ type: 'menuTabs/updateKey', activeKey: id });
  // A tab that still stands at this place keeps the location it has, so that its screen hears of no change.
  const kept = opendMenus.find((tab) => isSameKey(tab.id, id))?.ci;
  dispatch({ type: 'menuTabs/updateLastMenu', ci: kept && isSamePlace(kept, location) ? kept : location });
}

/** Brings the address to the tab that was chosen, or that is left after closing. */
function followTabs(): void {
  const { menuTabs } = getState();
  if (menuTabs === agreed) return;
  agreed = menuTabs;
  const { opendMenus, activeKey } = menuTabs;
  const location = currentLocation();
  const owner = owners.get(location.key);
  if (isSameKey(owner, activeKey)) return;
  // "Back" must not lead to what was closed.
  const go = owner === undefined || isOpen(owner) ? navigate : replaceRoute;
  if (activeKey === HOME) {
    // Signing in clears the tabs on pages that stand alone.
    if (!standsAlone(location)) go('/index');
    return;
  }
  const tab = opendMenus.find(({ id }) => isSameKey(id, activeKey));
  if (!tab) return;
  const { pathname = tab.path, search = '', params } = tab.ci ?? {};
  go(pathname + search, undefined, params);
}
