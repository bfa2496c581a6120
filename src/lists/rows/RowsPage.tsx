import { Button } from 'antd';
import { type ReactNode, useMemo, useState } from 'react';
import type { Action } from '@/components/Actions';
import { LoadingRows } from '@/components/LoadingRows';
import { later } from '@/components/later';
import { Page } from '@/components/Page';
import { ReadFailure } from '@/components/ReadFailure';
import { RowActions } from '@/components/table/RowActions';
import { StandardTable } from '@/components/table/StandardTable';
import { usePhone } from '@/core/device';
import { flatTree } from '@/core/trees';
import { trStr } from '@/core/utilsI18n';
import type { ListColumn } from '../contract';
import type { Card } from './CardList';
import styles from './rows.module.css';
import type { ShownRows } from './useRows';

const CardList = later(() => import('./CardList'));

export interface Listed {
  id: string;
  children?: readonly object[];
}

export interface RowsProps<R extends object> {
  rows: ShownRows<R>;
  /** Stands in place of the rows when there are none. */
  nothing: ReactNode;
  columns: ListColumn<R>[];
  /** The row on a phone. */
  card: (row: R) => Card;
  /** What can be done with a row, at a desk in its last column. */
  operations?: (row: R) => readonly Action[];
  /** At a desk rows can be ticked, for what can be done with several. */
  selected?: readonly R[];
  isSingle?: boolean;
  onSelect?: (rows: readonly R[]) => void;
  onDoubleClick?: (row: R) => void;
  /** Rows with `children` are a tree, which is read as a whole. It is open at first; a phone shows all rows alike. */
  isTree?: boolean;
  /** All rows are there at once. */
  isWhole?: boolean;
  /** Whatever the cells show besides their rows. */
  drawnFrom?: readonly unknown[];
}

interface Props<R extends object> extends RowsProps<R> {
  name: string;
  /** What can be done with the rows though nothing shows it; it stands where the selection is told. */
  hint?: string;
  search?: ReactNode;
  actions?: readonly Action[];
  /** At a desk at the left of the rows: what they are chosen by. */
  beside?: ReactNode;
  /** Dialogs. */
  children?: ReactNode;
}

/** The page of a list that a service answers: a table at a desk, cards without end on a phone. */
export function RowsPage<R extends Listed>({ name, hint, search, actions, beside, children, ...rows }: Props<R>) {
  const { selected = [] } = rows;
  return (
    <Page
      name={name}
      beside={selected.length > 0 ? trStr(`已选择 ${selected.length} 项`, `${selected.length} selected`) : hint}
      actions={actions}
      parts={search}
    >
      <div className={beside ? styles.split : styles.whole}>
        {beside}
        <div className={styles.rows}>
          <RowsView {...rows} />
        </div>
      </div>
      {children}
    </Page>
  );
}

/** The rows alone, for dialogs. */
export function RowsView<R extends Listed>(rows: RowsProps<R>) {
  const isPhone = usePhone();
  if (!isPhone) return <RowsTable {...rows} />;
  return (
    <div className={styles.cards}>
      <CardList {...rows} />
    </div>
  );
}

function RowsTable<R extends Listed>({
  rows: list,
  nothing,
  columns,
  operations,
  selected,
  isSingle,
  onSelect,
  onDoubleClick,
  isTree,
  isWhole = isTree,
  drawnFrom,
}: RowsProps<R>) {
  const { query, rows, total, isReading, failure, ask } = list;
  const [closed, close] = useState<readonly string[]>([]);
  const open = useMemo(
    () => (isTree ? flatTree(rows).flatMap(({ id }) => (closed.includes(id) ? [] : [id])) : []),
    [isTree, rows, closed],
  );
  const operationColumn: ListColumn<R> = {
    key: 'operations',
    title: trStr('操作', 'Actions'),
    fixed: 'right',
    // As narrow as its buttons.
    width: 1,
    render: (_, row) => <RowActions actions={operations?.(row) ?? []} />,
  };
  return (
    <StandardTable<R>
      columns={operations ? [...columns, operationColumn] : columns}
      rowKey="id"
      checked={Boolean(onSelect)}
      single={isSingle}
      selectedRows={selected}
      selectedRowKeys={selected?.map(({ id }) => id)}
      onSelectRow={onSelect}
      loading={isReading}
      data={{
        list: failure ? [] : [...(rows ?? [])],
        pagination: { current: query.currentPage, pageSize: query.pageSize, total },
      }}
      hidePagination={isWhole || Boolean(failure)}
      expandable={
        isTree
          ? {
              expandedRowKeys: open,
              onExpand: (isOpen, { id }) => close(isOpen ? closed.filter((one) => one !== id) : [...closed, id]),
            }
          : undefined
      }
      drawnFrom={drawnFrom && [...drawnFrom, open]}
      onRow={onDoubleClick && ((row) => ({ onDoubleClick: () => onDoubleClick(row) }))}
      empty={failure ? <ReadFailure failure={failure} retry={() => void ask()} /> : rows ? nothing : <LoadingRows />}
      onChange={({ current, pageSize }) => void ask({ currentPage: current, pageSize })}
    />
  );
}

/** The name of a row, which opens it. */
export const NameLink = ({ onClick, children }: { onClick: () => void; children: ReactNode }) => (
  <Button
    type="link"
    className={styles.name}
    onClick={(event) => {
      // What it stands in may be pressed itself, and ticked by that.
      event.stopPropagation();
      onClick();
    }}
  >
    {children}
  </Button>
);
