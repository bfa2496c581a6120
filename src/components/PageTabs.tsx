import { Tabs } from 'antd';
import type { MouseEvent, ReactNode } from 'react';
import styles from './pageTabs.module.css';

interface Props {
  tabs: readonly { key: string; text: ReactNode; icon?: ReactNode; isDisabled?: boolean }[];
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
    onMouseDown={keepInPlace}
    onTabClick={(key) => key === open && onOpenAgain?.()}
    tabBarExtraContent={actions}
    items={tabs.map(({ key, text, icon, isDisabled }) => ({ key, label: text, icon, disabled: isDisabled }))}
  />
);

/** The kit brings a tab with the focus into sight. One that is half hidden would move away under the pointer, unopened. */
function keepInPlace(event: MouseEvent): void {
  if (!(event.target as Element).closest('[role="tab"]')) return;
  event.preventDefault();
  // What was typed elsewhere is taken over when its field loses the focus.
  (document.activeElement as HTMLElement | null)?.blur();
}
