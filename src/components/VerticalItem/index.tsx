import { get } from 'lodash-es';
import type { ReactNode } from 'react';
import { trStr } from '@/core/utilsI18n';
import styles from './verticalItem.module.css';

interface Column {
  title?: ReactNode;
  /** Path of the value in the record. */
  dataIndex?: string;
  render?: (value: unknown, item: never, index: number) => ReactNode;
}

interface Props {
  /** Those of the list from which the record comes. */
  columns: readonly Column[];
  item: object;
  /** Where it stood there. */
  rIndex: number;
}

/** One record of a list as a card: a line for each column, with its label. */
export default function VerticalItem({ columns, item, rIndex }: Props) {
  const { customerName_CN } = item as { customerName_CN?: string };
  let lines: ReactNode;
  try {
    lines = columns.map(({ title, dataIndex = '', render }, at) => {
      const value: unknown = get(item, dataIndex);
      return (
        <div key={at}>
          <dt>{title}</dt>
          <dd>{render ? render(value, item as never, rIndex) : (value as ReactNode)}</dd>
        </div>
      );
    });
  } catch (failure) {
    console.error(failure);
    return <p role="alert">{trStr('出错了。。。', 'Something went wrong')}</p>;
  }
  return (
    <div className={styles.card}>
      {customerName_CN && <b>{customerName_CN}</b>}
      <dl>{lines}</dl>
    </div>
  );
}
