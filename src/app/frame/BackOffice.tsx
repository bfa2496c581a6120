import { MenuFoldOutlined, MenuOutlined, MenuUnfoldOutlined } from '@ant-design/icons';
import { Button, Drawer, Grid, Layout } from 'antd';
import { type ReactNode, useState } from 'react';
import { usePageLocation } from '@/core/routing/location';
import { dispatch, useStore } from '@/core/store';
import { trStr } from '@/core/utilsI18n';
import { DrawRoute } from '../DrawRoute';
import { HOME, isSameKey } from '../models/menuTabs';
import styles from './frame.module.css';
import { HeaderItems } from './HeaderItems';
import { Pane } from './Pane';
import { SideMenu } from './SideMenu';
import { TabStrip } from './TabStrip';
import { isAside } from './tabs';

const HOME_LOCATION = { pathname: '/index', search: '', query: {}, hash: '', key: HOME, params: {} };

/** The frame of the back office: the menu, the open tabs with their screens, and what the header offers. */
export default function BackOffice({ isBehind }: { isBehind: boolean }) {
  const { collapse = false, navTheme, contentWidth } = useStore(({ settings }) => settings);
  const { opendMenus, activeKey } = useStore(({ menuTabs }) => menuTabs);
  const [isMenuOpen, setMenuOpen] = useState(false);
  const isPhone = Grid.useBreakpoint().md === false;
  const location = usePageLocation();
  const isFree = !isBehind && !isAside(location);
  const tabs = [{ id: HOME, ci: HOME_LOCATION }, ...opendMenus];
  const theme = navTheme === 'dark' ? 'dark' : 'light';

  return (
    <Layout className={`${styles.frame} ${isBehind ? styles.hidden : ''}`} inert={isBehind}>
      {isPhone ? (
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
      ) : (
        <Layout.Sider theme={theme} width={212} collapsedWidth={48} collapsed={collapse} className={styles.side}>
          <SideMenu theme={theme} isFolded={collapse} />
        </Layout.Sider>
      )}
      <Layout>
        <header className={styles.header}>
          {isPhone ? (
            <MenuButton icon={<MenuOutlined />} onClick={() => setMenuOpen(true)} />
          ) : (
            <MenuButton
              icon={collapse ? <MenuUnfoldOutlined /> : <MenuFoldOutlined />}
              onClick={() => void dispatch({ type: 'settings/save', payload: { collapse: !collapse } })}
            />
          )}
          <TabStrip isPhone={isPhone} />
          <HeaderItems isPhone={isPhone} />
        </header>
        <main className={`${styles.panes} ${contentWidth === 'Fixed' ? styles.fixedWidth : ''}`}>
          {tabs.map(
            ({ id, ci }) =>
              ci && <Pane key={id} tab={String(id)} location={ci} isShown={isFree && isSameKey(id, activeKey)} />,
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

const MenuButton = (props: { icon: ReactNode; onClick: () => void }) => (
  <Button type="text" aria-label={trStr('菜单', 'Menu')} {...props} />
);
