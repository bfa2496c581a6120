/*
 * Shows rows of figures that can't be edited, in one of two layouts for the same columns. At a
 * desk it is a full table with an optional second line of titles for groups and a footer of
 * totals. On a phone it is a list of buttons with the main columns, where the open row lists its
 * other figures below. Both get their cell contents from the same function, so formatting is
 * changed in one place. Totals come ready from the caller; nothing is added up here.
 */
import { DownOutlined } from '@ant-design/icons';
import { type ReactNode, useState } from 'react';
import { usePhone } from '@/core/device';
import { numFormat } from '@/core/money';
import { trStr } from '@/core/utilsI18n';
import { isEmptyValue } from '@/core/values';
import styles from './figureTable.module.css';
import { Nothing } from './Nothing';
import plain from './plainTable.module.css';

export interface FigureColumn<R> {
  field: keyof R & string;
  title: string;
  /** A text or a day; others are amounts. */
  isText?: boolean;
  /**
   * Shown as it is, without the format of amounts, but aligned like a number.
   */
  isCount?: boolean;
  /** A common title above it and its neighbours. */
  group?: string;
  /** Stands in the row on a phone, where a tap unfolds the others. */
  isMain?: boolean;
}

interface Props<R> {
  /** What the rows are. */
  label: string;
  columns: readonly FigureColumn<R>[];
  rows: readonly R[];
  /**
   * Fields that are missing leave their cell in the footer empty. At a desk the first column holds
   * the word for the total, so a value for that column isn't shown there.
   */
  totals?: Partial<R>;
  /** Stands in place of the rows when there are none. */
  empty?: ReactNode;
}

/** Amounts by their days, hundreds of rows with their totals in sight. On a phone a tap unfolds what a row consists of. */
export function FigureTable<R extends object>(props: Props<R>): ReactNode {
  const isPhone = usePhone();
  // Without rows the totals are not shown either.
  if (!props.rows.length) return <Nothing>{props.empty}</Nothing>;
  return isPhone ? <Unfolding {...props} /> : <Figures {...props} />;
}

const shown = <R,>({ field, isText, isCount }: FigureColumn<R>, row: Partial<R>): ReactNode => {
  const value = row[field] as ReactNode;
  // Empty values skip the format and stay blank instead of going through numFormat.
  return isText || isCount || isEmptyValue(value) ? value : numFormat(value);
};

function Figures<R extends object>({ label, columns, rows, totals }: Props<R>) {
  const classOf = ({ isText }: FigureColumn<R>) => (isText ? undefined : plain.number);
  const groups = columns.filter(({ group }) => group);
  // Counts the columns with this title wherever they stand, while a title is drawn at each change
  // of group. Columns of one group therefore have to be neighbours. With columns A, B and C, the
  // last two in group X, the first line has A over two lines and X over two columns, and the
  // second line has B and C.
  const widthOf = (group: string) => groups.filter((one) => one.group === group).length;
  return (
    <div className={`figure-table ${plain.place}`}>
      <table className={plain.table} aria-label={label}>
        <thead>
          {groups.length > 0 && (
            <tr>
              {columns.map((column, at) =>
                column.group ? (
                  column.group !== columns[at - 1]?.group && (
                    <th key={column.field} className={plain.group} colSpan={widthOf(column.group)}>
                      {column.group}
                    </th>
                  )
                ) : (
                  <th key={column.field} className={classOf(column)} rowSpan={2}>
                    {column.title}
                  </th>
                ),
              )}
            </tr>
          )}
          <tr>
            {(groups.length ? groups : columns).map((column) => (
              <th key={column.field} className={classOf(column)}>
                {column.title}
              </th>
            ))}
          </tr>
        </thead>
        <tbody>
          {rows.map((row, at) => (
            <tr key={at}>
              {columns.map((column) => (
                <td key={column.field} className={classOf(column)}>
                  {shown(column, row)}
                </td>
              ))}
            </tr>
          ))}
        </tbody>
        {totals && (
          <tfoot>
            <tr>
              {columns.map((column, at) => (
                <td key={column.field} className={classOf(column)}>
                  {at ? shown(column, totals) : trStr('合计', 'Total')}
                </td>
              ))}
            </tr>
          </tfoot>
        )}
      </table>
    </div>
  );
}

function Unfolding<R extends object>({ label, columns, rows, totals }: Props<R>) {
  // The index of the one open row; opening another closes it, and a second tap on the same row
  // does too.
  const [open, setOpen] = useState<number>();
  const main = columns.filter(({ isMain }) => isMain);
  const others = columns.filter(({ isMain }) => !isMain);
  // Leaves out what is empty, 0 or not a number, so that an unfolded row lists just the figures it
  // consists of. A text column shows on a phone only if it is a main one.
  const parts = (row: Partial<R>) => others.filter(({ field }) => Number(row[field]));
  // The first column with a total is set in bold, the others follow it in the order of the
  // columns. If none has a value, sum is undefined and the line of totals is left out.
  const [sum, ...sums] = totals ? columns.filter(({ field }) => !isEmptyValue(totals[field])) : [];
  return (
    <div className={`figure-table ${styles.list} ${main.length < 4 ? styles.unnumbered : ''}`}>
      <div className={`${styles.row} ${styles.titles}`} aria-hidden="true">
        {main.map(({ field, title, isText }) => (
          <span key={field} className={isText ? undefined : styles.amount}>
            {title}
          </span>
        ))}
      </div>
      <ul aria-label={label}>
        {rows.map((row, at) => (
          <li key={at} className={open === at ? styles.open : undefined}>
            <button
              type="button"
              className={styles.row}
              aria-expanded={open === at}
              onClick={() => setOpen(open === at ? undefined : at)}
            >
              {main.map((column) => (
                <span key={column.field} className={column.isText ? undefined : styles.amount}>
                  {shown(column, row)}
                </span>
              ))}
              <DownOutlined />
            </button>
            {open === at && (
              <dl className={styles.parts}>
                {parts(row).map((column) => (
                  <div key={column.field}>
                    <dt>{column.title}</dt>
                    <dd>{shown(column, row)}</dd>
                  </div>
                ))}
              </dl>
            )}
          </li>
        ))}
      </ul>
      {totals && sum && (
        <div className={styles.totals}>
          <b>{trStr('合计', 'Total')}</b>
          <span>
            <small>{sum.title}</small> <b>{shown(sum, totals)}</b>
          </span>
          {sums.map((column) => (
            <span key={column.field}>
              <small>{column.title}</small> {shown(column, totals)}
            </span>
          ))}
        </div>
      )}
    </div>
  );
}
