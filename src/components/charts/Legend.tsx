import styles from './charts.module.css';

interface Entry {
  name: string;
  color: string;
  value?: string;
}

/** Which colour stands for what, with its value where that is a single one. */
export const Legend = ({ entries, isInLine }: { entries: readonly Entry[]; isInLine?: boolean }) => (
  <ul className={`${styles.legend} ${isInLine ? styles.inLine : ''}`}>
    {entries.map(({ name, color, value }) => (
      <li key={name}>
        <i style={{ background: color }} />
        <span>{name}</span>
        {value}
      </li>
    ))}
  </ul>
);
