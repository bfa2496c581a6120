import { Table } from 'antd';
import { findPropValue } from '@/core/expressions';
import { numFormat } from '@/core/money';
import { trStr } from '@/core/utilsI18n';
import type { ListColumn } from '@/lists/contract';
import { leavesOf } from './layout';

interface Props<R> {
  /** The columns as the table shows them. */
  columns: readonly ListColumn<R>[];
  sums: R;
  /** A selection column stands in front. */
  isSelectable?: boolean;
}

/** In pixels: a bold figure of a wide font, a comma or a point, and what stands beside them in a cell. */
const FIGURE = 9;
const MARK = 5;
const EDGES = 18;

/** Totals can be longer than every value of their column, and must neither break nor run into the next one. */
export const withRoomFor = <R extends object>(sums: R, columns: readonly ListColumn<R>[]): ListColumn<R>[] =>
  columns.map((column) => {
    const { children, dataIndex, width } = column;
    if (children) return { ...column, children: withRoomFor(sums, children) };
    const total = dataIndex ? findPropValue(sums, dataIndex) : undefined;
    if (typeof total !== 'number' || width === undefined) return column;
    return { ...column, width: Math.max(Number.parseFloat(String(width)), lengthOf(numFormat(total)) + EDGES) };
  });

const lengthOf = (total: string) => [...total].reduce((sum, one) => sum + (/\d/.test(one) ? FIGURE : MARK), 0);

/** The totals below the rows, each drawn as its column draws values. */
export function SumsRow<R extends object>({ columns, sums, isSelectable }: Props<R>) {
  const front = isSelectable ? 1 : 0;
  const cells = leavesOf(columns).map(({ key, align, dataIndex, render }) => {
    const value = dataIndex ? findPropValue(sums, dataIndex) : undefined;
    const content = value === undefined ? null : render ? render(value, sums, 10) : String(value);
    return { key, align, content };
  });
  // The label takes the cells in front that hold nothing.
  const free = cells.findIndex(({ content }) => content !== null);
  const labelled = Math.min(free < 0 ? cells.length : free, 2 - front);
  return (
    <Table.Summary fixed="bottom">
      <Table.Summary.Row className="standard-table-sums">
        {labelled + front > 0 && (
          <Table.Summary.Cell index={0} colSpan={labelled + front}>
            {trStr('合计', 'Total')}
          </Table.Summary.Cell>
        )}
        {cells.slice(labelled).map(({ key, align, content }, at) => (
          <Table.Summary.Cell key={key} index={at + labelled + front} align={align}>
            {content}
          </Table.Summary.Cell>
        ))}
      </Table.Summary.Row>
    </Table.Summary>
  );
}
