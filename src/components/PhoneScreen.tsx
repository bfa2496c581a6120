import type { ReactNode } from 'react';
import PhoneNavBar from './PhoneNavBar';
import styles from './phoneScreen.module.css';

interface Props {
  title: string;
  /** One step back in the history unless given. */
  onBack?: () => void;
  /** Stands at the right end of the bar. */
  extra?: ReactNode;
  /** A `Page`, which fills what the bar leaves. */
  children: ReactNode;
}

/** A screen of the phone: the bar with its way back, and the page below it. */
export const PhoneScreen = ({ title, onBack, extra, children }: Props) => (
  <div className={styles.screen}>
    <PhoneNavBar title={title} onBack={onBack}>
      {extra}
    </PhoneNavBar>
    {children}
  </div>
);
