import { CheckCircleTwoTone, CloseCircleTwoTone, DownOutlined } from '@ant-design/icons';
import { Alert, Button, Dropdown } from 'antd';
import { useState } from 'react';
import { isEnglish, trStr } from '@/core/utilsI18n';
import type { StandardTable } from './StandardTable';
import { totalsOf } from './selection';

interface Props<R extends object> {
  table: StandardTable<R>;
  checked?: boolean;
}

/** How much is selected, its totals, and which columns are shown. */
export function TableAlert<R extends object>({ table, checked }: Props<R>) {
  return (
    <Alert
      className="standard-table-alert"
      type="info"
      showIcon
      title={
        <>
          {checked && <Selected table={table} />}
          <ColumnChooser table={table} />
        </>
      }
    />
  );
}

function Selected<R extends object>({ table }: Props<R>) {
  const { columns, selectedRowKeys, selectedRows } = table.state;
  return (
    <>
      {trStr('已选择', 'Select')} <b>{selectedRowKeys.length}</b> {trStr('项', 'items')}
      {totalsOf(columns, selectedRows).map(({ key, title, total, render }) => (
        <span key={key} className="standard-table-total">
          {title}
          总计&nbsp;
          {/* The mark of a row of totals: a column that is typed into would put an input here. */}
          <b>{render ? render(total, { _sum: true } as unknown as R, 0) : total}</b>
        </span>
      ))}
      <Button type="link" size="small" onClick={table.cleanSelectedKeys}>
        {trStr('清空', 'Clear')}
      </Button>
    </>
  );
}

const ALL = ' all';

function ColumnChooser<R extends object>({ table }: Props<R>) {
  const [isOpen, setOpen] = useState(false);
  const { columns, hideColumnKeys, isSelectAll } = table.state;
  const items = [
    { key: ALL, label: isSelectAll ? trStr('清除已选择', 'Show all') : trStr('全选', 'Select all') },
    ...columns.map(({ key, title }) => ({
      key,
      label: title,
      icon: hideColumnKeys.includes(key) ? (
        <CloseCircleTwoTone twoToneColor="#eb2f96" />
      ) : (
        <CheckCircleTwoTone twoToneColor="#52c41a" />
      ),
    })),
  ];
  return (
    <Dropdown
      open={isOpen}
      // Stays open while the user goes through the columns.
      onOpenChange={(open, { source }) => (open || source === 'trigger') && setOpen(open)}
      trigger={['click']}
      menu={{
        items,
        className: 'standard-table-columns',
        onClick: ({ key }) => (key === ALL ? table.toggleAllColumns() : table.toggleHideColumn(key)),
      }}
    >
      <Button type="link" size="small">
        {isEnglish() ? 'Column' : '展示自定义'} <DownOutlined />
      </Button>
    </Dropdown>
  );
}
