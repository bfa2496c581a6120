/*
 * Draws the tabs that the store holds and turns clicks on them into store actions. The home tab is
 * not in the store's list, so it is put in front wherever the tabs are drawn. Showing a tab only
 * changes the active key, while closing goes through close, which may ask about unsaved input
 * first. Keys come back from antd as texts even where a tab's id is a number, so ids are compared
 * with isSameKey.
 */
import { CloseOutlined, DownOutlined, HomeOutlined } from '@ant-design/icons';
import { Button, Dropdown, type MenuProps, Tabs } from 'antd';
import { type ReactNode, useState } from 'react';
import PhoneNavBar from '@/components/PhoneNavBar';
import { dispatch, useStore } from '@/core/store';
import { trStr } from '@/core/utilsI18n';
import { HOME, isSameKey, type MenuTab, titleOf } from '../models/menuTabs';
import { type ClosingName, close, closedBy, closings } from './closing';
import styles from './frame.module.css';
import { leaveScreen, screenNameOf } from './tabs';

type Key = MenuTab['id'];

const show = (activeKey: Key) => void dispatch({ type: 'menuTabs/updateKey', activeKey });

/** The open tabs: side by side, or on a phone behind the title of the one that is shown. */
export function TabStrip({ isPhone }: { isPhone: boolean }) {
  const { opendMenus, activeKey } = useStore(({ menuTabs }) => menuTabs);
  const home = trStr('首页', 'Home');
  // The tab under the last right click. It is set in the capture phase, before the menu opens, so
  // that the items are worked out for that tab and not for the active one.
  const [pointed, setPointed] = useState<Key>(activeKey);
  // Stays below the hooks, which must run in the same order on each render even if isPhone
  // changes.
  if (isPhone) return <TabMenu tabs={[{ id: HOME, name: home, path: '/' }, ...opendMenus]} activeKey={activeKey} />;

  const closeButton = (
    <Dropdown trigger={['click']} menu={closingMenu(activeKey)}>
      <Button type="text" size="small" icon={<DownOutlined />} aria-label={trStr('关闭标签', 'Close tabs')} />
    </Dropdown>
  );
  return (
    <Dropdown trigger={['contextMenu']} menu={closingMenu(pointed)}>
      <Tabs
        className={styles.strip}
        classNames={{ popup: { root: styles.moreTabs } }}
        type="editable-card"
        size="small"
        hideAdd
        activeKey={String(activeKey)}
        // A click on the tab that is active already leads back to it from an exception page.
        onTabClick={show}
        onContextMenuCapture={({ target }) => setPointed(tabAt(target) ?? HOME)}
        onEdit={(key, action) => action === 'remove' && typeof key === 'string' && void close('one', key)}
        tabBarExtraContent={opendMenus.length > 0 && closeButton}
        items={[
          { key: HOME, label: <HomeOutlined aria-label={home} title={home} />, closable: false },
          ...opendMenus.map((tab) => ({
            key: String(tab.id),
            label: <TabName tab={tab} />,
          })),
        ]}
      />
    </Dropdown>
  );
}

const TabName = ({ tab }: { tab: Omit<MenuTab, 'id'> }) => (
  <>
    <span className={styles.tabName} title={titleOf(tab)}>
      {titleOf(tab)}
    </span>
    {tab.detail && <small className={styles.tabDetail}>{tab.detail}</small>}
  </>
);

/**
 * Climbs from the icon or text that was hit to the tab's node, where antd puts the item's key.
 * Beside the tabs there is no such node, and the caller falls back to HOME.
 */
const tabAt = (target: EventTarget) =>
  target instanceof Element ? target.closest<HTMLElement>('[data-node-key]')?.dataset.nodeKey : undefined;

/**
 * An item that would close nothing is disabled. With the tabs a, b and 3, the menu for a disables
 * "left", while "right" would close two. For HOME closedBy finds the place -1, which leaves only
 * "all" enabled.
 */
const closingMenu = (tab: Key): MenuProps => ({
  items: (Object.keys(closings) as ClosingName[]).map((name) => ({
    key: name,
    label: trStr(...closings[name].text),
    disabled: !closedBy(name, tab).length,
  })),
  onClick: ({ key }) => void close(key as ClosingName, tab),
});

/** The bar of a phone's screen: the way back, and the name, behind which the open tabs stand. */
export function PhoneBar() {
  const { opendMenus, activeKey } = useStore(({ menuTabs }) => menuTabs);
  // Undefined while the home tab is active, as opendMenus doesn't hold it; the way back then does
  // nothing.
  const tab = opendMenus.find(({ id }) => isSameKey(id, activeKey));
  const home = { id: HOME, name: trStr('首页', 'Home'), path: '/' };
  return (
    <PhoneNavBar
      onBack={() => tab && leaveScreen(tab)}
      title={
        <TabMenu tabs={[home, ...opendMenus]} activeKey={activeKey}>
          <button type="button">{tab?.ci ? screenNameOf(tab.ci) : tab?.name}</button>
        </TabMenu>
      }
    />
  );
}

interface TabMenuProps {
  tabs: readonly MenuTab[];
  activeKey: Key;
  /** Opens the menu; the name of the tab unless given. */
  children?: ReactNode;
}

function TabMenu({ tabs, activeKey, children }: TabMenuProps) {
  const open = tabs.find(({ id }) => isSameKey(id, activeKey));
  const items = tabs.map(({ id, ...tab }) => ({
    key: String(id),
    label: <TabName tab={tab} />,
    extra: id !== HOME && (
      <CloseOutlined
        aria-label={trStr('关闭', 'Close')}
        onClick={(event) => {
          // Otherwise the click would reach the menu item as well, whose onClick shows the tab
          // that is being closed.
          event.stopPropagation();
          void close('one', id);
        }}
      />
    ),
  }));
  const closeAll = { key: 'all', label: trStr(...closings.all.text) };
  return (
    <Dropdown
      trigger={['click']}
      menu={{
        items: tabs.length > 1 ? [...items, { type: 'divider' }, closeAll] : items,
        selectedKeys: [String(activeKey)],
        // "All" closes the same tabs whatever key it is given.
        onClick: ({ key }) => (key === closeAll.key ? void close('all', activeKey) : show(key)),
      }}
    >
      {children ?? (
        <Button type="text" className={styles.tabMenu}>
          {/* There is room for the name only; the page says the rest. */}
          {open && <TabName tab={{ ...open, detail: undefined }} />}
          {tabs.length > 1 && <small className={styles.count}>{tabs.length - 1}</small>}
          <DownOutlined />
        </Button>
      )}
    </Dropdown>
  );
}
