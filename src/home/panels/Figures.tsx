import type { ReactNode } from 'react';
import { formatAmount } from '@/core/money';
import { trStr } from '@/core/utilsI18n';
import { NameLink } from '@/lists/rows/RowsPage';
import type { Text } from './Panel';
import styles from './panels.module.css';

interface Props {
  /** Amounts with what they are; what is late is red, and one that can be opened leads to what it counts. */
  figures: readonly { text: Text; amount: number | undefined; isLate?: boolean; open?: () => void }[];
  /** Stands before them, such as a ring. */
  front?: ReactNode;
  /** At their right end, what can be done about them. */
  end?: ReactNode;
}

/** The few figures that a panel is about. */
export const Figures = ({ figures, front, end }: Props) => (
  <div className={styles.figures}>
    {front}
    <dl>
      {figures.map(({ text, amount, isLate, open }) => (
        <div key={text[0]} className={isLate ? styles.late : undefined}>
          <dt>{trStr(...text)}</dt>
          <dd>{open ? <NameLink onClick={open}>{formatAmount(amount ?? 0)}</NameLink> : formatAmount(amount ?? 0)}</dd>
        </div>
      ))}
    </dl>
    {end}
  </div>
);
