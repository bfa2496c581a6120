import { Table, type TableProps } from 'antd';
import './table.css';

/** Some rows in a form, a section or a dialog that are there at once. Its head and lines are those of all lists. */
export const InnerTable = <R extends object>(table: TableProps<R>) => (
  <Table<R> size="small" bordered pagination={false} {...table} />
);
