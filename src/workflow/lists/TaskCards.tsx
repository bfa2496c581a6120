import { type Ref, useEffect, useImperativeHandle, useRef, useState } from 'react';
import { useReturn } from '@/core/routing/location';
import CardList from '@/lists/rows/CardList';
import { type Conditions, useRows } from '@/lists/rows/useRows';
import { openTask } from './opening';
import { cardOf, type Row } from './row';
import { NoTasks, TaskDrawer } from './WorkTable';
import type { WorkList } from './workLists';

/** What the screen around the lists may call. */
export interface TaskCardsHandle {
  /** Searches with these conditions in place of all that there were. */
  queryData(conditions: Conditions): Promise<void>;
  /** Reads the first page once more; the filter for certain processes is back then, also after a search. */
  onRefresh(): Promise<void>;
  /** Takes the search back. */
  onReset(): Promise<void>;
}

interface Props {
  list: WorkList;
  /** Only these processes, their ids joined by ",". */
  procDefids?: string;
  ref?: Ref<TaskCardsHandle>;
  /** Tells how many rows there are, whenever the list is read without a search. */
  onCount?: (count: number) => void;
  /** The user wants the search taken back. */
  onReset: () => void;
}

const PROCESSES = 'Process.procDefid';

/** A work list on a phone, for the screen that holds several of them. */
export function TaskCards({ list, procDefids = '', ref, onCount, onReset }: Props) {
  const filter = { ...list.always, [PROCESSES]: procDefids };
  const rows = useRows(list.read, { conditions: filter, pageSize: 10 });
  useReturn(rows.renew);
  const [shown, show] = useState<Row>();
  const { ask, query, total, isSearched } = rows;
  const handle: TaskCardsHandle = {
    queryData: (conditions) => ask({ currentPage: 1, conditions: { ...conditions, ...list.always } }),
    onRefresh: () => ask({ currentPage: 1, conditions: { ...query.conditions, ...filter } }),
    onReset: () => ask({ currentPage: 1, conditions: filter }),
  };
  useImperativeHandle(ref, () => handle);

  const latest = useRef(onCount);
  latest.current = onCount;
  const isCounted = rows.rows !== undefined && !isSearched;
  useEffect(() => {
    if (isCounted) latest.current?.(total);
  }, [total, isCounted]);
  return (
    <>
      <CardList
        rows={rows}
        card={(row) => cardOf(row, list.card, () => (list.opens === 'task' ? openTask(row, list) : show(row)))}
        nothing={<NoTasks isSearched={isSearched} onReset={onReset} />}
        onRefresh={handle.onRefresh}
      />
      <TaskDrawer row={shown} list={list} onClose={() => show(undefined)} />
    </>
  );
}
