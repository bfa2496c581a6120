import { freshKey } from '@/core/ids';
import type { MenuData, MenuEntry } from '@/core/menu';
import { isUrl } from '@/core/routing/addresses';
import { navigate, type Query } from '@/core/routing/navigation';
import { dispatch, getState } from '@/core/store';
import { trStr } from '@/core/utilsI18n';
import { HOME_PATHS } from '@/home/constants';
import { isSameKey, type MenuTab, placeOf, trailOf } from './models/menuTabs';

interface Opening {
  /** The screen that opens the other one; its `menuList` is the user's menu. */
  component?: { readonly props?: object };
  /** The key of the tab. */
  id: string | number;
  /** The title, before its translation. */
  name: string;
  url: string;
  query?: Query;
  /** There is one tab for the path, whatever its key. */
  uniqueUrl?: boolean;
}

/** Shows the tab that holds a screen already, or opens the screen in a new one. */
export function openMenu({ component, id, name, url, query, uniqueUrl }: Opening): void {
  const { opendMenus, activeKey } = getState().menuTabs;
  const open =
    opendMenus.find((tab) => isSameKey(tab.id, id)) ?? (uniqueUrl && opendMenus.find(({ path }) => path === url));
  if (open) {
    dispatch({ type: 'menuTabs/updateKey', activeKey: open.id });
    return;
  }
  const { menuList } = (component?.props ?? {}) as { menuList?: readonly MenuEntry[] };
  const menu = menuList ?? getState().user.userMenuTree;
  const entry = uniqueUrl ? topTwoLevels(menu).find(({ menuPath }) => menuPath === url) : undefined;
  // A screen that is the only one of its kind, such as the account, belongs to no entry but its own.
  const from = uniqueUrl ? undefined : trailOf(opendMenus.find((tab) => isSameKey(tab.id, activeKey)));
  addTab({ id: entry?.id ?? id, name: trStr(entry?.name ?? name), path: url, from }, query);
}

function addTab(menu: MenuTab, query?: Query): void {
  dispatch({ type: 'menuTabs/addMenu', menu });
  navigate(menu.path, query);
}

/** Shows what an entry of the user's menu leads to: in a tab that stands there, or in a new one. */
export function openEntry({ id, name, path, menuPath }: MenuData): void {
  if (isUrl(path)) window.open(path, '_blank', 'noopener');
  else if (HOME_PATHS.includes(menuPath)) navigate(menuPath);
  else showEntry(id, name, menuPath);
}

function showEntry(id: MenuEntry['id'], name: string, menuPath: string): void {
  const { opendMenus } = getState().menuTabs;
  const open = opendMenus.find((tab) => placeOf(tab) === menuPath);
  if (open) {
    dispatch({ type: 'menuTabs/updateKey', activeKey: open.id });
    return;
  }
  // The tab that was opened for the entry may have moved on, to a record.
  const isTaken = opendMenus.some((tab) => isSameKey(tab.id, id));
  addTab({ id: isTaken ? `${id} ${freshKey()}` : id, name: trStr(name), path: menuPath });
}

const topTwoLevels = (menu: readonly MenuEntry[]) => menu.flatMap((entry) => [entry, ...(entry.children ?? [])]);
