import { LeftOutlined } from '@ant-design/icons';
import type { ReactNode } from 'react';
import { leaveFront } from '@/core/unsaved';
import { trStr } from '@/core/utilsI18n';
import styles from './phoneNavBar.module.css';

interface Props {
  /** A text, or what shows more when it is tapped. */
  title?: ReactNode;
  /** One step back in the history unless given. */
  onBack?: () => unknown;
  /** Stands at the right end. */
  children?: ReactNode;
}

/** The bar at the top of every phone screen; keeps its place free below it. */
export default function PhoneNavBar({ title, onBack = leaveFront, children }: Props) {
  return (
    <div className={styles.place}>
      <header className={styles.bar}>
        <button type="button" aria-label={trStr('返回', 'Back')} onClick={() => void onBack()}>
          <LeftOutlined />
        </button>
        <h1>{typeof title === 'string' ? trStr(title) : title}</h1>
        <div className={styles.end}>{children}</div>
      </header>
    </div>
  );
}
