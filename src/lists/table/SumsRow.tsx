/*
 * Draws one totals row fixed to the bottom of an antd table. Grouped columns are flattened first,
 * so that each leaf column gets one cell, filled from `sums` by the column's `dataIndex`.
 */
import { Table } from 'antd';
import { findPropValue } from '@/core/expressions';
import { trStr } from '@/core/utilsI18n';
import type { ListColumn } from '../contract';

interface Props<R> {
  /** The columns as the table shows them. */
  columns: readonly ListColumn<R>[];
  sums: R;
  /** A selection column stands in front. */
  isSelectable?: boolean;
}

/**
 * A group gives way to its children, in order and at any depth: A, B(C, D) becomes A, C, D.
 */
const leavesOf = <R,>(columns: readonly ListColumn<R>[]): ListColumn<R>[] =>
  columns.flatMap((column) => (column.children ? leavesOf(column.children) : [column]));

/** The totals below the rows, each drawn as its column draws values. */
export function SumsRow<R extends object>({ columns, sums, isSelectable }: Props<R>) {
  // Behind a selection cell at index 0, the first value cell has index 1.
  const front = isSelectable ? 1 : 0;
  const cells = leavesOf(columns).map(({ key, align, dataIndex, render }) => {
    const value = dataIndex ? findPropValue(sums, dataIndex) : undefined;
    // A total of 0 is still drawn; just an undefined one leaves the cell empty.
    const content = value === undefined ? null : render ? render(value, sums, 10) : String(value);
    return { key, align, content };
  });
  const label = trStr('合计', 'Total');
  // Without a selection cell the label goes here, but not over a total.
  const [first] = cells;
  return (
    <Table.Summary fixed="bottom">
      <Table.Summary.Row className="standard-table-sums">
        {isSelectable && <Table.Summary.Cell index={0}>{label}</Table.Summary.Cell>}
        {cells.map((cell, at) => (
          <Table.Summary.Cell key={cell.key} index={at + front} align={cell.align}>
            {cell === first && !isSelectable && cell.content === null ? label : cell.content}
          </Table.Summary.Cell>
        ))}
      </Table.Summary.Row>
    </Table.Summary>
  );
}
