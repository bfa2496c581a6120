import type { ReactNode } from 'react';
import styles from './stateMark.module.css';

/** How something stands: under way, in force or agreed, waiting for somebody, overdue or refused, over. */
export type StateKind = 'running' | 'good' | 'waiting' | 'bad' | 'over';

/** A number that is overdue. */
export const Late = ({ children }: { children: ReactNode }) => <span className={styles.late}>{children}</span>;

/** A state: a dot, or a ring while something is under way, and its word. */
export const StateMark = ({ kind, children }: { kind: StateKind; children: ReactNode }) => (
  <span className={`${styles.mark} ${styles[kind]}`}>{children}</span>
);
