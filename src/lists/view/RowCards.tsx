import { Checkbox, Empty, Pagination, Spin } from 'antd';
import { partition } from 'lodash-es';
import { Fragment, type ReactNode, useRef } from 'react';
import { leavesOf } from '@/components/table/layout';
import { findPropValue } from '@/core/expressions';
import { trStr } from '@/core/utilsI18n';
import { OPERATION, SELECTION } from '@/engine';
import type { ListColumn, ListRow } from '../contract';
import type { ListController } from '../ListController';
import { INDEX } from './columns';

interface Props {
  list: ListController;
  columns: readonly ListColumn[];
  rows: readonly ListRow[];
  /** The row of totals. */
  sums?: ListRow;
  isSelectable?: boolean;
  onPageChange?: (page: number, pageSize: number) => void;
  empty?: ReactNode;
}

/** The rows on a phone: a card each. A tap opens one, a long press starts selecting. */
export function RowCards({ list, columns, rows, sums, isSelectable, onPageChange, empty }: Props) {
  const { isQuerying, tableLoading, isSelectingMode, selectedRowKeys, pagination } = list.state;
  const [actions, fields] = partition(
    leavesOf(columns).filter(({ key }) => key !== INDEX),
    ({ key }) => key === OPERATION || key === SELECTION,
  );
  const { current, pageSize, total } = pagination.props;
  const isSelected = (row: ListRow) => selectedRowKeys.includes(list.rowKey(row));
  const top = useRef<HTMLUListElement>(null);
  return (
    <Spin spinning={isQuerying || tableLoading}>
      <ul className="list-cards" ref={top}>
        {rows.map((row, index) => (
          <RowCard
            key={list.rowKey(row)}
            fields={fields}
            actions={actions}
            row={row}
            index={index}
            isSelecting={isSelectingMode}
            isSelected={isSelected(row)}
            onTap={() => (isSelectingMode ? list.toggleRow(row) : list.onClickTableItem(row, index))}
            onLongPress={() => {
              if (!isSelectable || isSelectingMode) return;
              list.changeSelectingMode(true);
              list.toggleRow(row);
            }}
          />
        ))}
        {sums && (
          <li className="list-card list-card-sums">
            <b>{trStr('合计', 'Total')}</b>
            <Values fields={fields} row={sums} index={0} skipEmpty />
          </li>
        )}
      </ul>
      {!rows.length && !isQuerying && (empty ?? <Empty image={Empty.PRESENTED_IMAGE_SIMPLE} />)}
      {onPageChange && total > pageSize && (
        <Pagination
          className="list-pager"
          simple
          align="center"
          {...{ current, pageSize, total }}
          onChange={(page, size) => {
            // The pager stands below the last card; another page begins with its first.
            top.current?.scrollIntoView();
            onPageChange(page, size);
          }}
        />
      )}
    </Spin>
  );
}

interface CardProps {
  fields: readonly ListColumn[];
  /** The columns with what can be done with the row. */
  actions: readonly ListColumn[];
  row: ListRow;
  index: number;
  isSelecting: boolean;
  isSelected: boolean;
  onTap: () => void;
  onLongPress: () => void;
}

const LONG = 500;

function RowCard({ fields, actions, row, index, isSelecting, isSelected, onTap, onLongPress }: CardProps) {
  const [first, ...rest] = fields;
  const press = useRef<{ timer?: ReturnType<typeof setTimeout>; wasLong?: boolean }>({});
  const end = () => clearTimeout(press.current.timer);
  return (
    <li className={isSelecting && isSelected ? 'list-card list-card-selected' : 'list-card'}>
      {/* Lies over the card, below the links and buttons in it. */}
      <button
        type="button"
        className="list-card-press"
        aria-label={isSelecting ? trStr('选择', 'Select') : trStr('打开', 'Open')}
        aria-pressed={isSelecting ? isSelected : undefined}
        onPointerDown={() => {
          press.current = {
            timer: setTimeout(() => {
              press.current.wasLong = true;
              onLongPress();
            }, LONG),
          };
        }}
        onPointerMove={(event) => (Math.abs(event.movementX) + Math.abs(event.movementY) > 4 ? end() : undefined)}
        onPointerUp={end}
        onPointerCancel={end}
        onContextMenu={(event) => event.preventDefault()}
        onClick={() => !press.current.wasLong && onTap()}
      />
      <div className="list-card-title">
        {isSelecting && <Checkbox checked={isSelected} tabIndex={-1} />}
        {first && contentOf(first, row, index)}
        {!isSelecting && (
          <span className="list-card-actions">
            {actions.map((column) => {
              const content = contentOf(column, row, index);
              // In the table a text fills the cell of a row with which nothing can be done.
              return typeof content !== 'string' && <Fragment key={column.key}>{content}</Fragment>;
            })}
          </span>
        )}
      </div>
      <Values fields={rest} row={row} index={index} />
    </li>
  );
}

interface ValuesProps {
  fields: readonly ListColumn[];
  row: ListRow;
  index: number;
  skipEmpty?: boolean;
}

const Values = ({ fields, row, index, skipEmpty }: ValuesProps) => (
  <dl className="list-card-values">
    {fields
      .filter(({ dataIndex }) => !skipEmpty || (dataIndex && findPropValue(row, dataIndex) !== undefined))
      .map((column) => (
        <div key={column.key}>
          <dt>{column.title}</dt>
          <dd>{contentOf(column, row, index)}</dd>
        </div>
      ))}
  </dl>
);

/** Like the kit's table, a column without a place gets the row itself. */
function contentOf({ dataIndex, render }: ListColumn, row: ListRow, index: number): ReactNode {
  const value = dataIndex ? findPropValue(row, dataIndex) : row;
  return render ? render(value, row, index) : (value as ReactNode);
}
