/*
 * Lays out the head of a screen from optional pieces, leaving out those that are absent. The
 * breadcrumb is worked out here from the current location and the user's menu in the store, while
 * the title, actions and tabs come from the caller. Tab changes are only reported through
 * onTabChange; the content belonging to a tab is drawn elsewhere.
 */
import { Breadcrumb, Skeleton, Tabs, Typography } from 'antd';
import type { ReactNode } from 'react';
import { entryFor, getMenuData, menuKey, setOpenKeys } from '@/core/menu';
import { useLocation } from '@/core/routing/location';
import { hrefOf } from '@/core/routing/navigation';
import { useStore } from '@/core/store';
import { flatTree } from '@/core/trees';
import { trStr } from '@/core/utilsI18n';
import styles from './pageHeader.module.css';

export interface PageHeaderProps {
  title?: ReactNode;
  logo?: ReactNode;
  action?: ReactNode;
  content?: ReactNode;
  extraContent?: ReactNode;
  tabList?: readonly { key: string; tab: ReactNode }[];
  className?: string;
  /**
   * When given, the caller controls the open tab and must update it in onTabChange, or the tabs
   * stay where they are. When undefined it isn't passed on, so the tabs keep their own state.
   */
  tabActiveKey?: string;
  tabDefaultActiveKey?: string;
  /**
   * Shows only together with tabs: an empty tabList leaves out the whole bar, and this with it.
   */
  tabBarExtraContent?: ReactNode;
  /**
   * While true, placeholder bars replace everything in the header, breadcrumb and tabs included.
   */
  loading?: boolean;
  wide?: boolean;
  hiddenBreadcrumb?: boolean;
  onTabChange?: (key: string) => void;
}

/** What stands at the top of a screen: where it lies in the menu, its title, its actions and its own tabs. */
export default function PageHeaderBlock({
  title,
  logo,
  action,
  content,
  extraContent,
  tabList = [],
  className = '',
  tabActiveKey,
  tabDefaultActiveKey,
  tabBarExtraContent,
  loading = false,
  wide = false,
  hiddenBreadcrumb = false,
  onTabChange,
}: PageHeaderProps) {
  return (
    <div className={`${styles.header} ${className}`}>
      <div className={wide ? styles.wide : undefined}>
        <Skeleton
          loading={loading}
          title={false}
          active
          paragraph={{ rows: 3 }}
          avatar={{ size: 'large', shape: 'circle' }}
        >
          {!hiddenBreadcrumb && <PlaceInMenu />}
          <div className={styles.detail}>
            {logo && <div>{logo}</div>}
            <div className={styles.main}>
              <div className={styles.row}>
                {title && (
                  <Typography.Title level={4} className={styles.title}>
                    {title}
                  </Typography.Title>
                )}
                {action && <div>{action}</div>}
              </div>
              <div className={styles.row}>
                {content && <div className={styles.content}>{content}</div>}
                {extraContent && <div>{extraContent}</div>}
              </div>
            </div>
          </div>
          {tabList.length > 0 && (
            <Tabs
              {...(tabActiveKey !== undefined && { activeKey: tabActiveKey })}
              {...(tabDefaultActiveKey !== undefined && { defaultActiveKey: tabDefaultActiveKey })}
              className={styles.tabs}
              items={tabList.map(({ key, tab }) => ({ key, label: tab }))}
              tabBarExtraContent={tabBarExtraContent}
              onChange={onTabChange}
            />
          )}
        </Skeleton>
      </div>
    </div>
  );
}

function PlaceInMenu() {
  const location = useLocation();
  const menu = getMenuData(useStore(({ user }) => user.userMenuTree));
  // Flattened so that an entry at any depth can be found by its key below.
  const entries = flatTree(menu);
  // The menu entry's menuPath goes first; the plain pathname serves when no entry fits or it has
  // no menuPath. Reversing sets the order after Home: keys returned as "/a/b", "/a" would read
  // Home, then the name of "/a", then that of "/a/b".
  const above = setOpenKeys(entryFor(location, menu)?.menuPath ?? location.pathname, menu).reverse();
  const items = above.map((key) => ({ title: trStr(entries.find((entry) => menuKey(entry) === key)?.name) }));
  return <Breadcrumb items={[{ title: trStr('首页', 'Home'), href: hrefOf('/') }, ...items]} />;
}
