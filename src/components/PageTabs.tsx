import { Tabs } from 'antd';
import type { ReactNode } from 'react';
import styles from './pageTabs.module.css';

interface Props {
  tabs: readonly { key: string; text: ReactNode; icon?: ReactNode }[];
  open: string;
  onOpen: (key: string) => void;
  /** The tab that is open already was pressed. */
  onOpenAgain?: () => void;
  /** They part the body of a page, whose head holds others. */
  isInBody?: boolean;
  /** What can be done with the tabs, at their right end. */
  actions?: ReactNode;
}

/** The tabs of a record, in the head of its page. The page draws what the open one holds. */
export const PageTabs = ({ tabs, open, onOpen, onOpenAgain, isInBody, actions }: Props) => (
  <Tabs
    className={isInBody ? `${styles.tabs} ${styles.inBody}` : styles.tabs}
    activeKey={open}
    onChange={onOpen}
    onTabClick={(key) => key === open && onOpenAgain?.()}
    tabBarExtraContent={actions}
    items={tabs.map(({ key, text, icon }) => ({ key, label: text, icon }))}
  />
);
