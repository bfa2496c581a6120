/** Closing tabs, one or several. What somebody typed and didn't save is never closed without asking. */
import { dispatch, getState } from '@/core/store';
import { mayLose } from '@/core/unsaved';
import { HOME, isSameKey, type MenuTab } from '../models/menuTabs';

type Key = MenuTab['id'];
type Tabs = readonly MenuTab[];

interface Closing {
  text: readonly [chinese: string, english: string];
  /** The tabs that it closes, seen from the one at the given place. */
  closes: (tabs: Tabs, at: number) => Tabs;
  run: (key: Key) => unknown;
}

export const closings = {
  one: {
    text: ['关闭当前', 'Close'],
    closes: (tabs, at) => tabs.filter((_, place) => place === at),
    run: (targetKey) => dispatch({ type: 'menuTabs/deleteMenu', targetKey }),
  },
  left: {
    text: ['关闭左侧', 'Close to the left'],
    closes: (tabs, at) => tabs.filter((_, place) => place < at),
    run: (leftKey) => dispatch({ type: 'menuTabs/deleteLeftMenus', leftKey }),
  },
  right: {
    text: ['关闭右侧', 'Close to the right'],
    closes: (tabs, at) => tabs.filter((_, place) => at >= 0 && place > at),
    run: (rightKey) => dispatch({ type: 'menuTabs/deleteRightMenus', rightKey }),
  },
  others: {
    text: ['关闭其他', 'Close the others'],
    closes: (tabs, at) => tabs.filter((_, place) => at >= 0 && place !== at),
    run: (key) => dispatch({ type: 'menuTabs/deleteOtherMenus', key }),
  },
  all: {
    text: ['关闭全部', 'Close all'],
    closes: (tabs) => tabs,
    run: () => dispatch({ type: 'menuTabs/deleteAllMenus' }),
  },
} satisfies Record<string, Closing>;

export type ClosingName = keyof typeof closings;

export const closedBy = (name: ClosingName, key: Key): Tabs => {
  const { opendMenus } = getState().menuTabs;
  const at = opendMenus.findIndex(({ id }) => isSameKey(id, key));
  return closings[name].closes(opendMenus, at);
};

export async function close(name: ClosingName, key: Key): Promise<void> {
  if (!(await mayLose(closedBy(name, key).map(({ id }) => id)))) return;
  const { activeKey } = getState().menuTabs;
  closings[name].run(key);
  // Whoever tidies up stays where he is, as long as that is still there.
  const { opendMenus } = getState().menuTabs;
  const stay = [activeKey, key].find((one) => one === HOME || opendMenus.some(({ id }) => isSameKey(id, one)));
  if (stay !== undefined) void dispatch({ type: 'menuTabs/updateKey', activeKey: stay });
}
