/**
 * Keeps the page's address and the open tabs in step. Every visit belongs to a tab, to the home tab, or to none: an
 * exception page or a screen that stands alone is shown in front of the tabs and leaves them as they are.
 */

import { isEmpty } from 'lodash-es';
import { isPhone } from '@/core/device';
import { currentLanguage } from '@/core/language';
import { entryFor } from '@/core/menu';
import { checkAuthority, refugeFrom } from '@/core/routing/authority';
import { findRoute } from '@/core/routing/match';
import {
  type Arrival,
  currentLocation,
  goBack,
  guardBackKey,
  keepWithEntry,
  keptWithEntry,
  navigate,
  onNavigation,
  replaceRoute,
} from '@/core/routing/navigation';
import { routes, type ScreenLocation } from '@/core/routing/routes';
import { dispatch, getState, store } from '@/core/store';
import { holdsUnsaved, isFrontUnsaved, leaveFront, mayLose } from '@/core/unsaved';
import { signedInUser } from '@/core/user';
import { trStr } from '@/core/utilsI18n';
import { DESK_HOME, HOME_PATHS, PHONE_HOME } from '@/home/constants';
import { HOME, isSameKey, type MenuTab, type MenuTabsState, placeOf, trailOf } from '../models/menuTabs';

type Key = MenuTab['id'];

/**
 * The tab that a visit belonged to stays with the history entry, so that "back" finds it again, and a reload its name.
 * What another user opened, or under another language, is named anew.
 */
type Owner = Omit<MenuTab, 'ci'> & { keptFor: string };
const keptFor = () => `${signedInUser().currentUser?.id} ${currentLanguage()}`;

function owner(): Owner | undefined {
  const kept = keptWithEntry() as Owner | undefined;
  return kept?.keptFor === keptFor() ? kept : undefined;
}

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
  place(currentLocation(), 'instead');
  guardBackKey(() => {
    if (!wasAside || !isFrontUnsaved()) return true;
    void leaveFront();
    return false;
  });
  // Several changes that belong together, such as a tab and its address, are looked at once.
  store.subscribe(() => {
    if (getState().menuTabs !== agreed) queueMicrotask(followTabs);
  });
}

const isHome = ({ pathname }: ScreenLocation) => HOME_PATHS.includes(pathname);
const isException = (path: string) => path.startsWith('/exception/');

/** Drawn without the back office's frame. */
export function standsAlone({ pathname }: ScreenLocation): boolean {
  const alone = findRoute(routes, pathname)?.alone;
  return alone === 'phone' ? isPhone() : Boolean(alone);
}

/** Shown in front of the tabs: what stands alone, exception pages, and paths that lead nowhere. */
export const isAside = (location: ScreenLocation): boolean =>
  standsAlone(location) || isException(location.pathname) || !findRoute(routes, location.pathname);

function place(location: ScreenLocation, arrival: Arrival): void {
  const instead = otherPlaceThan(location);
  if (instead) {
    replaceRoute(instead);
    return;
  }
  const isInFront = isAside(location);
  if (isInFront || isHome(location)) dropWaitingTab();
  if (!isInFront) settle(location, waitingTab()?.id ?? tabFor(location, arrival) ?? addTab(location));
  wasAside = isInFront;
  agreed = getState().menuTabs;
}

/** The tab that was opened for the place where the page is going. */
const waitingTab = () => getState().menuTabs.opendMenus.find(({ ci }) => !ci);

function dropWaitingTab(): void {
  const waiting = waitingTab();
  if (!waiting) return;
  dispatch({ type: 'menuTabs/deleteMenu', targetKey: waiting.id });
  dispatch({ type: 'menuTabs/updateKey', activeKey: isOpen(shown) ? shown : HOME });
}

/** Whoever may not see a screen is sent away before it takes the place of another one. */
export function otherPlaceThan({ pathname }: ScreenLocation): string | undefined {
  const route = findRoute(routes, pathname);
  if (route?.redirect) return route.redirect;
  if (pathname === DESK_HOME && isPhone()) return PHONE_HOME;
  if (!checkAuthority(route?.authority, true, false)) return refugeFrom();
  const isForEverybody = !route || route.alone === true || isException(pathname);
  return isForEverybody || signedInUser().currentUser?.id ? undefined : '/user/login';
}

function tabFor(location: ScreenLocation, arrival: Arrival): Key | undefined {
  const { opendMenus, activeKey } = getState().menuTabs;
  if (isHome(location)) return HOME;
  const id = owner()?.id;
  // A screen that leads back has asked; the browser's "back" asks nobody.
  if (isOpen(id) && !(arrival === 'elsewhere' && wouldLose(id, location))) return id;
  if (arrival !== 'instead') {
    const open = tabAbout(location);
    if (open) return open.id;
  }
  // A screen goes on within its tab. What comes from elsewhere must not take a screen's place.
  const goesOn = arrival === 'onward' || arrival === 'instead';
  if (goesOn && activeKey !== HOME && !wasAside) return activeKey;
  return opendMenus.find(({ ci }) => isSamePlace(ci, location))?.id;
}

/** Whether a tab that went to this place would leave one where something was typed. */
function wouldLose(id: Key | undefined, location: ScreenLocation): boolean {
  const tab = id === undefined ? undefined : tabOf(id);
  if (!tab?.ci || isSamePlace(tab.ci, location)) return false;
  const subject = subjectOf(location);
  return !(subject && subject === subjectOf(tab.ci)) && holdsUnsaved(tab.id);
}

/**
 * The tab that shows a record already: whoever opens that again, from a list or by a link, finds what was typed there.
 * Where nothing was, it is read anew.
 */
function tabAbout(location: ScreenLocation): MenuTab | undefined {
  const { opendMenus, activeKey } = getState().menuTabs;
  const subject = subjectOf(location);
  const tabs = subject ? opendMenus.filter(({ ci }) => ci && subjectOf(ci) === subject) : [];
  const active = tabs.find(({ id }) => isSameKey(id, activeKey));
  if (active) return active;
  const tab = tabs.find(({ id }) => holdsUnsaved(id)) ?? tabs[0];
  if (tab && !holdsUnsaved(tab.id)) dispatch({ type: 'menuTabs/drawAnew', key: tab.id, visit: location.key });
  return tab;
}

/** The record that a place is about, in words that no other place has. */
function subjectOf({ pathname, search, query }: ScreenLocation): string | undefined {
  const subject = findRoute(routes, pathname)?.subject;
  if (subject) return [pathname, ...subject.map((name) => query[name])].join(' ');
  return query.id && pathname + search;
}

const isSamePlace = (one: ScreenLocation | undefined, other: ScreenLocation) =>
  one?.pathname === other.pathname && one.search === other.search;

function addTab(location: ScreenLocation): Key {
  const kept = owner();
  const { id, name, path, from } = kept && !isOpen(kept.id) ? kept : newTab(location);
  dispatch({ type: 'menuTabs/addMenu', menu: { id, name, path, from } });
  return id;
}

function newTab(location: ScreenLocation): MenuTab {
  const { pathname, search, key } = location;
  const entry = entryFor(location, getState().user.userMenuTree);
  const id = entry?.id ?? pathname;
  return {
    // The tab that was opened under this id may have gone on to another place.
    id: isOpen(id) ? `${id} ${key}` : id,
    name: screenNameOf(location),
    path: entry?.menuPath ?? pathname + search,
    from: trailOf(tabOf(shown)),
  };
}

/** What a screen is called, whatever record it shows. */
export function screenNameOf(location: ScreenLocation): string {
  const entry = entryFor(location, getState().user.userMenuTree);
  return entry ? trStr(entry.name) : nameOf(location);
}

/** Back from a screen: to the one before it in its tab, else to the tab that led there, which stays open as this one does. */
export async function leaveScreen(tab: MenuTab): Promise<void> {
  if (placeOf(tab) !== tab.path) {
    if (await mayLose([tab.id])) goBack();
    return;
  }
  const { opendMenus } = getState().menuTabs;
  const before = tab.from?.map((path) => opendMenus.find((one) => one.path === path)).find(Boolean);
  dispatch({ type: 'menuTabs/updateKey', activeKey: before?.id ?? HOME });
}

const tabOf = (id: Key) => getState().menuTabs.opendMenus.find((tab) => isSameKey(tab.id, id));

function nameOf({ pathname }: ScreenLocation): string {
  const [chinese, english] = findRoute(routes, pathname)?.title ?? [pathname, pathname];
  return trStr(chinese, english);
}

function settle(location: ScreenLocation, id: Key): void {
  shown = id;
  const { activeKey } = getState().menuTabs;
  const tab = tabOf(id);
  const { name, path, from } = tab ?? { name: '', path: '/' };
  if (!isSameKey(owner()?.id, id)) keepWithEntry({ id, name, path, from, keptFor: keptFor() } satisfies Owner);
  if (!isSameKey(id, activeKey)) dispatch({ type: 'menuTabs/updateKey', activeKey: id });
  // A tab that still stands at this place keeps the location it has, so that its screen hears of no change; unless it is
  // handed something else.
  const isHanded = !isEmpty(location.params) && location.params !== tab?.ci?.params;
  const ci = tab?.ci && isSamePlace(tab.ci, location) && !isHanded ? tab.ci : location;
  dispatch({ type: 'menuTabs/updateLastMenu', ci });
  // Until the next screen says what it is about.
  if (tab?.ci && tab.ci.pathname !== location.pathname) {
    const isAtStart = location.pathname + location.search === path;
    dispatch({ type: 'menuTabs/nameMenu', key: id, title: isAtStart ? name : nameOf(location) });
  }
}

/** Brings the address to the tab that was chosen, or that is left after closing. */
function followTabs(): void {
  const { menuTabs } = getState();
  if (menuTabs === agreed) return;
  agreed = menuTabs;
  const { opendMenus, activeKey } = menuTabs;
  const location = currentLocation();
  const id = owner()?.id;
  if (isSameKey(id, activeKey)) return;
  // "Back" must not lead to what was closed.
  const go = id === undefined || isOpen(id) ? navigate : replaceRoute;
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
