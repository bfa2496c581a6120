/*
 * Lays out the frame and keeps a pane for the home page and for each open tab that has a location.
 * The store says which tabs are open and which is active; the address only decides here whether a
 * screen outside the tabs is drawn instead. Panes out of sight stay mounted, and so does the frame
 * while `isBehind` holds, so screens keep their state. Width and settings choose between a drawer,
 * a side menu and a menu on top. Scrolling a pane reaches `useHidingHeader`, which may take the
 * header away.
 */
import { MenuFoldOutlined, MenuOutlined, MenuUnfoldOutlined } from '@ant-design/icons';
import { Button, Drawer, Grid, Layout } from 'antd';
import { type ReactNode, type UIEvent, useRef, useState } from 'react';
import { usePageLocation } from '@/core/routing/location';
import { dispatch, useStore } from '@/core/store';
import { trStr } from '@/core/utilsI18n';
import { DrawRoute } from '../DrawRoute';
import { HOME, isSameKey } from '../models/menuTabs';
import styles from './frame.module.css';
import { HeaderItems } from './HeaderItems';
import { Pane } from './Pane';
import { SideMenu } from './SideMenu';
import { PhoneBar, TabStrip } from './TabStrip';
import { isAside } from './tabs';

/**
 * As a constant, this is the same object on each render, so the memoized `Pane` of the home page
 * isn't drawn again for its sake.
 */
const HOME_LOCATION = { pathname: '/index', search: '', query: {}, hash: '', key: HOME, params: {} };

/** The frame of the back office: the menu, the open tabs with their screens, and what the header offers. */
export default function BackOffice({ isBehind }: { isBehind: boolean }) {
  const { collapse = false, navTheme, layout, contentWidth } = useStore(({ settings }) => settings);
  const { opendMenus, activeKey } = useStore(({ menuTabs }) => menuTabs);
  const [isMenuOpen, setMenuOpen] = useState(false);
  // While the kit hasn't measured the window, `md` is undefined, which doesn't count as a phone.
  const isPhone = Grid.useBreakpoint().md === false;
  const location = usePageLocation();
  // When this is false no pane is shown; unless the frame lies behind, the route is then drawn in
  // a place of its own.
  const isFree = !isBehind && !isAside(location);
  // A new `drawnAnew` changes the key of the pane, and React then builds the screen from scratch.
  const tabs = [{ id: HOME, ci: HOME_LOCATION, drawnAnew: undefined }, ...opendMenus];
  const theme = navTheme === 'dark' ? 'dark' : 'light';
  const hasTopMenu = layout === 'topmenu' && !isPhone;
  /** On a phone only the home page has the menu and what the header offers. */
  const isInBar = isPhone && isFree && !isSameKey(activeKey, HOME);
  const { isHeaderAway, onScroll } = useHidingHeader(activeKey);

  return (
    <Layout className={`${styles.frame} ${isBehind ? styles.hidden : ''}`} inert={isBehind}>
      {isPhone && (
        <Drawer
          open={isMenuOpen}
          placement="left"
          size={280}
          closable={false}
          onClose={() => setMenuOpen(false)}
          styles={{ body: { padding: 0 } }}
        >
          <SideMenu theme={theme} onChoose={() => setMenuOpen(false)} />
        </Drawer>
      )}
      {!isPhone && !hasTopMenu && (
        <Layout.Sider theme={theme} width={212} collapsedWidth={48} collapsed={collapse} className={styles.side}>
          <SideMenu theme={theme} isFolded={collapse} />
        </Layout.Sider>
      )}
      <Layout>
        {hasTopMenu && <SideMenu theme={theme} isOnTop />}
        {isInBar && (
          <div hidden={isHeaderAway}>
            <PhoneBar />
          </div>
        )}
        <header className={styles.header} hidden={isHeaderAway || isInBar}>
          {isPhone && <MenuButton icon={<MenuOutlined />} onClick={() => setMenuOpen(true)} />}
          {!isPhone && !hasTopMenu && (
            <MenuButton
              icon={collapse ? <MenuUnfoldOutlined /> : <MenuFoldOutlined />}
              onClick={() => void dispatch({ type: 'settings/save', payload: { collapse: !collapse } })}
            />
          )}
          <TabStrip isPhone={isPhone} />
          <HeaderItems isPhone={isPhone} />
        </header>
        <main
          className={`${styles.panes} ${contentWidth === 'Fixed' ? styles.fixedWidth : ''}`}
          onScrollCapture={onScroll}
        >
          {tabs.map(
            ({ id, ci, drawnAnew }) =>
              ci && (
                <Pane
                  key={`${id} ${drawnAnew}`}
                  tab={String(id)}
                  location={ci}
                  isShown={isFree && isSameKey(id, activeKey)}
                />
              ),
          )}
          {!isFree && !isBehind && (
            <div className={styles.pane}>
              <DrawRoute location={location} />
            </div>
          )}
        </main>
      </Layout>
    </Layout>
  );
}

const HEADER_HEIGHT = 44;

/** Where the settings want it, the header makes room while a screen is scrolled down, and comes back on the way up. */
function useHidingHeader(tab: string | number) {
  const isWanted = useStore(({ settings }) => Boolean(settings.autoHideHeader));
  // Holds the tab in which the header went away, not a mere yes or no, so another tab shows the
  // header at once.
  const [awayIn, setAwayIn] = useState<string | number>();
  const turnedAt = useRef(0);
  const onScroll = ({ target }: UIEvent) => {
    // Scrolling parts inside a screen arrive here too, since the event is captured; only an
    // element with `data-tab` counts.
    if (!isWanted || !(target instanceof HTMLElement) || !target.dataset.tab) return;
    // From 0, a scroll to 30 changes nothing and one to 60 hides the header; 20 is then too near
    // to 60, and 10 brings it back. At 0 it comes back at any rate.
    const moved = target.scrollTop - turnedAt.current;
    // The room that the header makes may itself move the screen by so much.
    if (target.scrollTop > 0 && Math.abs(moved) <= HEADER_HEIGHT) return;
    turnedAt.current = target.scrollTop;
    setAwayIn(moved > 0 ? tab : undefined);
  };
  // `isWanted` is asked again, so that switching the setting off brings a hidden header back.
  return { isHeaderAway: isWanted && awayIn === tab, onScroll };
}

const MenuButton = (props: { icon: ReactNode; onClick: () => void }) => (
  <Button type="text" aria-label={trStr('菜单', 'Menu')} {...props} />
);
