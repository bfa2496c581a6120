import type { ReactNode } from 'react';
import { formatAmount } from '@/core/money';
import { trStr } from '@/core/utilsI18n';
import type { Text } from './Panel';
import styles from './panels.module.css';

interface Props {
  /** Amounts with what they are; what is late is red. */
  figures: readonly { text: Text; amount: number | undefined; isLate?: boolean }[];
  /** Stands before them, such as a ring. */
  front?: ReactNode;
}

/** The few figures that a panel is about. */
export const Figures = ({ figures, front }: Props) => (
  <div className={styles.figures}>
    {front}
    <dl>
      {figures.map(({ text, amount, isLate }) => (
        <div key={text[0]} className={isLate ? styles.late : undefined}>
          <dt>{trStr(...text)}</dt>
          <dd>{formatAmount(amount ?? 0)}</dd>
        </div>
      ))}
    </dl>
  </div>
);
