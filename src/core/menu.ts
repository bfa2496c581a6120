/** The user's menu as the layout draws it. */
import { isUrl } from './routing/addresses';
import { flatTree } from './trees';

/** An entry as the server delivers it. */
export interface MenuEntry {
  id: string | number;
  name: string;
  /** The route that it opens. */
  menuPath: string;
  /** An address outside the system, which then counts before `menuPath`. */
  path?: string;
  icon?: string;
  menuIcon?: string;
  authority?: string | readonly string[];
  /** Absent or the empty text at the top. */
  parentId?: string | number | null;
  children?: readonly MenuEntry[];
}

export interface MenuData extends MenuEntry {
  path: string;
  children?: readonly MenuData[];
}

/** A copy of the menu in which every entry says where it leads, which icon it has and who may see it. */
export const getMenuData = (entries: readonly MenuEntry[], inherited?: MenuEntry['authority']): MenuData[] =>
  entries.map((entry) => ({
    ...entry,
    path: entry.path && isUrl(entry.path) ? entry.path : entry.menuPath,
    icon: entry.menuIcon || entry.icon,
    authority: entry.authority ?? inherited,
    children: entry.children && getMenuData(entry.children, entry.authority),
  }));

/** The entry that leads to a place: the one that names its query as well, or else the one for its path alone. */
export function entryFor<T extends MenuEntry>(
  { pathname, search }: { pathname: string; search: string },
  menu: readonly T[],
): T | undefined {
  const entries = flatTree(menu);
  const at = (path: string) => entries.find(({ menuPath }) => menuPath === path);
  return at(pathname + search) ?? at(pathname);
}

/** What names an entry in the menu: its path, or for a mere group its id. */
export const menuKey = ({ menuPath, id }: MenuEntry): string => menuPath || String(id);

/** The keys of the entry that a path belongs to and of everything above it, from the entry up. */
export function setOpenKeys(path: string, menu: readonly MenuData[]): string[] {
  const entries = flatTree(menu);
  const keys: string[] = [];
  let entry = entries.find(({ menuPath }) => menuPath === path);
  while (entry && !keys.includes(menuKey(entry))) {
    keys.push(menuKey(entry));
    const { parentId } = entry;
    entry = parentId ? entries.find(({ id }) => id === parentId) : undefined;
  }
  return keys;
}
