/*
 * Turns a table round: the columns given become its rows, and each record becomes a column that
 * draws its own value for the field in that row. Props that speak of records as rows, such as
 * selection and summary, are switched off after the spread.
 */
import { Table, type TableProps } from 'antd';
import { get } from 'lodash-es';
import type { ReactNode } from 'react';
import type { RowKey } from '../contract';

interface Field<R> {
  key: string;
  title?: ReactNode;
  dataIndex?: string[];
  render?: (value: unknown, row: R, index: number) => ReactNode;
}

/** The kit's table turned round: every record is a column. It takes what the kit's table takes. */
export function TransposedTable<R extends object>({ columns, dataSource, rowKey, ...props }: TableProps<R>) {
  const fields = (columns ?? []) as readonly Field<R>[];
  const keyOf = rowKey as (row: R, index: number) => RowKey;
  const records = (dataSource ?? []).map((row, index) => ({
    key: keyOf(row, index),
    // The table passes the field as its row; the record and its index come from the closure.
    render: (_: unknown, { dataIndex, render }: Field<R>) => {
      // A field without `dataIndex` yields undefined, so its `render` has to work from the row.
      const value = get(row, dataIndex ?? []) as unknown;
      return render ? render(value, row, index) : (value as ReactNode);
    },
  }));
  return (
    <Table<Field<R>>
      {...(props as unknown as TableProps<Field<R>>)}
      rowKey="key"
      dataSource={fields}
      columns={[{ key: 'title', dataIndex: 'title', fixed: 'left', className: 'transposed-title' }, ...records]}
      showHeader={false}
      pagination={false}
      rowSelection={undefined}
      summary={undefined}
      onRow={undefined}
    />
  );
}
