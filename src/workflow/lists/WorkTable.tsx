/*
 * Draws one work list as a searchable, paged table, with all that differs between lists taken from
 * its `WorkList`. A search goes through `conditionsOf` to `rows.ask`, and the rows that come back
 * are drawn as table columns or cards. Opening a row either leads to the workspace or puts the row
 * in `shown`, which fills the drawer. Coming back to the page calls `rows.renew`.
 */
import { useRef, useState } from 'react';
import { Nothing } from '@/components/Nothing';
import { SearchBoxes, type SearchHandle } from '@/components/SearchBoxes';
import { useReturn } from '@/core/routing/location';
import { trStr } from '@/core/utilsI18n';
import { NameLink, RowsPage } from '@/lists/rows/RowsPage';
import { useRows } from '@/lists/rows/useRows';
import { ProcessDrawer } from '../progress/ProcessDrawer';
import { openTask } from './opening';
import { recallOf } from './recalling';
import { cardOf, columnsNamed, type Row } from './row';
import { conditionsOf, useSearchBoxes } from './searching';
import type { WorkList } from './workLists';

/** A work list at a desk. */
export function WorkTable({ list }: { list: WorkList }) {
  // A list without `always` gives an empty object. On a search these conditions are spread last,
  // so no search box can override them.
  const first = { ...list.always };
  const rows = useRows(list.read, { conditions: first, pageSize: 20 });
  useReturn(rows.renew);
  // Lets the empty table's reset button reach into the search boxes, which keep their own values.
  const search = useRef<SearchHandle>(null);
  const [shown, show] = useState<Row>();
  const open = (row: Row) => (list.opens === 'task' ? openTask(row, list) : show(row));
  return (
    <RowsPage
      name={trStr(...list.title)}
      search={
        <SearchBoxes
          ref={search}
          boxes={useSearchBoxes()}
          onSearch={(values) => rows.ask({ currentPage: 1, conditions: { ...conditionsOf(values), ...first } })}
        />
      }
      rows={rows}
      columns={columnsNamed(list.columns, (row, name) => <NameLink onClick={() => open(row)}>{name}</NameLink>)}
      card={(row) => cardOf(row, list.card, () => open(row))}
      operations={list.canRecall ? (row) => (row.isRecallable ? [recallOf(row)] : []) : undefined}
      nothing={<NoTasks isSearched={rows.isSearched} onReset={() => search.current?.reset()} />}
    >
      <TaskDrawer row={shown} list={list} onClose={() => show(undefined)} />
    </RowsPage>
  );
}

/**
 * Offers a reset only after a search; a list that is empty without one gets the plain notice.
 */
export const NoTasks = ({ isSearched, onReset }: { isSearched: boolean; onReset: () => void }) =>
  isSearched ? (
    <Nothing onReset={onReset}>{trStr('没有符合条件的任务', 'No task fits the search')}</Nothing>
  ) : (
    <Nothing />
  );

interface DrawerProps {
  /**
   * Undefined while no row is chosen; the drawer then gets no process and no actions.
   */
  row: Row | undefined;
  list: WorkList;
  onClose: () => void;
}

/** How far the process of a row has come, and the way to take it back. */
export const TaskDrawer = ({ row, list, onClose }: DrawerProps) => (
  <ProcessDrawer
    process={row}
    history={list.history}
    actions={row?.isRecallable && list.canRecall ? [recallOf(row)] : []}
    onClose={onClose}
  />
);
