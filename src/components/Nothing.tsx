import { Button } from 'antd';
import type { ReactNode } from 'react';
import { trStr } from '@/core/utilsI18n';
import styles from './instead.module.css';

interface Props {
  /** A sentence: that there is nothing yet, or nothing that fits the search. */
  children?: ReactNode;
  /** Takes the search back, where there is one. */
  onReset?: () => void;
  /** Stands in a form, where there is little room. */
  isInside?: boolean;
}

/** Stands in place of rows when there are none. */
export const Nothing = ({ children = trStr('暂无数据', 'Nothing here yet'), onReset, isInside }: Props) => (
  <div className={isInside ? `${styles.instead} ${styles.inside}` : styles.instead}>
    <p>{children}</p>
    {onReset && <Button onClick={onReset}>{trStr('重置', 'Reset')}</Button>}
  </div>
);
