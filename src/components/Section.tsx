import type { ReactNode } from 'react';
import styles from './section.module.css';

interface Props {
  /** Left out where the tab or step says the same. */
  title?: ReactNode;
  /** Buttons at the right end of the heading. */
  extra?: ReactNode;
  /** `Fields`, texts, or a table, which runs to the sheet's edges. */
  children?: ReactNode;
  /** It holds rows that scroll by themselves, and takes the height that the others leave. */
  isFilling?: boolean;
}

/** A part of a page with its heading, parted from the next by a line. */
export const Section = ({ title, extra, children, isFilling }: Props) => (
  <section className={isFilling ? `${styles.section} ${styles.filling}` : styles.section}>
    {(title || extra) && (
      <div className={styles.heading}>
        <h2>{title}</h2>
        {extra}
      </div>
    )}
    {children}
  </section>
);
