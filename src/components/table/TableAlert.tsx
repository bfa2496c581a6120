/*
 * Draws the number of selected rows, their totals and the menu that hides columns, all read from
 * the state of the table it is given. Nothing of that is copied here: a click calls a method of
 * the table, whose next drawing brings the new figures. The only state kept here is whether the
 * menu is open.
 */
import { CheckCircleTwoTone, CloseCircleTwoTone, DownOutlined } from '@ant-design/icons';
import { Button, Dropdown } from 'antd';
import { useContext, useState } from 'react';
import { createPortal } from 'react-dom';
import { isEnglish, trStr } from '@/core/utilsI18n';
import { TablePlaces } from './places';
import type { StandardTable } from './StandardTable';
import { totalsOf } from './selection';

interface Props<R extends object> {
  table: StandardTable<R>;
  checked?: boolean;
}

/** How much is selected, its totals, and which columns are shown: in the head of the page, else above the table. */
export function TableAlert<R extends object>({ table, checked }: Props<R>) {
  const { selection, columns } = useContext(TablePlaces);
  const selected = checked && table.state.selectedRowKeys.length > 0 && <Selected table={table} />;
  const chooser = <ColumnChooser table={table} />;
  // Both places are needed: while one is missing, both parts stay in the bar above the table. With
  // nothing selected the first portal stays empty.
  if (selection && columns) {
    return (
      <>
        {createPortal(selected, selection)}
        {createPortal(chooser, columns)}
      </>
    );
  }
  return (
    <div className="standard-table-bar">
      {selected}
      {chooser}
    </div>
  );
}

function Selected<R extends object>({ table }: Props<R>) {
  // The number counts keys, the totals add up rows. An owner may hand in keys without rows; such a
  // key counts but adds nothing to a sum.
  const { columns, selectedRowKeys, selectedRows } = table.state;
  return (
    <div className="standard-table-alert" role="status">
      <span>
        {trStr('已选择', 'Select')} <b>{selectedRowKeys.length}</b> {trStr('项', 'items')}
      </span>
      {totalsOf(columns, selectedRows).map(({ key, title, total, render }) => (
        <span key={key}>
          {title}
          {!isEnglish() && '总计'}&nbsp;
          {/* The mark of a row of totals: a column that is typed into would put an input here. */}
          <b>{render ? render(total, { _sum: true } as unknown as R, 0) : total}</b>
        </span>
      ))}
      <button type="button" className="standard-table-clear" onClick={table.cleanSelectedKeys}>
        {trStr('清空', 'Clear')}
      </button>
    </div>
  );
}

/**
 * Shares the menu with the column keys, so no column may have this key: a click on it would switch
 * all columns.
 */
const ALL = ' all';

function ColumnChooser<R extends object>({ table }: Props<R>) {
  const [isOpen, setOpen] = useState(false);
  // Switching a single column sets `isSelectAll` too, so after one such click the first entry
  // already offers to show all.
  const { columns, hideColumnKeys, isSelectAll } = table.state;
  // Built from all columns, hidden ones too, or a hidden one could not be brought back.
  const items = [
    {
      key: ALL,
      label: isSelectAll ? trStr('清除已选择', 'Show all') : trStr('全选', 'Select all'),
      // Its words alone would let one expect the opposite.
      extra: isSelectAll ? trStr('显示所有列', 'shows all columns') : trStr('隐藏所有列', 'hides all columns'),
    },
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
      <Button type="text" icon={<DownOutlined />} iconPlacement="end">
        {isEnglish() ? 'Column' : '展示自定义'}
      </Button>
    </Dropdown>
  );
}
