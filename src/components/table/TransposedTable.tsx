/*
 * Swaps the axes of a table: the columns it gets become the rows of an inner table, and each
 * record becomes a column that draws its own value for a field. The inner table would page through
 * fields, so records are paged here, with a separate pager below.
 */
import { Table, type TableProps } from 'antd';
import { get } from 'lodash-es';
import type { ReactNode } from 'react';
import type { RowKey } from '@/lists/contract';
import { TotalPagination } from './TotalPagination';

interface Field<R> {
  key: string;
  title?: ReactNode;
  dataIndex?: string[];
  render?: (value: unknown, row: R, index: number) => ReactNode;
}

/** The kit's table turned round: every record is a column. It takes what the kit's table takes. */
export function TransposedTable<R extends object>(table: TableProps<R>) {
  const { columns, dataSource = [], rowKey, pagination, onChange, ...props } = table;
  const fields = (columns ?? []) as readonly Field<R>[];
  const keyOf = rowKey as (row: R, index: number) => RowKey;
  // Without the number of its page a list shows all its records.
  const { current, pageSize = 10, total = dataSource.length } = pagination || {};
  // Only a list longer than a page is cut. With 25 rows, size 10 and page 3, `slice(20, 30)`
  // leaves 5; ten rows with a total of 25 are one page already and stay whole.
  const isWhole = current !== undefined && dataSource.length > pageSize;
  const rows = isWhole ? dataSource.slice((current - 1) * pageSize, current * pageSize) : dataSource;
  const records = rows.map((row, index) => ({
    key: keyOf(row, index),
    render: (_: unknown, { dataIndex, render }: Field<R>) => {
      const value = get(row, dataIndex ?? []) as unknown;
      return render ? render(value, row, index) : (value as ReactNode);
    },
  }));
  // The page isn't kept here: the owner has to hand in a new `current`.
  const turnTo = (page: number, size: number) =>
    onChange?.({ current: page, pageSize: size }, {}, {}, { action: 'paginate', currentDataSource: [...dataSource] });
  // The props after the spread must override it: selection, summary and row events expect records,
  // but the rows here are fields.
  return (
    <>
      <Table<Field<R>>
        {...(props as unknown as TableProps<Field<R>>)}
        rowKey="key"
        dataSource={fields}
        columns={[{ key: 'title', dataIndex: 'title', fixed: 'left', rowScope: 'row' }, ...records]}
        showHeader={false}
        pagination={false}
        rowSelection={undefined}
        summary={undefined}
        onRow={undefined}
      />
      {current !== undefined && (
        <TotalPagination
          align="end"
          style={{ marginTop: 10 }}
          {...{ current, pageSize, total }}
          showSizeChanger
          showQuickJumper
          onChange={turnTo}
        />
      )}
    </>
  );
}
