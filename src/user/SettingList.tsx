import type { ReactNode } from 'react';
import styles from './settingList.module.css';

interface Setting {
  icon?: ReactNode;
  title: string;
  description: string;
  /** Stands at the right end. */
  control: ReactNode;
}

/** Settings below each other: what each is about, and what can be done. */
export const SettingList = ({ settings }: { settings: readonly Setting[] }) => (
  <ul className={styles.settings}>
    {settings.map(({ icon, title, description, control }) => (
      <li key={title}>
        {icon && <span className={styles.icon}>{icon}</span>}
        <div>
          {title}
          <small>{description}</small>
        </div>
        {control}
      </li>
    ))}
  </ul>
);
