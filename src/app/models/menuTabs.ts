/** The open tabs of the back office and the one that is shown. */
import type { ScreenLocation } from '@/core/routing/routes';
import { defineModel } from '@/core/store';

export interface MenuTab {
  /** The menu entry's id, or any text that the opening screen chose. */
  id: string | number;
  /** The title, already translated. */
  name: string;
  /** What its screen says it is about, such as the name of a record. */
  title?: string;
  /** Tells it from other tabs with the same title, and is never cut off. */
  detail?: string;
  path: string;
  /** The paths of the tabs that led here, the last one first. */
  from?: readonly string[];
  /** The visit with which its screen began anew. */
  drawnAnew?: string;
  /** Where the tab stands now; absent until its first screen is drawn. */
  ci?: ScreenLocation;
}

type Key = string | number;

export interface MenuTabsState {
  opendMenus: MenuTab[];
  activeKey: Key;
  /** The page's address when a tab last took or kept its place. */
  href?: string;
}

declare module '@/core/store' {
  interface Models {
    menuTabs: {
      state: MenuTabsState;
      reducers: {
        clear: undefined;
        addMenu: { menu: MenuTab };
        updateKey: { activeKey: Key };
        deleteMenu: { targetKey: Key };
        deleteRightMenus: { rightKey: Key };
        deleteLeftMenus: { leftKey: Key };
        deleteOtherMenus: { key: Key };
        deleteAllMenus: undefined;
        updateLastMenu: { ci: ScreenLocation };
        drawAnew: { key: Key; visit: string };
        nameMenu: { key: Key; title: string; detail?: string };
      };
      effects: object;
    };
  }
}

/** The key of the home tab, which is always there. */
export const HOME = 'kvt';

/** Ids come as numbers and as texts. */
export const isSameKey = (one: Key | undefined, other: Key | undefined): boolean => String(one) === String(other);

/** What a tab is called now. */
export const titleOf = ({ title, name }: Pick<MenuTab, 'title' | 'name'>): string => title ?? name;

/** Where a tab stands now. */
export const placeOf = ({ ci, path }: MenuTab): string => (ci ? ci.pathname + ci.search : path);

/** For a tab that this one opens. */
export const trailOf = (tab: MenuTab | undefined): MenuTab['from'] => tab && [tab.path, ...(tab.from ?? [])];

const keyOf = (tab: MenuTab | undefined): Key => tab?.id ?? HOME;
const indexOf = (tabs: readonly MenuTab[], key: Key) => tabs.findIndex(({ id }) => isSameKey(id, key));

export default defineModel('menuTabs', {
  state: { opendMenus: [], activeKey: HOME },
  reducers: {
    clear: () => ({ opendMenus: [], activeKey: HOME }),

    addMenu: (state, { menu }) => ({ ...state, opendMenus: [...state.opendMenus, menu], activeKey: menu.id }),

    updateKey: (state, { activeKey }) => ({ ...state, activeKey }),

    deleteMenu(state, { targetKey }) {
      const at = state.opendMenus.findLastIndex(({ id }) => isSameKey(id, targetKey));
      const opendMenus = state.opendMenus.filter(({ id }) => !isSameKey(id, targetKey));
      return { ...state, opendMenus, activeKey: keyOf(opendMenus[at - 1]) };
    },

    deleteRightMenus(state, { rightKey }) {
      const at = indexOf(state.opendMenus, rightKey);
      return { ...state, opendMenus: state.opendMenus.slice(0, at + 1), activeKey: keyOf(state.opendMenus[at]) };
    },

    deleteLeftMenus(state, { leftKey }) {
      const opendMenus = state.opendMenus.slice(Math.max(indexOf(state.opendMenus, leftKey), 0));
      return { ...state, opendMenus, activeKey: keyOf(opendMenus.at(-1)) };
    },

    deleteOtherMenus(state, { key }) {
      const opendMenus = state.opendMenus.filter(({ id }) => isSameKey(id, key));
      return { ...state, opendMenus, activeKey: keyOf(opendMenus[0]) };
    },

    deleteAllMenus: (state) => ({ ...state, opendMenus: [], activeKey: HOME }),

    drawAnew: (state, { key, visit }) => ({
      ...state,
      opendMenus: state.opendMenus.map((tab) => (isSameKey(tab.id, key) ? { ...tab, drawnAnew: visit } : tab)),
    }),

    nameMenu(state, { key, title, detail }) {
      const isNew = (tab: MenuTab) => isSameKey(tab.id, key) && (titleOf(tab) !== title || tab.detail !== detail);
      if (!state.opendMenus.some(isNew)) return state;
      return { ...state, opendMenus: state.opendMenus.map((tab) => (isNew(tab) ? { ...tab, title, detail } : tab)) };
    },

    updateLastMenu(state, { ci }) {
      const last = state.opendMenus.at(-1);
      if (!last) return state;
      const href = window.location.href;
      // A tab that was just opened takes the location; later ones belong to the tab that is shown.
      const takes = (tab: MenuTab) =>
        last.ci ? href !== state.href && isSameKey(tab.id, state.activeKey) : tab === last;
      return { ...state, href, opendMenus: state.opendMenus.map((tab) => (takes(tab) ? { ...tab, ci } : tab)) };
    },
  },
  effects: {},
});
