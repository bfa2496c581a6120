import type { ReactNode } from 'react';
import { RecordCard, RecordCards } from '@/components/RecordCard';
import { InnerTable } from '@/components/table/InnerTable';
import { usePhone, useWide } from '@/core/device';
import { formatAmount } from '@/core/money';
import { trStr } from '@/core/utilsI18n';
import { NameLink } from '@/lists/rows/RowsPage';
import { Panel, type Text } from './Panel';
import styles from './panels.module.css';
import type { Few } from './table';

export interface Column<R> {
  title: Text;
  /** The first column, the name, gets the room that is left. */
  width?: number;
  isNumber?: boolean;
  draw: (row: R) => ReactNode;
}

export interface Rows<R> {
  /** The first one leads to the row. */
  columns: readonly Column<R>[];
  /** On a phone: what stands beside the name, and the columns of the line below it, the last one with its label. */
  state?: (row: R) => ReactNode;
  line: readonly [left: number, right: number];
  open: (row: R) => void;
}

interface Props<R, Totals extends object> extends Rows<R> {
  title: Text;
  more: string;
  ask: () => Promise<Few<R> & Totals>;
  nothing?: Text;
  /** Below the columns of amounts, from the second one on. */
  totals?: (answer: Few<R> & Totals) => readonly (number | undefined)[];
}

/** A panel with the first rows of a list. */
export function RowsPanel<R extends { id: string }, Totals extends object = object>({
  totals,
  ...panel
}: Props<R, Totals>) {
  return (
    <Panel {...panel} isEmpty={({ rows }) => !rows.length}>
      {(answer) => <FewRows rows={answer.rows} {...panel} totals={totals?.(answer)} />}
    </Panel>
  );
}

export const ON_PHONE = 3;

/** On a smaller screen the columns leave the names more room, as far as their figures allow. */
export function useWidths(): (width: unknown) => number | undefined {
  const share = useWide() ? 1 : 0.9;
  return (width) => (typeof width === 'number' ? Math.round(width * share) : undefined);
}

interface FewRowsProps<R> extends Rows<R> {
  rows: readonly R[];
  totals?: readonly (number | undefined)[];
}

export function FewRows<R extends { id: string }>({ rows, columns, state, line, open, totals }: FewRowsProps<R>) {
  const widthFor = useWidths();
  if (usePhone()) {
    const [left, right] = line.map((at) => columns[at]);
    return (
      <RecordCards isInside>
        {rows.slice(0, ON_PHONE).map((row) => (
          <RecordCard
            key={row.id}
            name={columns[0]?.draw(row)}
            state={state?.(row)}
            lines={[
              {
                text: left?.draw(row),
                label: right && trStr(...right.title),
                value: right?.draw(row),
                isAmount: right?.isNumber,
              },
            ]}
            onTap={() => open(row)}
          />
        ))}
      </RecordCards>
    );
  }
  return (
    <InnerTable<R>
      rowKey="id"
      tableLayout="fixed"
      dataSource={rows}
      columns={columns.map(({ title, width, isNumber, draw }, at) => ({
        key: at,
        title: trStr(...title),
        width: widthFor(width),
        align: isNumber ? 'right' : undefined,
        ellipsis: true,
        render: (_, row) => (at ? draw(row) : <NameLink onClick={() => open(row)}>{draw(row)}</NameLink>),
      }))}
      summary={
        totals &&
        (() => (
          <tr className={styles.totals}>
            <td className="ant-table-cell">{trStr('合计', 'Total')}</td>
            {totals.map((total, at) => (
              <td key={at} className="ant-table-cell">
                {total !== undefined && formatAmount(total)}
              </td>
            ))}
          </tr>
        ))
      }
    />
  );
}
