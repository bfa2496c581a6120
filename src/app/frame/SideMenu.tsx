/*
 * Draws the user's menu and keeps it in step with the active tab. The tree from the store becomes
 * entries through `itemOf`. For the active tab, `setOpenKeys` yields a chain of keys whose first
 * is marked and whose others are unfolded, after which the marked entry is scrolled into view. A
 * click goes the other way, from the key back to the entry that `openEntry` takes.
 */
import { Menu, type MenuProps } from 'antd';
import { useEffect, useRef, useState } from 'react';
import ImageIconDisplay from '@/components/ImageIconDisplay';
import { useTexts } from '@/core/language';
import { getMenuData, type MenuData, menuKey, setOpenKeys } from '@/core/menu';
import { checkAuthority } from '@/core/routing/authority';
import { navigate } from '@/core/routing/navigation';
import { useStore } from '@/core/store';
import { systemProfile } from '@/core/systemProfile';
import { flatTree } from '@/core/trees';
import { trStr } from '@/core/utilsI18n';
import { openEntry } from '../menuTab';
import { isSameKey, placeOf } from '../models/menuTabs';
import styles from './frame.module.css';

type Item = NonNullable<MenuProps['items']>[number];

interface Props {
  theme: 'light' | 'dark';
  isFolded?: boolean;
  /** Lies across the page instead of at its side. */
  isOnTop?: boolean;
  onChoose?: () => void;
}

/** By then a group has unfolded, and its entries have their places. */
const UNFOLDED = 350;

/** The user's menu. */
export function SideMenu({ theme, isFolded = false, isOnTop = false, onChoose }: Props) {
  useTexts();
  const tree = useStore(({ user }) => user.userMenuTree);
  const tab = useStore(({ menuTabs }) => menuTabs.opendMenus.find(({ id }) => isSameKey(id, menuTabs.activeKey)));
  const menu = getMenuData(tree);
  const [openKeys, setKeys] = useState<string[]>([]);
  // A record has no entry of its own: the one stays marked that led to it.
  const places = tab ? [placeOf(tab), tab.path, ...(tab.from ?? [])] : ['/index'];
  // The places are tried in order, the tab's own first. The first that yields a chain wins;
  // without one nothing is marked.
  const above = places.map((place) => setOpenKeys(place, menu)).find(({ length }) => length) ?? [];
  // Joined to a string, the chain compares by value; a new array on each render would start both
  // effects anew. It is split at the commas again, so keys must not contain any.
  const wanted = above.join();
  useEffect(() => {
    // Groups are only added, so those the user has unfolded stay open.
    if (wanted) setKeys((open) => [...new Set([...open, ...wanted.split(',').slice(1)])]);
  }, [wanted]);

  const nav = useRef<HTMLElement>(null);
  useEffect(() => {
    const marked = () => nav.current?.querySelector('.ant-menu-item-selected')?.scrollIntoView({ block: 'nearest' });
    const timer = setTimeout(marked, wanted ? UNFOLDED : 0);
    return () => clearTimeout(timer);
  }, [wanted]);

  const choose = (key: string) => {
    const entry = flatTree(menu).find((one) => menuKey(one) === key);
    onChoose?.();
    if (entry) openEntry(entry);
  };
  const goHome = () => {
    onChoose?.();
    navigate('/');
  };

  // Folded or on top, the groups pop up and the kit keeps track of them itself, so `openKeys`
  // isn't passed.
  return (
    <nav ref={nav} className={`${styles.menu} ${isOnTop ? styles.onTop : ''}`} data-theme={theme}>
      <button type="button" className={styles.brand} onClick={goHome}>
        <img src={systemProfile.logo} alt="" />
        {!isFolded && !systemProfile.hideSiderMenuTitle && systemProfile.systemName}
      </button>
      <Menu
        theme={theme}
        mode={isOnTop ? 'horizontal' : 'inline'}
        inlineIndent={24}
        items={menu.flatMap(itemOf)}
        selectedKeys={above.slice(0, 1)}
        {...(isFolded || isOnTop ? {} : { openKeys, onOpenChange: setKeys })}
        onClick={({ key }) => choose(key)}
      />
    </nav>
  );
}

/** Groups without anything in them, and what the user may not see, are left out. */
function itemOf(entry: MenuData): Item[] {
  const { icon, path } = entry;
  const children = entry.children?.flatMap(itemOf) ?? [];
  // The children have been filtered by now: a group without a path whose two entries are both
  // refused has none left and goes too. A refused entry takes its children along.
  if (!checkAuthority(entry.authority, true, false) || !(path || children.length)) return [];
  const item = {
    key: menuKey(entry),
    label: trStr(entry.name),
    title: trStr(entry.name),
    icon: icon ? <ImageIconDisplay type={icon} /> : undefined,
  };
  return [children.length ? { ...item, children } : item];
}
