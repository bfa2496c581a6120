import type { ReactNode } from 'react';
import { usePhone } from '@/core/device';
import { type Action, Actions } from './Actions';
import styles from './page.module.css';
import { useEntryName, useTellTab } from './screenName';

export interface HeadProps {
  /** What the page is about: the name of the record or of the list. */
  name: ReactNode;
  /** How it stands, as a `StateMark`. */
  state?: ReactNode;
  /** Stands beside the name and may change without moving anything: what is selected, and its totals. */
  beside?: ReactNode;
  /** One line: what one wants to know of the record wherever one is in it. */
  facts?: readonly (readonly [label: string, value: ReactNode])[];
  /** `PageTabs` or `Steps`; the search of a list. */
  parts?: ReactNode;
}

interface PageProps extends HeadProps {
  /** What can be done with the page itself, at the right end of its head. */
  actions?: readonly Action[];
  /** A `Foot`. */
  foot?: ReactNode;
  /** Stands beside the body from 1280 px of window width, else below it. */
  aside?: ReactNode;
  /** Sections, or a table that runs to the sheet's edges. */
  children?: ReactNode;
}

/**
 * The sheet of a screen. At a desk only its body scrolls; on a phone all of it, and the foot stays in sight. It fills the
 * place that it stands in.
 */
export const Page = ({ actions, foot, aside, children, ...head }: PageProps) => (
  <article className={styles.page}>
    <PageHead {...head}>{actions?.length ? <Actions actions={actions} /> : undefined}</PageHead>
    <div className={styles.middle}>
      <div className={styles.body}>{children}</div>
      {aside && <aside className={styles.aside}>{aside}</aside>}
    </div>
    {foot}
  </article>
);

/** What one of the page's tabs holds. What is typed in it stays while another one is open. */
export const PagePane = ({ isOpen, children }: { isOpen: boolean; children: ReactNode }) => (
  <div className={styles.pane} hidden={!isOpen}>
    {children}
  </div>
);

/** The head alone, for pages that an engine draws; its children stand at the right end. */
export function PageHead({ name, state, beside, facts, parts, children }: HeadProps & { children?: ReactNode }) {
  useTellTab();
  const entryName = useEntryName();
  // On a phone the bar above says what the screen is called.
  const isInBar = usePhone() && name === entryName;
  if (isInBar && ![state, beside, facts, parts, children].some(Boolean)) return null;
  return (
    <header className={styles.head}>
      {((name && !isInBar) || state || beside || children) && (
        <div className={styles.top}>
          {name && <h1 hidden={isInBar}>{name}</h1>}
          {state}
          <div className={styles.beside}>{beside}</div>
          {children}
        </div>
      )}
      {facts && (
        <dl className={styles.facts}>
          {facts.map(([label, value]) => (
            <div key={label}>
              <dt>{label}</dt>
              <dd>{value}</dd>
            </div>
          ))}
        </dl>
      )}
      {parts}
    </header>
  );
}

interface FootProps {
  actions: readonly Action[];
  /** At the left: how many fields are to be mended, as a `WrongFields`. */
  children?: ReactNode;
}

/** What can be done with the record or the task, the action that leads on at the right end. */
export const Foot = ({ actions, children }: FootProps) => (
  <footer className={styles.foot}>
    <div className={styles.note}>{children}</div>
    <Actions actions={actions} />
  </footer>
);
