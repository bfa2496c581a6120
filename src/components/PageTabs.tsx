import { Tabs } from 'antd';
import styles from './pageTabs.module.css';

interface Props {
  tabs: readonly { key: string; text: string }[];
  open: string;
  onOpen: (key: string) => void;
}

/** The tabs of a record, in the head of its page. The page draws what the open one holds. */
export const PageTabs = ({ tabs, open, onOpen }: Props) => (
  <Tabs
    className={styles.tabs}
    activeKey={open}
    onChange={onOpen}
    items={tabs.map(({ key, text }) => ({ key, label: text }))}
  />
);
