import { Fragment } from 'react';
import { formatAmount } from '@/core/money';
import styles from './charts.module.css';
import type { Share } from './shares';

/** Amounts beside each other, as long as they are large. */
export function Bars({ data }: { data: readonly Share[] }) {
  const most = Math.max(...data.map(({ value }) => value), 1);
  return (
    <dl className={styles.bars}>
      {data.map(({ name, value }) => (
        <Fragment key={name}>
          <dt>{name}</dt>
          <div className={styles.bar} style={{ width: `${Math.max(0, value / most) * 100}%` }} />
          <dd>{formatAmount(value)}</dd>
        </Fragment>
      ))}
    </dl>
  );
}
