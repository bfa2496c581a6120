/*
 * Lists each share with its name, a bar in percent of the largest amount, and the amount as text.
 */
import { Fragment } from 'react';
import styles from './charts.module.css';
import type { Share } from './shares';
import { READING, type Reading } from './texts';

/** Amounts beside each other, as long as they are large. */
export function Bars({ data, valueText = READING.valueText }: { data: readonly Share[] } & Reading) {
  // At least 1, so that zeros or an empty list don't upset the division. Amounts 4 and 8 give 50%
  // and 100%.
  const most = Math.max(...data.map(({ value }) => value), 1);
  return (
    <dl className={styles.bars}>
      {data.map(({ name, value }) => (
        <Fragment key={name}>
          <dt>{name}</dt>
          <div className={styles.bar} style={{ width: `${Math.max(0, value / most) * 100}%` }} />
          <dd>{valueText(value)}</dd>
        </Fragment>
      ))}
    </dl>
  );
}
